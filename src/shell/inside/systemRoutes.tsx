import { Route } from 'react-router';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { ForceRoute } from '@/ui/navigation';

const NotificationPermissionPage = lazyScreen(() => import('@/notifications'), 'NotificationPermissionPage');

/** Pages that are served apart. */
export const systemRoutes = (
  <>
    <Route path="/system/test/*" element={<ForceRoute />} />
    <Route path="/landing/notification_permission" element={<NotificationPermissionPage />} />
    <Route path="/loading/*" element={<ForceRoute />} />
  </>
);
