/** What the page and its timer's thread say to each other. */
export const TimerMessage = { START: 1, STOP: 2, TICK: 3 } as const;

export type TimerOrder =
  | { readonly id: typeof TimerMessage.START; readonly timeMs: number; readonly startNow: boolean }
  | { readonly id: typeof TimerMessage.STOP };
