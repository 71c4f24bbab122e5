/*
 * Runs the whole media engine, imported through `@/media`, against a fake conferencing library and
 * a fake clock. Before each test the modules are loaded anew, so that nothing kept in them carries
 * over. A test calls `Video` or `VideoActions`, moves the clock with `settle`, and compares what
 * is left behind: tracks sent in a conference, devices still live, joins and leaves, dispatched
 * actions and calls to the meeting. '7' is the conference with camera and microphone, 'c7' the one
 * with the screen.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { ConferencingParticipant } from '../conferencing';
import type { MeetingSide } from '../MeetingLink';
import { FakeLibrary, FakeMediaStream, FakeMediaTrack, named } from './fakeLibrary';

let library: FakeLibrary;
let media: typeof import('@/media');
/** The types of all actions, and the answers of the meeting. */
let actions: string[];
/**
 * The answer to `isCurrentMuted`, read at each call, so a test can change it in the middle.
 */
let isMuted: boolean;
/**
 * What the engine called on the meeting, in order: names of actions, or a phrase such as 'join
 * with audio, muted'.
 */
const said: string[] = [];

const config = { bosh: '/signalling', mediaToken: 'token' };
const options = { connectAudio: true, autoStartMic: true, autoStartCamera: true };
/**
 * Moves the fake clock and lets promises go on in between. With 0 it runs what is already due.
 */
const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

/** Each test has an engine of its own: it lives as long as its page. */
beforeEach(async () => {
  // What isn't listed, such as `performance`, goes on in real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  // The modules are imported dynamically after this line. A static import of `@/media` would keep
  // one engine for the whole run.
  vi.resetModules();
  library = new FakeLibrary();
  vi.stubGlobal('ConferencingLibrary', library.asLibrary());
  vi.stubGlobal('MediaStream', FakeMediaStream);
  vi.stubGlobal('addEventListener', () => undefined);
  vi.stubGlobal('removeEventListener', () => undefined);
  // The fake library's module is imported once at the top, so its list of tracks outlives a test
  // and is emptied by hand.
  FakeMediaTrack.all.length = 0;
  vi.spyOn(console, 'info').mockImplementation(() => undefined);
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);

  // Imported after the reset, to get the same instance of the flags that the engine will see.
  const { applyDefaultFeatureFlags } = await import('@/core/features');
  applyDefaultFeatureFlags();
  media = await import('@/media');
  const { Dispatcher } = await import('@/core/dispatcher');
  actions = [];
  Dispatcher.register(({ type }) => void actions.push(type));
  isMuted = false;
  said.length = 0;
  const note = (name: string) => () => void said.push(name);
  media.Meeting.connect({
    conference: {
      on: () => undefined,
      off: () => undefined,
      isLoaded: () => true,
      getParticipantId: () => 7,
      getUseOrviknet: () => undefined,
      isModerator: () => false,
      isMuted: () => false,
      isSoftMuted: () => false,
      canUnmute: () => true,
      shouldJoinMuted: () => false,
      getBridgeNumber: () => undefined,
    },
    participants: { get: () => ({}), isCurrentOnCall: () => true, isCurrentMuted: () => isMuted },
    actions: new Proxy({} as MeetingSide['actions'], {
      // Answers whatever action the engine calls by noting its name. The delay of 100 is why tests
      // settle for 150 after `init` to be past it, and for 50 to be still within it.
      get: (_, name: string) => {
        if (name === 'fetchConnectVideoDelay') return async () => 100;
        if (name !== 'joinConference') return note(name);
        return (audio: boolean, muted: boolean) =>
          note(`join ${audio ? 'with' : 'without'} audio${muted ? ', muted' : ''}`)();
      },
    }),
  });
  media.Video.setRoom('room');
}, 30_000);
// `stop` is awaited after the clock has moved: what it waits for may hang on faked timers, and
// awaiting it first could block for good.
afterEach(async () => {
  const stopped = media.Video.stop();
  await settle(10_000);
  await stopped;
  vi.useRealTimers();
});

/**
 * The clock moves before `joined` is awaited, because `init` waits on faked time.
 */
async function join(more = {}): Promise<void> {
  const joined = media.Video.init(config, null, { ...options, ...more });
  await settle(150);
  await joined;
}

