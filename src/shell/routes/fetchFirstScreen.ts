import { page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { lazyScreen } from '@/ui/loading/lazyScreen';

export const LoginRoutes = lazyScreen(() => import('../login'), 'LoginRoutes');
export const InsideRoutes = lazyScreen(() => import('../inside'), 'InsideRoutes');
export const GuestDoor = lazyScreen(() => import('@/meeting/door'), 'GuestDoor');

const SIGN_IN = /^\/(login\b.*)?$/;

/** Fetches the screens that people mostly open first while their data is still on its way. */
export function fetchFirstScreen(): void {
  const { pathname } = RequestHelper.history.location;
  const fetchInside = async () => {
    await InsideRoutes.fetch();
    (await import('../inside')).fetchScreen(pathname);
  };
  const fetched = SIGN_IN.test(pathname)
    ? [LoginRoutes.fetch()]
    : [fetchInside(), page.earlyAnswer && GuestDoor.fetch()];
  // The route asks again, and says so when it fails.
  Promise.all(fetched).catch(() => undefined);
}
