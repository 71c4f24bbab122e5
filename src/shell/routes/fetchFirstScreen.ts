import { RequestHelper } from '@/core/requests';

const SCREENS: readonly [path: RegExp, fetch: () => Promise<unknown>][] = [
  [/^\/(login\b.*)?$/, () => import('../login')],
  [/^\/(conf\/call|breakout|studio)\//, () => import('@/meeting/room')],
  [/^\/conf\b/, () => import('@/dashboard')],
];

/** Fetches the screens that people mostly open first while their data is still on its way. */
export function fetchFirstScreen(): void {
  const { pathname } = RequestHelper.history.location;
  const fetch = SCREENS.find(([path]) => path.test(pathname))?.[1];
  // The route asks again, and says so when it fails.
  void fetch?.().catch(() => undefined);
}
