/*
 * Feeds one frame of computed sound per case to a fresh voice activity processor and checks
 * whether its score lies above 0.6.
 */
import { expect, test } from 'vitest';
import { createVoiceActivityProcessor } from './VoiceActivity';

const RATE = 48_000;
/** A pitch with its overtones, as a vowel has. */
const vowel = (pitch: number) => (i: number) =>
  [1, 2, 3, 4].reduce((sum, n) => sum + (0.1 / n) * Math.sin((2 * Math.PI * pitch * n * i) / RATE), 0);
/**
 * A fixed seed gives the same noise on every run. The cases share the sequence, so reordering them
 * changes their noise.
 */
let seed = 1;
const random = () => {
  // The product stays below 2^53, so the arithmetic is exact.
  seed = (seed * 16_807) % 2_147_483_647;
  return seed / 2_147_483_647 - 0.5;
};

test.each<[string, (i: number) => number, boolean]>([
  ['a deep voice', vowel(95), true],
  ['a high voice', vowel(240), true],
  ['a voice in a noisy room', (i) => vowel(160)(i) + 0.05 * random(), true],
  ['a whisper of the line', (i) => vowel(160)(i) / 100, false],
  ['a fan', () => 0.3 * random(), false],
  ['the hum of the mains', (i) => 0.2 * Math.sin((2 * Math.PI * 50 * i) / RATE), false],
])('hears whether %s is speech', async (_, sound, isSpeech) => {
  const processor = await createVoiceActivityProcessor();
  // The processor itself says how many samples make a frame.
  const frame = Float32Array.from({ length: processor.getSampleLength() }, (_value, i) => sound(i));
  expect(processor.calculateAudioFrameVAD(frame) > 0.6).toBe(isSpeech);
});
