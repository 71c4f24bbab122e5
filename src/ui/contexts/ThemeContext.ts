import { createContext, useContext } from 'react';

export interface ThemeSwitches {
  /** A matte icon logo stands in a circle. */
  readonly avatarCircle: boolean;
  /** The navigation bars draw their items inverted. */
  readonly navbarColor: boolean;
  readonly navbarHideLabels: boolean;
  readonly darkCallPage: boolean;
}

export const ThemeContext = createContext<ThemeSwitches>({
  avatarCircle: false,
  navbarColor: false,
  navbarHideLabels: false,
  darkCallPage: false,
});
export const useTheme = () => useContext(ThemeContext);
