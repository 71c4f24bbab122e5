/** What was measured, ready to be read: { 'longest task': '12.3 ms' }. */
export type Figures = Readonly<Record<string, string | number>>;

/**
 * What a file `*.bench.ts` exports by default: each thing that it measures, by what it is.
 *
 *   export default {
 *     'a gallery of 300 tiles': async () => ({ 'first drawn after': ms(…) }),
 *   } satisfies Bench;
 */
export type Bench = Readonly<Record<string, () => Figures | Promise<Figures>>>;

export const ms = (time: number): string => `${time.toFixed(time < 10 ? 2 : 0)} ms`;

export const pause = (time: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, time));

export const median = (values: readonly number[]): number =>
  [...values].sort((a, b) => a - b)[values.length >> 1] ?? Number.NaN;

/** When the next picture is on the screen. */
export const frame = (): Promise<number> => new Promise((resolve) => requestAnimationFrame(resolve));

/** The longest time for which nothing else could run while `work` went on: what a person feels as a hitch. */
export async function longestTask(work: () => Promise<void>): Promise<number> {
  const { port1, port2 } = new MessageChannel();
  let last = performance.now();
  let longest = 0;
  port1.onmessage = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    port2.postMessage(0);
  };
  port2.postMessage(0);
  await work();
  port1.close();
  return longest;
}
