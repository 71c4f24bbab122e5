/*
 * Runs the audio players against a fake audio element and a stubbed page, without real sound. Each
 * fake adds itself to a shared list, which the tests read in order of creation to see what plays
 * or is audible. That list, the touch flag and the event targets are renewed before each test.
 * Playing starts asynchronously, so a timer tick passes before a started sound is counted.
 */
import 'fake-indexeddb/auto';
import { beforeEach, expect, test, vi } from 'vitest';
import { Platform } from '@/core/platform';
import { AudioPlayer } from './AudioPlayer';
import { KeepAlivePlayer } from './KeepAlivePlayer';
import { keepSounding } from './keepSounding';
import { RemoteAudioPlayers } from './RemoteAudioPlayers';

/** Plays as a browser does: not before somebody has touched the page, unless it is muted. */
class FakeAudio extends EventTarget {
  static readonly all: FakeAudio[] = [];
  static isTouched = true;
  srcObject: MediaStream | null = null;
  paused = true;
  muted = false;
  constructor() {
    super();
    FakeAudio.all.push(this);
  }
  async play() {
    // The name of the error matters: AudioPlayer waits for a touch on NotAllowedError and reports
    // other failures.
    if (!FakeAudio.isTouched && !this.muted) throw new DOMException('', 'NotAllowedError');
    this.paused = false;
  }
  pause() {
    this.paused = true;
  }
}

const stream = { active: true } as MediaStream;
/**
 * A timer fires only after the promise callbacks that are already pending.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const playing = () => FakeAudio.all.filter(({ paused, srcObject }) => !paused && srcObject).length;

beforeEach(() => {
  FakeAudio.all.length = 0;
  FakeAudio.isTouched = true;
  vi.spyOn(console, 'info').mockImplementation(() => undefined);
  vi.stubGlobal(
    'document',
    Object.assign(new EventTarget(), { createElement: () => new FakeAudio(), visibilityState: 'visible' }),
  );
  // A fresh target for each test, so that listeners left on the window by an earlier one don't
  // fire here.
  const page = new EventTarget();
  for (const name of ['addEventListener', 'removeEventListener', 'dispatchEvent'] as const)
    vi.stubGlobal(name, page[name].bind(page));
});

test('plays again right after a stop, and leaves nothing playing', async () => {
  const player = new AudioPlayer('1');
  // Not awaited, so that the stop comes right behind it. The stop drops the first element and the
  // second play makes another: of two elements, one may play.
  void player.play(stream);
  player.stop();
  void player.play(stream);
  await settle();
  expect(playing()).toBe(1);
  player.stop();
  await settle();
  expect(playing()).toBe(0);
});

test('plays nobody who is muted, and everybody else once the viewer’s own audio is there', async () => {
  const players = new RemoteAudioPlayers();
  players.silence(new Set([2]));
  for (const id of [1, 2, 3]) players.play(`endpoint ${id}`, id, stream);
  // a screen's sound belongs to nobody's microphone
  players.play('screen', Number.NaN, stream);
  const audible = () => FakeAudio.all.map(({ muted }) => !muted);
  expect(audible()).toEqual([false, false, false, false]);
  players.syncPlayerState(true);
  // Person 2 is silenced, and NaN isn't in the set, so the screen is heard.
  expect(audible()).toEqual([true, false, true, true]);
  // The new set replaces the old one: 2 is heard again and 3 no longer.
  players.silence(new Set([3]));
  expect(audible()).toEqual([true, true, false, true]);
});

test('is heard with the first touch where the browser wants one', async () => {
  FakeAudio.isTouched = false;
  const [player, gone] = [new AudioPlayer('1'), new AudioPlayer('2')];
  for (const one of [player, gone]) await one.play(stream);
  await settle();
  // Stopped while it waits for a touch. The click must then start one player, not two, which shows
  // that a stop ends the wait as well.
  gone.stop();
  expect(playing()).toBe(0);
  FakeAudio.isTouched = true;
  dispatchEvent(new Event('click'));
  await settle();
  expect(playing()).toBe(1);
});

test('keeps iPhones playing from the start on, and through another join', async () => {
  vi.spyOn(Platform, 'isIosBrowser').mockReturnValue(true);
  const node = { connect: () => node, start: () => undefined, stop: () => undefined };
  // A plain function, since an arrow can't be called with new; the object it returns becomes the
  // result of new.
  vi.stubGlobal('AudioBufferSourceNode', function create() {
    return node;
  });
  vi.stubGlobal('AudioContext', function create() {
    return {
      state: 'running',
      sampleRate: 8,
      createBuffer: () => ({ getChannelData: () => [] }),
      createMediaStreamDestination: () => ({ stream }),
    };
  });
  const resume = vi.fn();
  const keepAlive = new KeepAlivePlayer(resume);
  // Each start first stops the run before it, so the second join still leaves one element playing.
  for (let joins = 1; joins <= 2; joins += 1) {
    keepAlive.start();
    await settle();
    expect(playing()).toBe(1);
  }
  // The last check starts out at 0, so far more than five seconds have passed and the first event
  // resumes at once.
  FakeAudio.all.at(-1)?.dispatchEvent(new Event('timeupdate'));
  expect(resume).toHaveBeenCalledOnce();

  // a phone call has paused everything, this stream too
  FakeAudio.all.at(-1)?.pause();
  document.dispatchEvent(new Event('visibilitychange'));
  await settle();
  expect(playing()).toBe(1);
  // One call from timeupdate and one from the page being seen. A third would mean that the first
  // join's listener was still there.
  expect(resume).toHaveBeenCalledTimes(2);

  keepAlive.stop();
  document.dispatchEvent(new Event('visibilitychange'));
  expect(playing()).toBe(0);
  expect(resume).toHaveBeenCalledTimes(2);
});

test('goes on with sound that the system has interrupted, unless nobody wants it any more', () => {
  const resume = vi.fn(async () => undefined);
  const context = { state: 'running', resume, onstatechange: () => undefined };
  let isWanted = true;
  keepSounding(context as unknown as AudioContext, () => isWanted);
  const become = (state: string) => {
    context.state = state;
    context.onstatechange();
  };
  become('interrupted');
  expect(resume).not.toHaveBeenCalled();
  become('suspended');
  expect(resume).toHaveBeenCalledTimes(1);
  become('interrupted');
  document.dispatchEvent(new Event('visibilitychange'));
  // The state is still "interrupted" here, so this second call comes from the page being seen, not
  // from a change of state.
  expect(resume).toHaveBeenCalledTimes(2);
  // Now neither a suspended context nor a visible page may resume the sound, and the count stays
  // at 2.
  isWanted = false;
  become('suspended');
  document.dispatchEvent(new Event('visibilitychange'));
  expect(resume).toHaveBeenCalledTimes(2);
});
