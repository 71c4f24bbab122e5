/*
 * Tests how a surface gets its video playing again, with a fake element and fake timers. Each test
 * shows a stream, lets the queued attempt to play run, then changes `paused` or `mayPlay` by hand
 * and looks whether the video plays.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Platform } from '@/core/platform';
import { VideoSurface } from './VideoSurface';

class FakeVideo extends EventTarget {
  readonly dataset = {};
  readonly classList = { contains: () => false, toggle: () => false };
  srcObject: unknown = null;
  readyState = 4;
  paused = true;
  mayPlay = true;
  async play() {
    // The surface waits for a touch only after an error of this name; it ignores others.
    if (!this.mayPlay) throw new DOMException('', 'NotAllowedError');
    this.paused = false;
  }
}

/**
 * Must be active, or the surface skips the attempt to play.
 */
const stream = { active: true, id: 's', getVideoTracks: () => [] } as unknown as MediaStream;
/**
 * Attempts run in a chain of promises, so nothing has played yet when `show` returns.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);
let video: FakeVideo;
const show = () => {
  const surface = new VideoSurface(video as unknown as HTMLVideoElement, {});
  surface.show(stream);
  return surface;
};

beforeEach(() => {
  vi.useFakeTimers();
  video = new FakeVideo();
  const page = new EventTarget();
  for (const name of ['addEventListener', 'removeEventListener', 'dispatchEvent'] as const)
    vi.stubGlobal(name, page[name].bind(page));
  vi.stubGlobal('document', { hasFocus: () => true });
});
afterEach(() => vi.useRealTimers());

test('plays a video on that an iPhone has paused', async () => {
  vi.spyOn(Platform, 'isIosBrowser').mockReturnValue(true);
  const surface = show();
  await settle();
  video.dispatchEvent(new Event('canplay'));
  // Set directly, this sends no "pause" event, so only the repeated retry can notice it. That
  // begins 500 ms after "canplay" and comes again each second, well within the two seconds here.
  video.paused = true;
  await vi.advanceTimersByTimeAsync(2_000);
  expect(video.paused).toBe(false);

  surface.end();
  video.paused = true;
  await vi.advanceTimersByTimeAsync(2_000);
  expect(video.paused).toBe(true);
});

test('plays with the next touch what the browser has refused, as phones do that spare their battery', async () => {
  vi.spyOn(Platform, 'isIosBrowser').mockReturnValue(false);
  video.mayPlay = false;
  show();
  // The refusal has to arrive before the click, since only then does the surface listen for a
  // touch.
  await settle();
  video.mayPlay = true;
  dispatchEvent(new Event('click'));
  await settle();
  expect(video.paused).toBe(false);
});
