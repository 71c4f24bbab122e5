// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { DoorDevices } from '../devices/DoorDevices';
import { MediaDeviceActions } from '../devices/MediaDeviceActions';
import { type PreviewOptions, PreviewStreams } from './PreviewStreams';

/**
 * Extends EventTarget because PreviewStreams listens for 'ended' on the first track of each stream
 * it keeps. Its stop() changes the state without firing that event, as a browser's track does too.
 */
class FakeTrack extends EventTarget {
  readyState = 'live';
  readonly kind: string;
  readonly deviceId: string;
  constructor(kind: string, deviceId: string) {
    super();
    this.kind = kind;
    this.deviceId = deviceId;
  }
  getSettings = () => ({ deviceId: this.deviceId });
  stop = () => {
    this.readyState = 'ended';
  };
}
/**
 * Takes a plain array of tracks, since PreviewStreams splits a joint stream with new
 * MediaStream(tracks) and gets this class there.
 */
class FakeStream {
  readonly #tracks: FakeTrack[];
  constructor(tracks: FakeTrack[]) {
    this.#tracks = tracks;
  }
  getTracks = () => this.#tracks;
  getAudioTracks = () => this.#tracks.filter(({ kind }) => kind === 'audio');
  getVideoTracks = () => this.#tracks.filter(({ kind }) => kind === 'video');
  /**
   * One live track is enough, and a stream without tracks is never active.
   */
  get active() {
    return this.#tracks.some(({ readyState }) => readyState === 'live');
  }
}

const listed = (kind: MediaDeviceKind, deviceId: string) => ({
  kind,
  deviceId,
  groupId: '',
  label: deviceId,
});
/**
 * Every request in the order it was made, such as 'audio+video' or 'audio mic-2', also those that
 * are refused or never answered.
 */
const asked: string[] = [];
/**
 * Every track made during a test, stopped ones included. A joint request adds the microphone
 * before the camera.
 */
const tracks: FakeTrack[] = [];
/** What each kind of device answers with. */
let refusals: { audio?: Error; video?: Error };
/** Holds requests back until it is called. */
let answer: (() => void) | undefined;

/**
 * Notes the request before it can wait or fail, so that the tests also count requests that bring
 * no stream.
 */
async function open(wanted: { audio?: string | undefined; video?: string | undefined }, kinds: string) {
  asked.push(kinds);
  // Any function in `answer` makes the request wait, and is replaced by the one that lets it go
  // on. A test must therefore read `answer` again after the request was made.
  if (answer) await new Promise<void>((resolve) => (answer = resolve));
  // A device passed as undefined overwrites the default in the spread, so the fallback is needed
  // once more: { audio: undefined } still gives 'mic-1'. The other kind's default drops out in the
  // filter, as 'audio mic-2' doesn't contain 'video'.
  const opened = Object.entries({ audio: 'mic-1', video: 'cam-1', ...wanted })
    .filter(([kind]) => kinds.includes(kind))
    .map(([kind, device]) => [kind, device ?? `${kind === 'audio' ? 'mic' : 'cam'}-1`] as const);
  // Throws before a track is made, so one refused kind fails the joint request as a whole and
  // leaves nothing open.
  for (const [kind] of opened) if (refusals[kind as 'audio']) throw refusals[kind as 'audio'];
  const made = opened.map(([kind, device]) => new FakeTrack(kind, device));
  tracks.push(...made);
  return new FakeStream(made) as never as MediaStream;
}
const devices = {
  getMediaPreview: (audio?: string, video?: string) => open({ audio, video }, 'audio+video'),
  getAudioPreview: (audio?: string) => open({ audio }, `audio ${audio ?? ''}`.trim()),
  getVideoPreview: (video?: string) => open({ video }, `video ${video ?? ''}`.trim()),
  // Lists cam-0 before cam-1, the camera that opens by default, so taking simply the first in the
  // list would not pass for keeping the browser's choice.
  updateDeviceList: async () =>
    dispatch({
      type: 'MEDIA_DEVICES_GOT_DEVICES',
      devices: ['mic-1', 'mic-2']
        .map((id) => listed('audioinput', id))
        .concat(['cam-0', 'cam-1'].map((id) => listed('videoinput', id))),
    }),
};

