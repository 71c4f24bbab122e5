import { ConsoleRoot, DashboardApp, MeetingCallLoader } from './firstScreens';

const SCREENS = [
  [/^\/(conf\/call|breakout|studio)\//, MeetingCallLoader],
  [/^\/conf\b/, DashboardApp],
  [/^\/(super-)?admin\b/, ConsoleRoot],
] as const;

/** Fetches the screen of an address, of those that people mostly open, before it is shown. */
export function fetchScreen(pathname: string): void {
  const screen = SCREENS.find(([path]) => path.test(pathname))?.[1];
  // The route asks again, and says so when it fails.
  screen?.fetch().catch(() => undefined);
}
