export { showChosenTheme } from './showChosenTheme';
export { ThemeActions } from './ThemeActions';
export { THEME_USER_OVERRIDE, ThemeStore } from './ThemeStore';
