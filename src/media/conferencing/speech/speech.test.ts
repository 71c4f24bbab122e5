/*
 * Exercises the speech helpers on made-up input: loudness figures for constant sample blocks,
 * detector verdicts for lists of scores, and a listener on faked browser audio. The first two
 * tests feed values one by one into a single object, so each result depends on those before it.
 * The last runs on fake timers and stubbed globals, which it puts back at its end.
 */
import { expect, test, vi } from 'vitest';
import { FakeMediaStream, FakeMediaTrack } from '../../engine/fakeLibrary';
import { LibraryEmitter } from '../LibraryEmitter';
import type { LocalMediaTrack } from '../tracks/LocalMediaTrack';
import { loudness, visibleLevel } from './loudness';
import { MicrophoneListener } from './MicrophoneListener';
import { SpeechDetector } from './SpeechDetector';
import { SpeechReports } from './SpeechReports';

/**
 * Every sample has the same value, so the peak and the mean level of the block both equal the
 * amplitude.
 */
const tone = (amplitude: number) => new Float32Array(480).fill(amplitude);

test('speech is reported while it lasts, and once when it ends', () => {
  const reports = new SpeechReports();
  const levels = [0.001, 0.05, 0.05, 0.001, 0.001].map((amplitude) =>
    reports.next(loudness(tone(amplitude))),
  );
  // The first quiet block gives undefined because no speech came before it. The fourth gives 0,
  // which closes the speech, and the fifth is undefined again as the end was already told.
  expect(levels).toEqual([undefined, 0.68, 0.68, 0, undefined]);
  expect([0, 0.3, 0.68, 1].map((loud) => Math.round(visibleLevel(loud) * 100) / 100)).toEqual([
    0, 0.07, 0.22, 0.56,
  ]);
});

test('who talks while muted is told so once, until the microphone changes', () => {
  const detector = new SpeechDetector();
  const listen = (scores: number[]) => scores.map((score) => detector.next(score));
  // The high scores stand alone here, and a single one must not count as talking.
  expect(listen([0, 0.9, 0, 0, 0.9, 0.2])).not.toContain(true);
  // The same detector goes on from the scores above. Five high ones in a row may yield true once,
  // at whichever position.
  expect(listen([0.9, 0.9, 0.9, 0.9, 0.9]).filter(Boolean)).toHaveLength(1);
  detector.reset();
  expect(listen([0.9, 0.9, 0.9, 0.9])).toContain(true);
});

test('who mutes themselves again is told again that nobody hears them', async () => {
  vi.useFakeTimers();
  const node = { connect: () => undefined, getFloatTimeDomainData: () => undefined };
  const context = { createMediaStreamSource: () => node, close: async () => undefined };
  vi.stubGlobal('MediaStream', FakeMediaStream);
  vi.stubGlobal(
    'AudioContext',
    vi.fn(function AudioContext() {
      return context;
    }),
  );
  vi.stubGlobal(
    'AnalyserNode',
    vi.fn(function AnalyserNode() {
      return node;
    }),
  );
  const onTalkWhileMuted = vi.fn();
  const listener = new MicrophoneListener({
    // Each frame scores 1, so the listener hears uninterrupted speech.
    createVoiceActivityProcessor: async () => ({
      getSampleLength: () => 480,
      getRequiredPCMFrequency: () => 44_100,
      calculateAudioFrameVAD: () => 1,
      destroy: () => undefined,
    }),
    onLevel: () => undefined,
    onTalkWhileMuted,
  });
  const originalStream = new FakeMediaStream([new FakeMediaTrack('audio')]);
  const microphone = Object.assign(new LibraryEmitter<{ 'track.muteChanged': [] }>(), {
    originalStream,
    muted: true,
  });
  listener.follow(microphone as unknown as LocalMediaTrack);
  // The async variant lets pending promises settle between timers, which the promised processor
  // needs before frames can be scored.
  await vi.advanceTimersByTimeAsync(5_000);
  expect(onTalkWhileMuted).toHaveBeenCalledTimes(1);
  // The flag stays true, so the event alone has to start the telling afresh.
  microphone.emit('track.muteChanged');
  await vi.advanceTimersByTimeAsync(5_000);
  expect(onTalkWhileMuted).toHaveBeenCalledTimes(2);
  listener.stop();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});
