/*
 * Checks how createLocalTracks treats a device that is open already: when it waits for
 * applyConstraints and when it answers at once. The fake track keeps its applyConstraints promise
 * pending, so each case looks at the result before and after the browser has answered.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createLocalTracks } from './capture';

class Stream {
  readonly #tracks: MediaStreamTrack[];
  constructor(tracks: MediaStreamTrack[]) {
    this.#tracks = tracks;
  }
  getTracks = () => this.#tracks;
  getVideoTracks = () => this.#tracks.filter(({ kind }) => kind === 'video');
  getAudioTracks = () => this.#tracks.filter(({ kind }) => kind === 'audio');
}

afterEach(() => vi.unstubAllGlobals());

test.each([
  ['a camera of the right size', 'video', { height: 720 }, true],
  ['a camera of another size', 'video', { height: 360 }, false],
  ['a microphone with one channel', 'audio', { channelCount: 1 }, true],
  ['a microphone with two channels', 'audio', { channelCount: 2 }, false],
] as const)(
  '%s, open already, waits for the browser only where that matters',
  async (_, kind, has, isReady) => {
    vi.stubGlobal('MediaStream', Stream);
    const settings: MediaTrackSettings = { ...has };
    let adjust = () => {};
    const applyConstraints = vi.fn(() => new Promise<void>((resolve) => (adjust = resolve)));
    const opened = Object.assign(new EventTarget(), {
      kind,
      enabled: true,
      readyState: 'live',
      getSettings: () => settings,
      applyConstraints,
    }) as unknown as MediaStreamTrack;
    const ready = vi.fn();
    const tracks = createLocalTracks({
      devices: [kind],
      opened,
      constraints: { video: { height: { ideal: 720 } } },
    });
    void tracks.then(ready);
    // A timer runs after the pending microtasks, so whatever can finish without adjust() has
    // finished by now.
    await new Promise((resolve) => setTimeout(resolve));
    expect(applyConstraints).toHaveBeenCalledOnce();
    expect(ready).toHaveBeenCalledTimes(isReady ? 1 : 0);

    // getSettings hands out this same object. The channel count is read again after the wait, so a
    // microphone still at 2 would be stopped, not returned.
    Object.assign(settings, kind === 'video' ? { height: 720 } : { channelCount: 1 });
    adjust();
    expect((await tracks)[0]?.mediaTrack).toBe(opened);
  },
);
