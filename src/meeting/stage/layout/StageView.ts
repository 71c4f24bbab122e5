/**
 * Where people are: all alike; two, one of them large; or around the stage: at its left, below it in a row, or below
 * it over the rest of a narrow window.
 */
export type StageView = 'gallery' | 'pair' | 'left' | 'bottom' | 'stacked';