/**
 * Ends the latest show(). Tests may call it themselves; when afterEach calls it again, nothing is
 * held any more.
 */
let end = () => {};
/**
 * The options come before start(), which opens devices at once and would otherwise go by empty
 * options.
 */
function show(options: PreviewOptions = {}) {
  const streams = new PreviewStreams(devices);
  streams.setOptions(options);
  const changes = vi.fn();
  streams.on('CHANGE', changes);
  end = streams.start();
  return { streams, changes };
}
/**
 * Longer than the 50 ms that gather choices and the 200 ms that bridge a gap, together 250 ms.
 */
const settle = () => vi.advanceTimersByTimeAsync(300);
const live = () => tracks.filter(({ readyState }) => readyState === 'live').map(({ deviceId }) => deviceId);
const joinWith = (joinWithMic: boolean, joinWithCamera: boolean) =>
  MediaDeviceActions.initJoinSettings({ joinWithMic, joinWithCamera });

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('MediaStream', FakeStream);
  applyDefaultFeatureFlags();
  dispatch({ type: 'MEDIA_DEVICES_GOT_DEVICES', devices: [] });
  MediaDeviceActions.cancelSelectDevices();
  joinWith(true, true);
  // Emptied in place, because the fakes and helpers hold on to these same arrays.
  asked.length = 0;
  tracks.length = 0;
  refusals = {};
  answer = undefined;
});
// Ends the streams while the faked timers are still in place, since the debounces to cancel were
// set with them.
afterEach(() => {
  end();
  vi.useRealTimers();
});

// Noting the browser's choice changes the stores and so starts another round. That round finds the
// wanted device already in use and asks for nothing.
test('asks once for both, and keeps the camera that the browser chose', async () => {
  const { streams, changes } = show();
  await settle();
  expect(asked).toEqual(['audio+video']);
  expect(live()).toEqual(['mic-1', 'cam-1']);
  expect(streams.get()).toMatchObject({ audioInputError: null, videoInputError: null });
  // Each kind that is kept may announce itself, which makes two changes at most.
  expect(changes.mock.calls.length).toBeLessThanOrEqual(2);
  end();
  expect(live()).toEqual([]);
});

test.each([
  ['nothing when both are off', [false, false], {}, []],
  [
    'both all the same where the settings show them',
    [false, false],
    { requestAudioVideo: true },
    ['mic-1', 'cam-1'],
  ],
  ['what is on', [false, true], {}, ['cam-1']],
  ['the microphone alone', [true, true], { audioOnly: true }, ['mic-1']],
  ['the camera alone', [true, true], { videoOnly: true }, ['cam-1']],
  ['both during a call', [false, false], { inCall: true }, ['mic-1', 'cam-1']],
] as const)('opens %s', async (_case, [mic, camera], options, expected) => {
  // The choice must be in the stores before show(), whose first round reads it.
  joinWith(mic, camera);
  show(options);
  await settle();
  expect(live()).toEqual(expected);
});

test('tells the error of each device, and tries again when asked or when another one is there', async () => {
  refusals = { video: new DOMException('', 'NotAllowedError') };
  const { streams } = show();
  await settle();
  expect(streams.get()).toMatchObject({
    videoStream: null,
    videoInputError: refusals.video,
    audioInputError: null,
  });
  expect(live()).toEqual(['mic-1']);
  // Switching the microphone off starts a new round, but a failed camera counts as settled while
  // the same device is selected, so no request may be added.
  const before = asked.length;
  MediaDeviceActions.setJoinWithMic(false);
  await settle();
  expect(asked).toHaveLength(before);
  refusals = {};
  // Forgets the camera's error, which makes it missing again. The microphone is off by now, so
  // only the camera opens.
  streams.retry();
  await settle();
  expect(live()).toEqual(['cam-1']);
});