// Two calls of `init` in a row must give one join. The tracks are sorted because the order in
// which they go out doesn't matter.
test('joins with camera and microphone, once, and leaves nothing on', async () => {
  void media.Video.init(config, null, options);
  void media.Video.init(config, null, options);
  await settle(150);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
  expect(library.events).toEqual(['joined 7']);
  await media.Video.stop();
  expect(library.events).toEqual(['joined 7', 'left 7']);
  expect(library.live).toEqual([]);
  await expect(media.Video.startMedia(true, false)).rejects.toThrow('Video is shutting down.');
});

// The prepared connection exists, yet no action has told of it. Joining keeps the count at 1 and
// announces that same connection.
test('goes on with the connection that was made while the viewer still chose', async () => {
  media.Video.prepare(config);
  await settle(150);
  expect([library.connections.length, actions]).toEqual([1, []]);
  await join();
  expect([library.connections.length, library.events]).toEqual([1, ['joined 7']]);
  expect(actions).toContain('VIDEO_CONNECTION_ESTABLISHED');
});

// `holdDevices` keeps requests for devices waiting until `open` is called, here after `stop` has
// begun. Whatever opens then must be closed again, and no 'joined 7' may appear.
test('closes devices that open after the viewer has left', async () => {
  library.holdDevices();
  void media.Video.init(config, null, options);
  await settle(150);
  const stopped = media.Video.stop();
  library.open?.();
  await settle();
  await stopped;
  expect([library.live, library.events]).toEqual([[], ['left 7']]);
});

test('comes in without audio when that was called off while the microphone opened', async () => {
  library.holdDevices();
  const joined = media.Video.init(config, null, options);
  await settle(150);
  // Calling off the audio must spare the camera, which is waiting in the same moment.
  media.PhoneActions.phoneCallCancelled();
  library.open?.();
  await settle(150);
  await joined;
  expect([library.sent('7'), library.live, media.Phone.isOnCall()]).toEqual([['camera'], ['camera'], false]);
  // With `open` cleared, further requests aren't held back, so the next start can be awaited
  // directly.
  library.open = undefined;
  await media.VideoActions.startAudio();
  expect([library.live, media.Phone.isOnCall()]).toEqual([['camera', 'microphone'], true]);
});

// After 50 ms the engine is still within its delay of 100. Another second shows that the
// connection isn't merely late.
test('connects no more when the viewer leaves in the meantime', async () => {
  void media.Video.init(config, null, options);
  await settle(50);
  await media.Video.stop();
  await settle(1_000);
  expect([library.connections, library.live]).toEqual([[], []]);
});

test('keeps a camera off that was switched off while it opened', async () => {
  await join({ autoStartCamera: false });
  library.holdDevices();
  const started = media.VideoActions.startCamera();
  await settle();
  // Awaited before the device opens: switching off must not wait for the camera that it calls off.
  await media.VideoActions.stopCamera();
  library.open?.();
  await started;
  expect([library.sent('7'), library.live]).toEqual([['microphone'], ['microphone']]);
  library.open = undefined;
  await media.VideoActions.startCamera();
  expect(library.live).toEqual(['microphone', 'camera']);
});

// Unlike a camera, a microphone that was switched off while opening is kept and sent muted. Both
// calls answer true, and two requests to mute leave one muted track.
test('mutes a microphone that was muted while it opened', async () => {
  await join({ connectAudio: false, autoStartCamera: false });
  library.holdDevices();
  const started = media.VideoActions.startAudio();
  await settle();
  const stopped = media.VideoActions.stopAudio();
  void media.Video.stopMicrophone();
  library.open?.();
  expect([await started, await stopped]).toEqual([true, true]);
  expect(library.sent('7')).toEqual(['microphone muted']);
});

/** A step that takes until it is told to go on. */
function hold(): { over: Promise<void>; goOn: () => void; fail: () => void } {
  let goOn = (): void => undefined;
  let fail = (): void => undefined;
  const over = new Promise<void>((resolve, reject) => {
    goOn = resolve;
    fail = () => reject(new Error('It failed.'));
  });
  return { over, goOn, fail };
}

