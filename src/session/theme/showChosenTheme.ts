import { ThemeStore } from './ThemeStore';

/** Lets the page be light or dark as its user chose, else as the device is. A meeting sees to itself. */
export function showChosenTheme(): void {
  const root = document.documentElement;
  if (root.classList.contains('in-call')) return;
  const { userOverride, darkTheme } = ThemeStore.getUserThemeOptions();
  if (userOverride) root.dataset.theme = darkTheme ? 'dark' : 'light';
  else delete root.dataset.theme;
}
