/** How often each was switched off by the viewer. */
export type SwitchedOff = Record<'audio' | 'video' | 'screen', number>;

/** What a call starts with. */
export interface StartOptions {
  readonly autoStartCamera?: boolean;
  readonly autoStartMic?: boolean;
  /** The viewer takes part in the meeting's audio by computer. */
  readonly connectAudio?: boolean;
  /** Wait until the system gives the microphone free. */
  readonly ensureMicUnmuted?: boolean;
  /** What had been switched off when the viewer wished so: what was since stays off. */
  readonly since?: SwitchedOff;
}

export interface RetryOptions {
  /** How many attempts. */
  readonly Total?: number;
  /** ms to wait after the first failed one. */
  readonly Delay?: number;
  /** ms by which each further wait is longer. */
  readonly DelayIncrement?: number;
  /** Called for each failed attempt that another one follows. */
  readonly Callback?: (attempt: number, attempts: number) => void;
}

/** The participants whom the viewer sees now, by id. */
export interface ParticipantSelection {
  readonly selected?: readonly (number | string | null | undefined)[];
  readonly onStage?: readonly (number | string | null | undefined)[];
}

/** How the screen shows them. */
export interface SelectionLayout {
  readonly onStageType?: 'camera' | 'desktop';
  /** How many tiles there are. With none, no video comes in at all. */
  readonly totalTiles?: number;
}
