export { showChosenTheme } from './showChosenTheme';
export { ThemeActions } from './ThemeActions';
export {
  type SwitchableThemeOption,
  THEME_USER_OVERRIDE,
  type ThemeOption,
  ThemeStore,
  type UserTheme,
} from './ThemeStore';
