/*
 * Offers the landing of sign-in links inside the phone app and the page for unknown addresses
 * everywhere else.
 */
import { Route } from 'react-router';
import { Platform } from '@/core/platform';
import { NoSuchPage } from '@/ui/frames/NoSuchPage';
import { lazyScreen } from '@/ui/loading/lazyScreen';

const MobileAuthLanding = lazyScreen(() => import('./MobileAuthLanding'), 'MobileAuthLanding');

/**
 * The platform is checked before the lazy screen is rendered, so other clients don't fetch its
 * code by opening this address.
 */
const MobileAuth = () => (Platform.isPhoneShell() ? <MobileAuthLanding /> : <NoSuchPage />);

/** What only the phone app has. */
export const phoneRoutes = <Route path="/mobile_auth/*" element={<MobileAuth />} />;
