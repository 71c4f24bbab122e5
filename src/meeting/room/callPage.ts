import { useEffect } from 'react';
import { PageClass } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { NativeShellHelpers } from '@/core/platform';
import { QueryString } from '@/core/requests';
import { showChosenTheme, ThemeStore } from '@/session/theme';

const LAST_COLOR = /.*(#[0-9a-f]{6}|#[0-9a-f]{3})\b/is;
const SHELL_COLOR = { dark: '#404040', light: '#c0c0c0' };

/** The marks of the page on which somebody is in a meeting, which is as dark as its own theme says. */
function applyCallPageTheme(dark: boolean): void {
  for (const element of [document.documentElement, document.body])
    element.classList.toggle(PageClass.DARK_THEME, dark);
  const background = getComputedStyle(document.body).getPropertyValue('--theme-background').trim();
  const color = LAST_COLOR.exec(background)?.[1] ?? (dark ? SHELL_COLOR.dark : SHELL_COLOR.light);
  NativeShellHelpers.setAppBackgroundColor(color);
}

function refreshCallPageTheme(): void {
  const dark = ThemeStore.enabled('call_page_dark');
  document.documentElement.dataset.theme = dark ? 'dark' : 'light';
  applyCallPageTheme(dark);
}

function setInCallPageClasses(on: boolean): void {
  document.body.classList.toggle(PageClass.IN_CALL_PAGE, on);
  document.documentElement.classList.toggle('in-call', on);
  if (!on) showChosenTheme();
  if (!NativeShellHelpers.getIosWebRtcBridge()) return;
  if (on) NativeShellHelpers.patchIosWebRtc();
  // A swipe must not throw anybody out of a meeting.
  NativeShellHelpers.allowNavigationGestures(!on);
}

/** Marks the page as the page of a call for as long as it is one. */
export function useCallPage(): void {
  useStore(ThemeStore, null, { event: 'CHANGE', onEvent: refreshCallPageTheme });
  useEffect(() => {
    refreshCallPageTheme();
    setInCallPageClasses(true);
    return () => {
      applyCallPageTheme(false);
      setInCallPageClasses(false);
      QueryString.clearHistory();
    };
  }, []);
}
