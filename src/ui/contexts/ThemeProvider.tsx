/*
 * Reads the switches from the theme store and provides them as one context value; children mount
 * only once the store is loaded.
 */
import { type ReactNode, useLayoutEffect, useMemo } from 'react';
import { useStore } from '@/core/dispatcher';
import { showChosenTheme, ThemeStore } from '@/session/theme';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { ThemeContext } from './ThemeContext';

/** Hands the site's theme switches down, and waits until they are known. */
export function ThemeProvider({ children }: { children: ReactNode }) {
  const [isLoaded, avatarCircle, navbarColor, navbarHideLabels, darkCallPage] = useStore(ThemeStore, () => [
    ThemeStore.isLoaded(),
    ThemeStore.enabled('avatar_circle'),
    ThemeStore.enabled('navbar_color'),
    ThemeStore.enabled('navbar_hide_labels'),
    ThemeStore.enabled('call_page_dark'),
  ]);
  // Keeps the same object while no switch changes, so that readers of the context do not render
  // again for nothing.
  const switches = useMemo(
    () => ({ avatarCircle, navbarColor, navbarHideLabels, darkCallPage }),
    [avatarCircle, navbarColor, navbarHideLabels, darkCallPage],
  );
  // Runs before the browser paints, also while the loading screen shows, and leaves the listener's
  // end to React as cleanup.
  useLayoutEffect(() => {
    showChosenTheme();
    return ThemeStore.listen('CHANGE', showChosenTheme);
  }, []);
  return isLoaded ? <ThemeContext value={switches}>{children}</ThemeContext> : <LoadingScreen />;
}
