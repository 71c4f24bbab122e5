import { Route } from 'react-router';
import { Platform } from '@/core/platform';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { NotFoundPage } from './NotFoundPage';

const MobileAuthLanding = lazyScreen(() => import('./MobileAuthLanding'), 'MobileAuthLanding');

const MobileAuth = () => (Platform.isPhoneShell() ? <MobileAuthLanding /> : <NotFoundPage />);

/** What only the phone app has. */
export const phoneRoutes = <Route path="/mobile_auth/*" element={<MobileAuth />} />;
