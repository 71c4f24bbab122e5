/** Between silence and shouting lie 50 decibels. */
const RANGE = 50;
const SHOUT = -10;

/** Speech starts here: below are breath and fans. */
export const SPEECH = 0.3;

/** How loud speech is, 0 to 1, as the ear has it. */
export function loudness(samples: Float32Array): number {
  let sum = 0;
  for (const sample of samples) sum += sample * sample;
  const decibels = 10 * Math.log10(Math.max(sum / samples.length, 1e-12));
  return Math.min(1, Math.max(0, (decibels - SHOUT) / RANGE + 1));
}

/** The same as a level to draw, which makes more of the difference between quiet and loud. */
export const visibleLevel = (loud: number): number =>
  loud > 0 ? Math.sqrt(10 ** (((Math.min(loud, 1) - 1) * RANGE + SHOUT) / 20)) : 0;

/** What others see of speech with this mean amplitude, 0 to 1, in the steps in which pages tell each other of it. */
export function shownLevel(amplitude: number): number {
  const loud = loudness(Float32Array.of(amplitude));
  return loud < SPEECH ? 0 : visibleLevel(Math.round(loud * 10) / 10);
}
