/*
 * Feeds parts of 10 ms with a clock of its own, so that the times of the phrases can be worked out
 * exactly.
 */
import { expect, it } from 'vitest';
import { type Phrase, PhraseCutter, SAMPLE_RATE } from './PhraseCutter';

it('cuts what is said into phrases, tells them while they grow, and leaves out silence and coughs', () => {
  const told: Phrase[] = [];
  const cutter = new PhraseCutter('ab', (phrase) => told.push(phrase));
  let now = 0;
  const hear = (seconds: number, level: number) => {
    for (let part = 0; part < seconds * 100; part++) {
      now += 10;
      cutter.take(new Float32Array(SAMPLE_RATE / 100).fill(level), now);
    }
  };
  hear(5, 0);
  hear(2, 0.2);
  hear(5, 0);
  hear(0.05, 0.2);
  hear(5, 0);
  hear(20, 0.2);
  cutter.end(now);
  const whole = told.filter(({ isFinal }) => isFinal);
  const seconds = (ms: number) => Math.round(ms / 100) / 10;
  expect(told[0]!.samples.length / SAMPLE_RATE).toBe(1.5);
  // The first starts 310 ms before the sound at 5.0 s and ends after 700 ms of silence, at 7.7 s.
  // The cough has only 50 ms of voice. The last 20 seconds are split once 15 are full.
  expect(whole.map(({ from, to }) => [seconds(from), seconds(to)])).toEqual([
    [4.7, 7.7],
    [16.7, 31.7],
    [31.7, 37.1],
  ]);
  expect(new Set(whole.map(({ id }) => id)).size).toBe(3);
});