/** A camera with a squarish picture is asked for a wide one first, which takes it a while. */
function widenSlowly(): () => void {
  const { createLocalTracks } = library;
  const { over, goOn } = hold();
  // Wraps the fake's own method: each track reports 640 by 480, a ratio of 4:3, and its
  // `applyConstraints` doesn't finish before the returned function is called. The start of a
  // device is thus caught after opening and before sending.
  library.createLocalTracks = async (wanted) => {
    const tracks = await createLocalTracks(wanted);
    for (const { mediaTrack } of tracks)
      Object.assign(mediaTrack, {
        getSettings: () => ({ width: 640, height: 480 }),
        applyConstraints: () => over,
      });
    return tracks;
  };
  return goOn;
}

test.each([
  ['camera', () => media.VideoActions.startCamera(), () => media.VideoActions.stopCamera()],
  ['microphone', () => media.VideoActions.startAudio(), () => media.Video.stopMicrophone()],
])('sends nothing of a %s that was switched off when it was nearly ready', async (_, start, stop) => {
  await join({ connectAudio: false, autoStartCamera: false });
  const widened = widenSlowly();
  const started = start();
  await settle(10);
  const stopped = stop();
  widened();
  await Promise.all([started, stopped, settle(10)]);
  // A muted microphone may be sent, so muted tracks are left out of the comparison; nothing else
  // may have gone out.
  expect(library.sent('7').filter((track) => !track.endsWith('muted'))).toEqual([]);
  expect(library.live).not.toContain('camera');
});

test('mutes a microphone that was muted while its track went in', async () => {
  await join({ connectAudio: false, autoStartCamera: false });
  const { over, goOn } = hold();
  // While this promise is open, a track is on its way into the conference but not yet in. The mute
  // falls into that gap.
  library.replacing = over;
  const started = media.Video.startMedia(false, true);
  await settle(10);
  void media.Video.stopMicrophone();
  goOn();
  await started;
  expect(library.sent('7')).toEqual(['microphone muted']);
});

// The clock passes 300 ms so that the change of device has begun and waits at `replacing`. When it
// goes on, the new camera must neither be sent nor stay live.
test('doesn’t switch a camera on again that was switched off while it changed', async () => {
  await join();
  const { over, goOn } = hold();
  library.replacing = over;
  media.Video.updateDevice(true);
  await settle(300);
  const stopped = media.Video.stopCamera();
  goOn();
  await Promise.all([stopped, settle(300)]);
  expect([library.sent('7'), library.live]).toEqual([['microphone'], ['microphone']]);
});

test('opens the microphone for somebody who has just been allowed to speak', async () => {
  await join({ connectAudio: false, autoStartCamera: false });
  // The meeting still answers that the viewer is muted, yet asking for audio must open a
  // microphone that isn't muted.
  isMuted = true;
  expect(await media.VideoActions.startAudio()).toBe(true);
  expect(library.sent('7')).toEqual(['microphone']);
});

test('tells the service at once who comes in, and then how the microphone is by then', async () => {
  const joins = () => said.filter((word) => word.startsWith('join'));
  await join();
  expect(joins()).toEqual(['join with audio']);
  await settle(500);
  await media.Video.stop();
  said.length = 0;
  await join({ connectAudio: false, autoStartCamera: false });
  // Neither this muted start nor the unmuting tells the service at once. After 500 ms one message
  // gives the state by then, 'join with audio', and the muted step in between leaves none.
  await media.VideoActions.startAudio({ muted: true });
  await media.VideoActions.startAudio();
  expect(joins()).toEqual(['join without audio, muted']);
  await settle(500);
  expect(joins()).toEqual(['join without audio, muted', 'join with audio']);
});

test('lets whoever has no microphone hear the others when they ask for the sound later', async () => {
  await join({ connectAudio: false, autoStartCamera: false });
  await settle(500);
  // Makes opening a microphone fail. `startAudio` then answers false and leaves the viewer out of
  // the call, until `hearOthers` brings them in as a muted listener.
  library.broken.add('audio');
  expect(await media.VideoActions.startAudio({ muted: true })).toBe(false);
  expect([media.VideoStore.isAudioReady(), media.Phone.isOnCall()]).toEqual([false, false]);
  media.VideoActions.hearOthers();
  expect([media.VideoStore.isAudioReady(), media.Phone.isOnCall()]).toEqual([true, true]);
  expect(said.at(-1)).toBe('join with audio, muted');
});

// Three starts overlap, and one camera track in total may have been made.
test('starts the latest of several cameras that were asked for in a row', async () => {
  await join({ autoStartCamera: false });
  const { startCamera } = media.VideoActions;
  await Promise.all([startCamera(), startCamera(), startCamera()]);
  expect(FakeMediaTrack.all.filter(({ label }) => label === 'camera')).toHaveLength(1);
});