test('changes to another device, and opens none twice', async () => {
  show();
  await settle();
  // Names the device that the browser already opened, so nothing is asked. Only mic-2 leads to a
  // second request, and that for the microphone alone.
  MediaDeviceActions.setAudioInputDevice('mic-1');
  await settle();
  MediaDeviceActions.setAudioInputDevice('mic-2');
  await settle();
  expect(asked).toEqual(['audio+video', 'audio mic-2']);
  // The order is that in which the tracks were made: mic-1 has ended, cam-1 came with it, mic-2
  // came later.
  expect(live()).toEqual(['cam-1', 'mic-2']);
});

test('opens a device again that was lost', async () => {
  show();
  await settle();
  const [, camera] = tracks;
  // State and event are both set by hand: the event starts the new round, and the ended state
  // makes that round see the camera as missing.
  camera!.readyState = 'ended';
  camera!.dispatchEvent(new Event('ended'));
  await settle();
  expect(live()).toEqual(['mic-1', 'cam-1']);
});

test.each([
  ['switched off', () => MediaDeviceActions.setJoinWithCamera(false), ['mic-1']],
  ['left', () => end(), []],
])('closes what still opened when it was %s', async (_case, act, left) => {
  // A function that does nothing is enough to hold the joint request back.
  answer = () => {};
  const { streams } = show();
  await settle();
  act();
  await settle();
  // By now this is the function that releases the waiting request. Clearing `answer` first lets
  // later requests through without waiting.
  const late = answer;
  answer = undefined;
  late();
  await settle();
  // Both tracks come from the one late request. What is no longer wanted is stopped on arrival,
  // and nothing is asked for again.
  expect(tracks).toHaveLength(2);
  expect(live()).toEqual(left);
  expect(streams.get().videoStream).toBeNull();
});

describe('what is open at the door', () => {
  // Answers a function, so that the table can name the call while the test begins it only after
  // the preview has ended.
  const callWith = (audio: boolean, video: boolean) => () => DoorDevices.keep({ audio, video });

  test.each([
    ['closes when no call begins', () => {}, []],
    ['goes into the call', callWith(true, true), ['mic-1', 'cam-1']],
    ['closes where the call has no use for it', callWith(true, false), ['mic-1']],
  ])('%s', async (_case, begin, left) => {
    show({ atDoor: true });
    await settle();
    end();
    begin();
    await settle();
    expect(live()).toEqual(left);
    // a call that doesn't come about
    await vi.advanceTimersByTimeAsync(3_000);
    // Nobody took the tracks, so those left at the door must be closed by now too.
    expect(live()).toEqual([]);
  });

  test('is given to the call once, unless that wants another device or the viewer none', async () => {
    show({ atDoor: true });
    await settle();
    MediaDeviceActions.setJoinWithMic(false);
    // Follows the switch without a pause, so the 50 ms haven't passed and the microphone is still
    // open. It must be closed here instead of being left for the call.
    end();
    callWith(true, true)();
    expect(live()).toEqual(['cam-1']);
    expect(DoorDevices.take('audio', undefined)).toBeUndefined();
    // The call gets the very same track, not a new one, and a second take finds nothing.
    expect(DoorDevices.take('video', 'cam-1')).toBe(tracks[1]);
    expect(DoorDevices.take('video', 'cam-1')).toBeUndefined();
    await vi.advanceTimersByTimeAsync(3_000);
    // A track that was taken belongs to the taker and outlives the wait at the door.
    expect(live()).toEqual(['cam-1']);

    MediaDeviceActions.setJoinWithMic(true);
    show({ atDoor: true });
    await settle();
    end();
    callWith(true, true)();
    expect(DoorDevices.take('audio', 'mic-2')).toBeUndefined();
    // One camera is still held from the first take, the other waits at the door. The microphone
    // was closed because the call wanted mic-2 instead of mic-1.
    expect(live()).toEqual(['cam-1', 'cam-1']);
  });
});
