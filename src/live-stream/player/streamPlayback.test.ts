// @vitest-environment jsdom
import type Hls from 'hls.js';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Logger } from '@/core/errors';
import { pooledAddress } from './pooledAddress';
import { type AutoplayState, StreamPlayback } from './StreamPlayback';

/**
 * Every stream that the player makes, in order: the last is the one in use.
 */
const made: FakeStream[] = [];
/** The library as the player uses it: the test says what it reports. */
class FakeStream {
  static isSupported = () => true;
  static Events = { MEDIA_ATTACHED: 'attached', MANIFEST_PARSED: 'parsed', ERROR: 'error' };
  static ErrorTypes = { NETWORK_ERROR: 'networkError', MEDIA_ERROR: 'mediaError' };
  static DefaultConfig = { manifestLoadPolicy: { default: {} }, loader: class {} };
  listeners = new Map<string, (event: string, data: object) => void>();
  loadSource = vi.fn();
  recoverMediaError = vi.fn();
  destroy = vi.fn();
  constructor() {
    made.push(this);
  }
  /**
   * One listener is held for each event, which is enough, as the player registers one for each.
   */
  on = (event: string, listener: () => void) => void this.listeners.set(event, listener);
  /**
   * Attaching is reported at once, so each new stream has already had one loadSource call when
   * start is done.
   */
  attachMedia = () => this.listeners.get('attached')?.('attached', {});
  fail = (type: string, fatal = true) => this.listeners.get('error')?.('error', { type, fatal, details: '' });
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Logger, 'warn').mockReturnValue(undefined);
  made.length = 0;
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Gives a started player on a fresh element. The play function stands in for the browser's
 * decision, and by default it allows everything.
 */
async function playing(play: () => Promise<void> = async () => undefined) {
  const video = document.createElement('video');
  video.play = play;
  const states: AutoplayState[] = [];
  const playback = new StreamPlayback(video, 'https://stream12.example/a.m3u8', {
    autoplay: true,
    usePool: true,
    onAutoplayResolved: (state) => states.push(state),
    onUnsupported: () => undefined,
    loadLibrary: async () => ({ default: FakeStream as unknown as typeof Hls }),
  });
  await playback.start();
  return { video, playback, states };
}

it('waits longer after each failure in a row, and is well again once it has played', async () => {
  const { playback } = await playing();
  const waits: number[] = [];
  // Fails the newest stream and counts the seconds until another is made. The limit of 100 lies
  // above the longest wait of 60 and keeps a missing restart from looping forever.
  const failAndWait = async () => {
    const before = made.length;
    made.at(-1)!.fail('otherError');
    let seconds = 0;
    while (made.length === before && seconds < 100) {
      await vi.advanceTimersByTimeAsync(1_000);
      seconds += 1;
    }
    waits.push(seconds);
  };
  // The waits double from 1 to 32 seconds. The seventh would be 64 and is cut to 60, as is the
  // eighth.
  for (let failure = 0; failure < 8; failure++) await failAndWait();
  playback.playing();
  // Thirty seconds of playing set the count of failures back to 0, so the ninth wait is 1 second
  // again.
  await vi.advanceTimersByTimeAsync(30_000);
  await failAndWait();
  expect(waits).toEqual([1, 2, 4, 8, 16, 32, 60, 60, 1]);
  // Each stream but the last must have been destroyed when its successor took over.
  expect(made.slice(0, -1).every(({ destroy }) => destroy.mock.calls.length > 0)).toBe(true);

  // The player ends while a restart is pending, and that restart must not come.
  made.at(-1)!.fail('otherError');
  playback.end();
  const count = made.length;
  await vi.advanceTimersByTimeAsync(100_000);
  expect(made.length).toBe(count);
});

it('asks a network that failed again after five seconds, or as soon as it is back', async () => {
  const { playback } = await playing();
  const [stream] = made as [FakeStream];
  // A failure that isn't fatal is only logged: the count of 1 below is still the load from the
  // start.
  stream.fail('networkError', false);
  stream.fail('networkError');
  await vi.advanceTimersByTimeAsync(4_999);
  expect(stream.loadSource).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(stream.loadSource).toHaveBeenCalledTimes(2);
  stream.fail('networkError');
  // Being online again loads at once and clears the timer, so the ten seconds that follow add no
  // fourth load.
  window.dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(stream.loadSource).toHaveBeenCalledTimes(3);
  // Network failures don't count towards the waits, so this is a first failure, and a first media
  // error is mended within the same stream.
  stream.fail('mediaError');
  expect([stream.recoverMediaError.mock.calls.length, made.length]).toEqual([1, 1]);
  playback.end();
});

it('plays without sound where it may not be heard, and asks for a press where it may not play', async () => {
  // A function with its own this is needed, since play is called as a method of the video element.
  const refuse = (isRefused: (video: HTMLVideoElement) => boolean) =>
    async function (this: HTMLVideoElement) {
      if (isRefused(this)) throw new DOMException('', 'NotAllowedError');
    };
  const quiet = await playing(refuse((video) => !video.muted));
  // The fake never reports a parsed manifest, so the test makes the attempt itself.
  await quiet.playback.tryAutoplay();
  quiet.playback.playing();
  quiet.playback.unmute();
  // After the press, playing reports no state any more, so "muted" stays the only entry.
  quiet.playback.playing();
  expect([quiet.video.muted, quiet.states]).toEqual([false, ['muted']]);
  const still = await playing(refuse(() => true));
  await still.playback.tryAutoplay();
  expect(still.states).toEqual(['blocked']);
  for (const { playback } of [quiet, still]) playback.end();
});

// Only the number in the host goes: "b12" in the path stays, and so does an address without a
// number or without https.
it('knows the address that all servers of a stream share', () => {
  expect(
    ['https://stream12.a.example/b12.m3u8', 'https://stream.a.example/', 'http://stream12.a.example/'].map(
      pooledAddress,
    ),
  ).toEqual(['https://stream.a.example/b12.m3u8', 'https://stream.a.example/', 'http://stream12.a.example/']);
});
