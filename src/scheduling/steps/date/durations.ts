const steps = (from: number, to: number, step: number) =>
  Array.from({ length: (to - from) / step + 1 }, (_, place) => from + place * step);

/** Lengths of a meeting in minutes: the longer, the coarser. */
export const DURATION_OPTIONS: readonly number[] = [
  ...steps(15, 240, 15),
  ...steps(270, 360, 30),
  ...steps(420, 720, 60),
];
