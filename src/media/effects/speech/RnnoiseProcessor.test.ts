/*
 * Runs the real denoiser on made-up sounds and checks that voices, and only voices, are told as
 * speech. Sounds are functions from a sample's number to its value, cut into frames for the
 * processor, whose averaged scores go to the SpeechDetector. The noise comes from a seeded
 * generator, so that each run hears the same.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { expect, test } from 'vitest';
import { SpeechDetector } from '../../conferencing/speech/SpeechDetector';
import { RnnoiseProcessor } from './RnnoiseProcessor';

const RATE = 48_000;
const create = () =>
  RnnoiseProcessor.create(async () => {
    // Copied into an array of its own, since the buffer behind a Node Buffer may be larger than
    // the file.
    const path = createRequire(import.meta.url).resolve('@sapphi-red/web-noise-suppressor/rnnoise.wasm');
    return new Uint8Array(readFileSync(path)).buffer;
  });

/** Some syllables a second, each a vowel whose pitch falls, as people speak. */
const speech = (pitch: number, strength: number) => (i: number) => {
  const time = i / RATE;
  const place = (time * 3.5) % 1;
  // Swells and fades over the first 80 percent of a syllable, then is silent. Without the limit of
  // 1 the sine would turn negative there, and its root NaN.
  const loud = strength * Math.sin(Math.PI * Math.min(1, place * 1.25)) ** 0.5;
  // Lets the pitch sway by about 9 percent: 100 Hz moves between 91 and 109.
  const phase = 2 * Math.PI * pitch * (time + 0.02 * Math.sin(2 * Math.PI * 0.7 * time));
  let sum = 0;
  for (let n = 1; n < 20; n += 1) {
    const formant = 1 / (1 + ((n * pitch - 600) / 200) ** 2) + 0.5 / (1 + ((n * pitch - 1_300) / 200) ** 2);
    sum += (formant + 0.05) * Math.sin(phase * n);
  }
  return loud * sum;
};
let seed = 1;
const random = () => {
  // The product stays below 2 ** 53, so it is exact.
  seed = (seed * 16_807) % 2_147_483_647;
  return seed / 2_147_483_647 - 0.5;
};

test.each<[string, (i: number) => number, boolean]>([
  ['a deep voice', speech(100, 0.1), true],
  ['a high voice', speech(220, 0.1), true],
  ['a soft voice', speech(150, 0.01), true],
  ['a voice in a noisy room', (i) => speech(150, 0.1)(i) + 0.03 * random(), true],
  ['a fan', () => 0.4 * random(), false],
  ['a quiet room', () => 0.001 * random(), false],
  ['a keyboard', (i) => 0.5 * random() * Math.exp(-(i % 7_000) / 150), false],
  ['the hum of the mains', (i) => 0.2 * Math.sin((2 * Math.PI * 50 * i) / RATE), false],
])('hears whether %s is speech', async (_, sound, isSpeech) => {
  const processor = await create();
  const detector = new SpeechDetector();
  const length = processor.getSampleLength();
  let isTold = false;
  // as the microphone is listened to: 0.2 seconds at a time, for 3 seconds
  for (let moment = 0; moment < 15; moment += 1) {
    let sum = 0;
    for (let part = 0; part < 20; part += 1) {
      // Counts on across frames, so waves have no jumps at their edges: moment 2, part 3 starts at
      // 43 * 480 = 20640.
      const from = (moment * 20 + part) * length;
      sum += processor.calculateAudioFrameVAD(Float32Array.from({ length }, (_value, i) => sound(from + i)));
    }
    // Once told is enough for a voice, while a noise has to stay untold in all 15 moments.
    isTold ||= detector.next(sum / 20);
  }
  processor.destroy();
  expect(isTold).toBe(isSpeech);
});

test('leaves a frame as it is unless it is asked for one without noise, and ends once', async () => {
  const processor = await create();
  const frame = Float32Array.from({ length: processor.getSampleLength() }, () => 0.2 * random());
  const before = Float32Array.from(frame);
  processor.calculateAudioFrameVAD(frame);
  expect(frame).toEqual(before);
  processor.processAudioFrame(frame, true);
  expect(frame).not.toEqual(before);
  processor.destroy();
  // A second call must not free the same memory again.
  processor.destroy();
  expect(processor.calculateAudioFrameVAD(before)).toBe(0);
});
