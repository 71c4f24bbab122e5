import { SCREEN_LG_MIN, SCREEN_MD_MIN, SCREEN_SM_MIN } from '@/core/constants';
import { inLetters, roomIn } from './inLetters';

/** Up to this width the style sheets lay pages out for a phone: places at the thumb. */
export const PHONE_LAYOUT = inLetters('(max-width: 860px)');

/** Up to this width the panel of a room covers it. */
export const PANEL_COVERS = inLetters('(max-width: 640px)');

type Breakpoint = 'xs' | 'sm' | 'md' | 'lg';

const STARTS: Readonly<Record<string, number | undefined>> = {
  sm: SCREEN_SM_MIN,
  md: SCREEN_MD_MIN,
  lg: SCREEN_LG_MIN,
};
const ENDS: Readonly<Record<string, number | undefined>> = {
  xs: SCREEN_SM_MIN,
  sm: SCREEN_MD_MIN,
  md: SCREEN_LG_MIN,
  lg: 9999,
};

const pixels = (table: typeof STARTS, breakpoint: Breakpoint | Uppercase<Breakpoint> | number) =>
  typeof breakpoint === 'number' ? breakpoint : table[breakpoint.toLowerCase()];

/** Whether the window is at least as wide as the size's start; "xs" has none. */
export const minWidth = (breakpoint: Breakpoint | Uppercase<Breakpoint> | number): boolean =>
  roomIn(window) >= (pixels(STARTS, breakpoint) ?? Number.POSITIVE_INFINITY);

/** Whether the window is narrower than the next larger size's start. */
export const maxWidth = (breakpoint: Breakpoint | Uppercase<Breakpoint> | number): boolean =>
  roomIn(window) < (pixels(ENDS, breakpoint) ?? 0);