test('leaves no last picture standing of the only camera of several that was unplugged', async () => {
  await join();
  const camera = [...library.conferences.at(-1)!.tracks].find(({ label }) => label === 'camera')!;
  // Plays the unplugging: the media track ends, and then the library's track reports it. After 600
  // ms the dead camera must be gone from the conference.
  Object.assign(camera.mediaTrack, { multiCamera: true }).stop();
  camera.emit('track.localTrackStopped');
  await settle(600);
  expect(library.sent('7')).toEqual(['microphone']);
});

test('takes a background that loads for no question of the browser', async () => {
  const { BackgroundEffects } = await import('../effects');
  // This effect doesn't finish loading, so the action below can't have waited for it: it tells
  // that the devices were opened.
  vi.spyOn(BackgroundEffects, 'create').mockReturnValue(new Promise(() => undefined));
  media.VideoActions.setVBSettings(true, '/beach.jpg');
  void join({ connectAudio: false, autoStartMic: false });
  await settle(500);
  expect(actions).toContain('WEBRTC_USER_MEDIA_REQUEST_DONE');
});

// Three stages in one test: a camera that can't be read, a background that can't be loaded, and a
// background that works. The microphone must go out in each of them.
test('sends the microphone when the camera or its background fails', async () => {
  library.broken.add('video');
  await join();
  expect(library.sent('7')).toEqual(['microphone']);
  expect(actions).toContain('VIDEO_WEBRTC_CAMERA_NOT_READABLE');
  await media.Video.stop();

  library.broken.clear();
  const { BackgroundEffects } = await import('../effects');
  const create = vi
    .spyOn(BackgroundEffects, 'create')
    .mockRejectedValue(new Error('The model did not load.'));
  media.VideoActions.setVBSettings(true, '/beach.jpg');
  actions.length = 0;
  await join();
  await settle(500);
  // nobody sees the room that the viewer hides
  expect([library.sent('7'), library.live]).toEqual([['microphone'], ['microphone']]);
  expect(actions).toContain('WEBRTC_USER_MEDIA_REQUEST_DONE');

  const effect = {
    isEnabled: () => true,
    isRunning: () => true,
    setBackgroundImage: vi.fn(async () => true),
    // Another picture is chosen while the effect loads. The expectation below shows that both are
    // set in order, so the later choice is the one that stays.
    init: async () => media.VideoActions.setVBSettings(true, '/forest.jpg'),
    startEffect: (stream: MediaStream) => stream,
    stopEffect: () => undefined,
    onFailed: undefined,
  };
  create.mockResolvedValue(effect);
  await media.Video.startMedia(true, false);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
  // chosen while the one before was still loading
  expect(effect.setBackgroundImage.mock.calls).toEqual([['/beach.jpg'], ['/forest.jpg']]);
  media.VideoActions.setVBSettings(false);
});

// The rows name what ends the loading, and what is sent and live afterwards. Until then the camera
// is live but not sent.
test.each<[string, (load: ReturnType<typeof hold>) => unknown, string[]]>([
  ['it comes', ({ goOn }) => goOn(), ['camera', 'microphone']],
  ['it is taken back', () => media.VideoActions.setVBSettings(false), ['camera', 'microphone']],
  ['it fails', ({ fail }) => fail(), ['microphone']],
  ['the camera is switched off', () => media.VideoActions.stopCamera(), ['microphone']],
])('shows nobody the room while the background that was chosen loads: %s', async (_, end, sent) => {
  await join();
  // what the call's container does when the screens ask for it
  media.MediaStreamStore.listen('DISABLE_CAMERA', () => void media.VideoActions.stopCamera());
  const load = hold();
  const { BackgroundEffects } = await import('../effects');
  vi.spyOn(BackgroundEffects, 'create').mockResolvedValue({
    isEnabled: () => true,
    isRunning: () => true,
    setBackgroundImage: async () => true,
    init: () => load.over,
    startEffect: (stream: MediaStream) => stream,
    stopEffect: () => undefined,
    onFailed: undefined,
  });
  media.VideoActions.setVBSettings(true);
  // Registered before the first expectation, so that the setting is taken back even when one
  // fails.
  onTestFinished(() => media.VideoActions.setVBSettings(false));
  const laid = media.VideoActions.toggleBackgroundEffect(true);
  await settle();
  expect([library.sent('7'), library.live.sort()]).toEqual([['microphone'], ['camera', 'microphone']]);
  await end(load);
  await settle();
  expect([library.sent('7').sort(), library.live.sort()]).toEqual([sent, sent]);
  // The effect finishes late in the rows that gave it up, and that must not change what is sent.
  // Where it has already loaded or failed, this does nothing.
  load.goOn();
  await laid;
  expect(library.sent('7').sort()).toEqual(sent);
});

