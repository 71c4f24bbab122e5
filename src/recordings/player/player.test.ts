// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { cacheBustedUrl } from './cacheBustedUrl';
import { MediaPlayback } from './MediaPlayback';

// Each entry pairs volume and mute state after one action, and the actions build on each other.
it('keeps the volume that somebody had before they muted, and never unmutes to silence', () => {
  const playback = new MediaPlayback();
  const heard = (act: () => void) => {
    act();
    const { volume, isMuted } = playback.getState();
    return [volume, isMuted];
  };
  // Taking the methods off the object works because they are arrow function fields.
  const { setVolume, muteUnmute } = playback;
  // The second `setVolume(0)` finds the player muted already, so it stores 0 as the last volume.
  // Unmuting then falls back to 0.1 instead of 0.6.
  expect([
    heard(() => setVolume(0.6)),
    heard(muteUnmute),
    heard(muteUnmute),
    heard(() => setVolume(0)),
    heard(() => setVolume(0)),
    heard(muteUnmute),
    heard(() => setVolume(0)),
    heard(() => setVolume(0.5)),
  ]).toEqual([
    [0.6, false],
    [0, true],
    [0.6, false],
    [0, true],
    [0, true],
    [0.1, false],
    [0, true],
    [0.5, false],
  ]);
});

it('plays and seeks as soon as there is something to play', () => {
  const playback = new MediaPlayback();
  const calls: string[] = [];
  const element = {
    currentTime: 0,
    volume: 1,
    muted: false,
    // Has to return a promise, since the playback calls `catch` on the result.
    play: async () => void calls.push('play'),
    pause: () => void calls.push('pause'),
  };
  // Both requests come before there is an element. Attaching drives it while `isPlaying` is false,
  // hence the first `pause`; `ready()` then plays, and `started()` seeks to 12 without another
  // call.
  playback.queueSeekTo(12);
  playback.queuePlay();
  playback.attach(element);
  playback.ready();
  playback.started();
  expect([calls, element.currentTime, playback.getState().isPlaying]).toEqual([['pause', 'play'], 12, true]);
  playback.stop();
  expect(playback.getState()).toMatchObject({ loadUrl: false, isPlaying: false, currentTime: 0 });
});

it('asks for fresh files every four hours, and leaves streams and signed addresses alone', () => {
  // Five milliseconds into the fourth period: 43200005 less the remainder 5 gives the expected
  // 43200000.
  const now = 14_400_000 * 3 + 5;
  const cases = [
    ['/a.mp4?x=1', true, `${location.origin}/a.mp4?x=1&_timestamp=43200000`],
    ['https://b.example/a.m3u8', false, 'https://b.example/a.m3u8'],
    ['/files/a.mp3?until=5&signature=ab', true, `${location.origin}/files/a.mp3?until=5&signature=ab`],
    ['https://b.example/a?X-Amz-Date=1', true, 'https://b.example/a?X-Amz-Date=1'],
    ['', true, ''],
  ] as const;
  expect(cases.map(([url, isFile]) => cacheBustedUrl(url, isFile, now))).toEqual(cases.map(([, , to]) => to));
});
