import { expect, test } from 'vitest';
import { loudness, visibleLevel } from './loudness';
import { SpeechDetector } from './SpeechDetector';
import { SpeechReports } from './SpeechReports';

const tone = (amplitude: number) => new Float32Array(480).fill(amplitude);

test('speech is reported while it lasts, and once when it ends', () => {
  const reports = new SpeechReports();
  const levels = [0.001, 0.05, 0.05, 0.001, 0.001].map((amplitude) =>
    reports.next(loudness(tone(amplitude))),
  );
  expect(levels).toEqual([undefined, 0.68, 0.68, 0, undefined]);
  expect([0, 0.3, 0.68, 1].map((loud) => Math.round(visibleLevel(loud) * 100) / 100)).toEqual([
    0, 0.07, 0.22, 0.56,
  ]);
});

test('who talks while muted is told so once, until the microphone changes', () => {
  const detector = new SpeechDetector();
  const listen = (scores: number[]) => scores.map((score) => detector.next(score));
  expect(listen([0, 0.9, 0, 0, 0.9, 0.2])).not.toContain(true);
  expect(listen([0.9, 0.9, 0.9, 0.9, 0.9]).filter(Boolean)).toHaveLength(1);
  detector.reset();
  expect(listen([0.9, 0.9, 0.9, 0.9])).toContain(true);
});