// An entry in `connectFailures` makes one attempt to connect fail. After 5 s the call is therefore
// still broken, and the camera is switched off in that gap; the later attempt must restore the
// microphone and the screen without it.
test('brings back what was sent, but for what was switched off meanwhile', async () => {
  await join();
  await media.Video.startScreenSharing();
  expect(library.sent('c7')).toEqual(['screen']);
  library.connectFailures.push('connection.otherError');
  const restarted = media.Video.restart();
  await settle(5_000);
  await media.Video.stopCamera();
  await settle(6_000);
  await restarted;
  expect([library.sent('7'), library.sent('c7')]).toEqual([['microphone'], ['screen']]);
  expect(library.live.sort()).toEqual(['microphone', 'screen']);
});

test.each([
  [['8'], ['screen']],
  // somebody has gone on with the slides
  [['8', 'c8'], []],
])(
  'with %o there, a screen that was shared before the call broke comes back as %o',
  async (others, shared) => {
    await join();
    await media.Video.startScreenSharing();
    // Who is in the conference when the viewer returns. 'c8' is the screen of participant 8, and
    // while it is there our own screen stays away, without being reported as failed.
    library.others = others;
    library.events.length = 0;
    const restarted = media.Video.restart();
    await settle(10_000);
    await restarted;
    expect(library.sent('c7')).toEqual(shared);
    expect(library.events.filter((event) => event.includes('says'))).toHaveLength(shared.length);
    expect(media.MediaStreamStore.isScreenSharing()).toBe(shared.length > 0);
    expect(library.live.sort()).toEqual(['camera', 'microphone', ...shared]);
    expect(actions).not.toContain('SCREEN_SHARING_FAILED');
  },
);

test('doesn’t bring a film back that ended with the connection', async () => {
  await join();
  // A picture with `sourceMedia` goes out over 'c7' as a screen does, but the restart must not
  // bring it back.
  const picture = Object.assign(new FakeMediaTrack('video', 'film'), { sourceMedia: {} });
  await media.Video.startScreenSharing(new FakeMediaStream([picture]) as unknown as MediaStream);
  expect(library.sent('c7')).toEqual(['film']);
  const restarted = media.Video.restart();
  await settle(10_000);
  await restarted;
  expect([library.sent('c7'), library.live.sort()]).toEqual([[], ['camera', 'microphone']]);
});

test('goes on while the service is away, and comes back as it was', async () => {
  await join();
  await media.Video.stopMicrophone();
  const conference = library.conferences.at(-1)!;
  // Two minutes without signalling, and even an explicit restart, must leave the conference alone:
  // 'joined 7' stays the sole event.
  conference.connectionState = 'signalling lost';
  conference.emit('conference.connectionInterrupted');
  await settle(120_000);
  await media.Video.restart();
  expect([library.events, library.sent('7').sort()]).toEqual([['joined 7'], ['camera', 'microphone muted']]);
  // the service has forgotten this call, as after its own restart
  conference.connectionState = 'closed';
  // Now the connection itself fails, so the engine leaves and joins again. The microphone that was
  // muted before comes back muted.
  library.connections.at(-1)!.emit('connection.failed', named('connection.droppedError'));
  await settle(10_000);
  expect(library.events).toEqual(['joined 7', 'left 7', 'joined 7']);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone muted']);
});

