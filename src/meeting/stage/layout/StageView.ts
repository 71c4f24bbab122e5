/**
 * Where people are: all alike; two, one of them large; or around the stage: at its left, below it in a row, below
 * it over the rest of a narrow window, or, if only the viewer is left, in its corner.
 */
export type StageView = 'gallery' | 'pair' | 'left' | 'bottom' | 'stacked' | 'corner';
