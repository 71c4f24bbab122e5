/*
 * Maps meetings, breakouts and studios to the one meeting loader, and dial-in numbers and the SIP
 * gateway to screens of their own. The loader comes from firstScreens, where fetchScreen can ask
 * for it before the route is drawn.
 */
import { Route } from 'react-router';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { useVisitor } from '../routes/useVisitor';
import { MeetingCallLoader } from './firstScreens';
import { useSdkRoom } from './useSdk';

const DialInNumbersPage = lazyScreen(
  () => import('../dial-in-numbers/DialInNumbersPage'),
  'DialInNumbersPage',
);
const SipGatewayPage = lazyScreen(() => import('../sip-gateway/SipGatewayPage'), 'SipGatewayPage');

/**
 * Calls and breakouts pass through here for the SDK hook and the sign-in state. The studio route
 * renders the loader directly, with neither of them.
 */
function MeetingCall({ isBreakout }: { isBreakout: boolean }) {
  useSdkRoom();
  return <MeetingCallLoader isLoggedIn={useVisitor().isLoggedIn} isBreakout={isBreakout} />;
}

export const meetingRoutes = (
  <>
    <Route path="/conf/call/:pin/*" element={<MeetingCall isBreakout={false} />} />
    <Route path="/breakout/:conferenceCallId/*" element={<MeetingCall isBreakout />} />
    <Route path="/studio/:conferenceCallId/*" element={<MeetingCallLoader />} />
    <Route path="/participant_call_in_numbers/*" element={<DialInNumbersPage />} />
    <Route path="/sipgw/*" element={<SipGatewayPage />} />
  </>
);