// Three cases with a hidden page follow: the call restarts meanwhile, the paused camera track
// can't be woken, and the camera is switched off for good.
test('shows the viewer again when the call broke while the page was hidden', async () => {
  await join();
  await media.Video.pauseCamera();
  const restarted = media.Video.restart();
  await settle(5_000);
  const resumed = media.Video.resumeCamera();
  await settle(5_000);
  await Promise.all([restarted, resumed]);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);

  await media.Video.pauseCamera();
  const taken = [...library.conferences.at(-1)!.tracks].find(({ label }) => label === 'camera')!;
  // The old track refuses to go on, so the viewer is visible again only if the engine puts in
  // another one.
  taken.unmute = async () => {
    throw new Error('The effect needs a new track.');
  };
  await media.Video.resumeCamera();
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);

  await media.Video.pauseCamera();
  // Switching off outweighs the pause: `resumeCamera` must not open what the viewer has closed
  // meanwhile.
  await media.Video.stopCamera();
  await media.Video.resumeCamera();
  expect(library.sent('7')).toEqual(['microphone']);
});

// The rows hide the page at a moment when no camera is sent yet: while the device opens, and
// between two attempts to reconnect.
test.each<[string, () => Promise<unknown>]>([
  [
    'the camera opens',
    async () => {
      library.holdDevices();
      const joined = media.Video.init(config, null, options);
      await settle(150);
      await media.Video.pauseCamera();
      library.open?.();
      library.open = undefined;
      await joined;
    },
  ],
  [
    'the call is put together anew',
    async () => {
      await join();
      library.connectFailures.push('connection.otherError');
      const restarted = media.Video.restart();
      await settle(6_000);
      await media.Video.pauseCamera();
      await Promise.all([restarted, settle(10_000)]);
    },
  ],
])('shows nobody whose page is hidden while %s, until it is back', async (_, hide) => {
  await hide();
  expect(library.sent('7')).not.toContain('camera');
  await media.Video.resumeCamera();
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
});

// `isCameraWanted` follows the wish and not the device: it is true while nothing is live yet and
// between two attempts to connect, and false while the page is hidden.
test('knows whose camera is on also while it opens, and when the call breaks or ends with it', async () => {
  const isOn = () => media.MediaStreamStore.isCameraWanted();
  library.holdDevices();
  const joined = media.Video.init(config, null, options);
  await settle(150);
  expect([library.live, isOn()]).toEqual([[], true]);
  library.open?.();
  library.open = undefined;
  await joined;
  library.connectFailures.push('connection.otherError');
  const restarted = media.Video.restart();
  await settle(6_000);
  expect([library.live, isOn()]).toEqual([[], true]);
  await Promise.all([restarted, settle(10_000)]);
  await media.Video.pauseCamera();
  expect(isOn()).toBe(false);
  await media.Video.resumeCamera();
  expect(isOn()).toBe(true);
  await media.Video.stop();
  // The wish outlasts the call, but the restart below must not open a camera because of it.
  expect([library.live, isOn()]).toEqual([[], true]);
  // nobody has asked for the camera of a call that is over
  await Promise.all([media.Video.restart(), settle(10_000)]);
  expect(library.live).toEqual([]);
  await media.Video.stop();

  library.broken.add('video');
  await join();
  // A camera that failed to open doesn't count as wanted; a later start that works sets it again.
  expect(isOn()).toBe(false);
  library.broken.clear();
  await media.VideoActions.startCamera();
  expect(isOn()).toBe(true);
  await media.VideoActions.stopCamera();
  await media.Video.stop();
  expect(isOn()).toBe(false);
});

/**
 * Moves the clock along with the restart, which waits on faked timers and might not end by itself.
 */
const restart = async () => void (await Promise.all([media.Video.restart(), settle(10_000)]));

test.each<[string, () => Promise<unknown>]>([
  [
    'switched it off while it went in',
    async () => {
      let put = () => {};
      // Holds the track back on its way into the conference, so that `stopCamera` comes before it
      // is in.
      library.replacing = new Promise((resolve) => (put = resolve));
      const started = media.VideoActions.startCamera();
      await settle();
      const stopped = media.VideoActions.stopCamera();
      put();
      await Promise.all([started, stopped]);
    },
  ],
  [
    'switched it on in vain while the call was put together anew',
    async () => {
      library.connectFailures.push('connection.otherError');
      const restarted = media.Video.restart();
      await settle();
      // There is no conference to send to at this point, and the attempt must not be made up for
      // once the call is back.
      await media.VideoActions.startCamera();
      await Promise.all([restarted, settle(10_000)]);
    },
  ],
  [
    'had it on in a call that ended, and came back without it',
    async () => {
      await media.VideoActions.startCamera();
      await media.Video.stop();
      await restart();
    },
  ],
  [
    'had it on in a call that ended while the page was hidden',
    async () => {
      await media.VideoActions.startCamera();
      await media.Video.pauseCamera();
      await media.Video.stop();
      await join({ autoStartCamera: false });
      // The camera of the call before was paused too. Hiding and showing the page in a new call
      // without a camera must not revive it.
      await media.Video.pauseCamera();
      await media.Video.resumeCamera();
    },
  ],
])('opens no camera by itself for somebody who %s', async (_, act) => {
  await join({ autoStartCamera: false });
  await settle(10_000);
  await act();
  expect([library.live.includes('camera'), media.MediaStreamStore.isCameraWanted()]).toEqual([false, false]);
  // A wish that was wrongly kept might not show in the first check, but would open the camera in
  // this further restart.
  await restart();
  expect(library.live).not.toContain('camera');
});

