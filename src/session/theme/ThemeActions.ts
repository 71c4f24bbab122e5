import { dispatch } from '@/core/dispatcher';
import type { SwitchableThemeOption, UserTheme } from './ThemeStore';

export const ThemeActions = {
  /** `extras` are for the user's own theme. */
  enable(name: SwitchableThemeOption, extras?: Partial<UserTheme>): void {
    dispatch({ type: 'ENABLE_THEME_OPTION', name, ...(extras && { extras }) });
  },
  disable(name: SwitchableThemeOption): void {
    dispatch({ type: 'DISABLE_THEME_OPTION', name });
  },
  /** The numbers of what an embedding page wants hidden, as a list or a text with commas. */
  setHiddenElements(hiddenElements: string | readonly (number | string)[]): void {
    dispatch({ type: 'DASHBOARD_HIDDEN_ELEMENTS', hiddenElements });
  },
};
