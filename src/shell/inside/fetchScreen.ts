const SCREENS: readonly [path: RegExp, fetch: () => Promise<unknown>][] = [
  [/^\/(conf\/call|breakout|studio)\//, () => import('@/meeting/room')],
  [/^\/conf\b/, () => import('@/dashboard')],
];

/** Fetches the screen of an address, of those that people mostly open, before it is shown. */
export function fetchScreen(pathname: string): void {
  const fetch = SCREENS.find(([path]) => path.test(pathname))?.[1];
  // The route asks again, and says so when it fails.
  void fetch?.().catch(() => undefined);
}