// The microphone ends, and its replacement is held while the call restarts. It must go out
// unmuted, and the meeting must not be told 'mute' for a loss that the viewer didn't choose.
test('lets a viewer be heard again whose microphone ended while the call was put together anew', async () => {
  await join();
  library.holdDevices();
  const microphone = [...library.conferences.at(-1)!.tracks].find(({ label }) => label === 'microphone')!;
  microphone.mediaTrack.stop();
  microphone.emit('track.localTrackStopped');
  await settle(600);
  const restarted = media.Video.restart();
  await settle(6_000);
  library.open?.();
  library.open = undefined;
  await Promise.all([restarted, settle(10_000)]);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
  expect(said).not.toContain('mute');
});

test('brings back a camera that opened while the call was broken', async () => {
  await join({ autoStartCamera: false });
  // The camera is asked for before the call breaks and opens after 6 s, between the failed attempt
  // and the next one. The next must then take it along.
  library.holdDevices();
  void media.VideoActions.startCamera();
  library.connectFailures.push('connection.otherError');
  const restarted = media.Video.restart();
  await settle(6_000);
  library.open?.();
  library.open = undefined;
  await Promise.all([restarted, settle(10_000)]);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
});

test('comes in as the viewer wanted when the first attempt failed', async () => {
  // One entry lets one join fail. The engine has to try again by itself, with the same wishes for
  // camera and microphone.
  library.joinFailures.push('conference.iceFailed');
  await join();
  await settle(10_000);
  expect(library.events.slice(-1)).toEqual(['joined 7']);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
});

test('comes in once when the viewer tries again before the next attempt', async () => {
  await settle(10_000);
  library.connectFailures.push('connection.otherError');
  const joined = media.Video.init(config, null, options);
  await settle(2_000);
  // The viewer's restart comes 2 s in, while `init` is still waiting for its next attempt. Both
  // must end in one join, even 20 s later.
  await Promise.all([media.Video.restart(), joined, settle(20_000)]);
  expect(library.events).toEqual(['joined 7']);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
});

test('restarts again, after a pause, when the restart itself failed', async () => {
  await join();
  await settle(10_000);
  library.events.length = 0;
  library.joinFailures.push('conference.iceFailed');
  const restarted = media.Video.restart();
  await settle(1_000);
  // The old conference is left, the new one fails and is left as well. No further join has
  // followed after 1 s, which shows the pause.
  expect(library.events).toEqual(['left 7', 'failed 7', 'left 7']);
  await settle(5_000);
  await restarted;
  expect(library.events.slice(3)).toEqual(['joined 7']);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
});

test('comes back as before when the viewer tries again after all attempts to restart have failed', async () => {
  const joined = media.Video.init(config, { Total: 2 }, options);
  await settle(150);
  await joined;
  await media.Video.startScreenSharing();
  // Two failures use up the attempts that `Total: 2` allows, and everything is closed. What the
  // viewer had on must still be known for the restart that they ask for.
  library.connectFailures.push('connection.otherError', 'connection.otherError');
  const failed = media.Video.restart();
  await settle(20_000);
  await failed;
  expect([library.live, media.MediaStreamStore.isScreenSharing()]).toEqual([[], false]);
  const restarted = media.Video.restart();
  await settle(10_000);
  await restarted;
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
});

test('tries at once when the viewer asks for it between two attempts', async () => {
  await join();
  library.connectFailures.push('connection.otherError');
  const restarted = media.Video.restart();
  await settle(6_000);
  // Nothing is sent after 6 s, as the next attempt is still waiting. The viewer's request cuts
  // that wait short: 100 ms later both tracks are out.
  expect(library.sent('7')).toEqual([]);
  void media.Video.restart();
  await settle(100);
  expect(library.sent('7').sort()).toEqual(['camera', 'microphone']);
  await restarted;
});

