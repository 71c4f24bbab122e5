import { RequestHelper } from '@/core/requests';

const SIGN_IN = /^\/(login\b.*)?$/;

/** Fetches the screens that people mostly open first while their data is still on its way. */
export function fetchFirstScreen(): void {
  const { pathname } = RequestHelper.history.location;
  const fetched = SIGN_IN.test(pathname)
    ? import('../login')
    : import('../inside').then(({ fetchScreen }) => fetchScreen(pathname));
  // The route asks again, and says so when it fails.
  fetched.catch(() => undefined);
}
