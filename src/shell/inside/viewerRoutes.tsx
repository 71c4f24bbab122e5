/*
 * Maps live stream, webinar and webinar registration addresses to screens whose code is imported
 * on demand. Live streams and webinars share one page component, so a change to it reaches both
 * addresses.
 */
import { Route } from 'react-router';
import { lazyScreen } from '@/ui/loading/lazyScreen';

const LiveStreamPage = lazyScreen(() => import('@/live-stream'), 'LiveStreamPage');
const WebinarRegistrationPage = lazyScreen(
  () => import('@/scheduling/registration'),
  'WebinarRegistrationPage',
);

/** What people watch without taking part. */
export const viewerRoutes = (
  <>
    <Route path="/livestream/:pin/*" element={<LiveStreamPage />} />
    <Route path="/webinar/:pin/*" element={<LiveStreamPage />} />
    <Route path="/webinar_registration/:id/*" element={<WebinarRegistrationPage />} />
  </>
);