test('counts requests to restart as one until the call is back', async () => {
  await join();
  // Two requests at the same moment give one leave and one new join.
  await Promise.all([media.Video.restart(), media.Video.restart(), settle(20_000)]);
  expect(library.events).toEqual(['joined 7', 'left 7', 'joined 7']);
});

test('brings a call back that was ended in the middle of a restart', async () => {
  await join();
  const broken = media.Video.restart();
  await settle(1_000);
  void media.Video.stop();
  // Asked for after `stop` and while the first restart is unfinished: the latest wish counts, so
  // the last event must be a join.
  const back = media.Video.restart();
  await settle(20_000);
  await Promise.all([broken, back]);
  expect(library.events.at(-1)).toBe('joined 7');
});

test('ends the capture and tells the viewer when a screen can’t be sent', async () => {
  await join();
  // Queued after joining, so it hits the connection that the screen needs for itself. The call
  // must go on, with the captured screen closed and the failure told.
  library.connectFailures.push('connection.otherError');
  await media.VideoActions.startScreenSharing();
  expect(library.live.sort()).toEqual(['camera', 'microphone']);
  expect(actions).toContain('SCREEN_SHARING_FAILED');
  await media.VideoActions.startScreenSharing();
  expect(library.sent('c7')).toEqual(['screen']);
  await media.Video.stop();
  expect(actions.at(-1)).toBe('SCREEN_SHARING_STOPPED');
});

test('shows nobody as encrypted, or with several cameras, who comes back without', async () => {
  await join();
  const told: unknown[] = [];
  const { Dispatcher } = await import('@/core/dispatcher');
  const kinds = ['PARTICIPANT_E2EE_SUPPORTED', 'PARTICIPANT_E2EE_ENABLED', 'RECEIVE_MULTI_CAMERA'];
  Dispatcher.register((action) => kinds.includes(action.type) && told.push(action));
  // What the meeting remembers from the earlier stay. The participant below has no properties at
  // all, so each of the three must be taken back with false.
  const before = { e2ee_supported: true, e2ee_enabled: true, multiCamera: true };
  vi.spyOn(media.Meeting.participants, 'get').mockReturnValue(before);
  const conference = library.conferences.at(-1)!;
  const ben = { displayName: '8', getProperty: () => undefined } as unknown as ConferencingParticipant;
  // The id is found through the conference by endpoint: 'ben' leads to this participant, whose
  // display name gives the '8' expected below.
  conference.getParticipant = () => ben as never;
  conference.emit('conference.userJoined', 'ben', ben);
  expect(told).toEqual([
    expect.objectContaining({ participantId: '8', supported: false }),
    expect.objectContaining({ participantId: '8', enabled: false }),
    expect.objectContaining({ participantId: '8', isMultiCamera: false }),
  ]);
});

// The choice of a screen is still open when sharing is called off. What is picked afterwards is
// closed and not sent, and that doesn't count as a failure.
test('doesn’t share a screen that was picked after all was called off', async () => {
  await join();
  library.holdDevices();
  const shared = media.VideoActions.startScreenSharing();
  await settle();
  await media.VideoActions.stopScreenSharing();
  library.open?.();
  await shared;
  expect([library.sent('c7'), library.live.sort()]).toEqual([[], ['camera', 'microphone']]);
  expect(actions).not.toContain('SCREEN_SHARING_FAILED');
});

test('says what is wrong when the media can’t be reached', async () => {
  // Without an address for the signalling the engine doesn't try to connect, but reports the
  // configuration at once.
  await media.Video.init({}, null, options);
  expect([actions, said]).toEqual([['VIDEO_RECEIVE_CONFIG_ERROR'], ['videoNotWorking']]);
  await media.Video.stop();
  said.length = 0;
  library.connectFailures.push('connection.otherError', 'connection.otherError');
  const joined = media.Video.init(config, null, options);
  await settle(6_000);
  await joined;
  // The two connections belong to the two failed attempts, since the first `init` made none. After
  // the last one the meeting hears 'videoNotWorking'.
  expect([library.connections.length, said.at(-1)]).toEqual([2, 'videoNotWorking']);
});
