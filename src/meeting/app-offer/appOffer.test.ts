// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import type { SiteRecord } from '@/session/site';
import { appOffer } from './appOffer';
import { addressInApp } from './openInApp';

// The Platform spies and the site record are shared between cases; without this cleanup one case's
// device or site could decide the next.
afterEach(() => {
  vi.restoreAllMocks();
  dispatch({ type: 'SITE_RESET' });
});

type Check = 'isOnIos' | 'isOnAndroid' | 'isOnWindows' | 'isChrome';
/**
 * appOffer only asks whether an address is there, so its content doesn't matter.
 */
const windows = { info: { windows_app_url: 'https://apps.example/setup.exe' } };
const android = { info: { android_app_url: 'https://apps.example/app' } };

// Each row holds the site, the checks that answer true, whether it is a tester, and the expected
// offer. A desktop app needs a launch flag as well as its address, a phone app needs a scheme as
// well; a tester needs neither.
it.each<[SiteRecord, Check[], boolean, ReturnType<typeof appOffer>]>([
  [{}, ['isOnWindows'], false, undefined],
  [{}, ['isOnWindows'], true, 'desktop'],
  [windows, ['isOnWindows'], false, undefined],
  [{ ...windows, auto_launch_all: true }, ['isOnWindows', 'isChrome'], false, 'desktop'],
  [{ ...windows, auto_launch_non_chrome: true }, ['isOnWindows', 'isChrome'], false, undefined],
  [{ ...windows, auto_launch_non_chrome: true }, ['isOnWindows'], false, 'desktop'],
  [{ ...windows, auto_launch_all: true }, ['isOnAndroid'], false, undefined],
  [android, ['isOnAndroid'], false, undefined],
  [android, ['isOnAndroid'], true, 'phone'],
  [{ info: { ...android.info, uri_scheme: 'velmora' } }, ['isOnAndroid'], false, 'phone'],
  [{ info: { ...android.info, uri_scheme: 'velmora' } }, ['isOnIos'], false, undefined],
])('of %j on %j (tester: %s) offers %s', (site, device, isTester, offer) => {
  // All five checks are replaced each time, so those a row doesn't name answer false instead of
  // reading the test environment.
  for (const check of ['isOnIos', 'isOnAndroid', 'isOnWindows', 'isOnMacDesktop', 'isChrome'] as const)
    vi.spyOn(Platform, check).mockReturnValue((device as string[]).includes(check));
  dispatch({ type: 'RECEIVE_SITE', site });
  expect(appOffer(isTester)).toBe(offer);
});

// 'JavaScript' proves that the refusal ignores case, and 'a b' that a space rules a scheme out.
it('opens apps, and no scripts', () => {
  expect(addressInApp('velmora')).toMatch(/^velmora:\/\//);
  expect(['javascript', 'JavaScript', 'a b', '', undefined].map(addressInApp)).toEqual(
    Array(5).fill(undefined),
  );
});
