import 'fake-indexeddb/auto';
import { get, set } from 'idb-keyval';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ActionDispatcher, dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { AudioInputs } from './AudioInputStore';
import { AudioOutputStore } from './AudioOutputStore';
import { chooseCameraHeight } from './cameraHeight';
import { getJoinDefaults } from './getJoinDefaults';
import { MediaDeviceAccess } from './MediaDevices';
import { fitRect } from './pictures';
import { classifyUserMediaError } from './userMediaErrors';
import { VideoInputs } from './VideoInputStore';

/**
 * Each id gets a group of its own, "b" being in "group b", which lets tests see whether a group
 * comes from the list or from storage.
 */
const device = (kind: MediaDeviceKind, deviceId: string, label = deviceId) => ({
  kind,
  deviceId,
  groupId: `group ${deviceId}`,
  label,
});
const camera = (id: string, label = id) => device('videoinput', id, label);
/**
 * Has no more than the label and settings; a store that reads anything else from a track would
 * find it undefined.
 */
const track = (settings: object, label = '') =>
  ({ label, getSettings: () => settings }) as unknown as MediaStreamTrack;

let dispatcher: ActionDispatcher;
/**
 * Replaces the whole list: a device left out counts as plugged out.
 */
const list = (...devices: ReturnType<typeof device>[]) =>
  dispatcher.dispatch({ type: 'MEDIA_DEVICES_GOT_DEVICES', devices });

beforeEach(() => {
  dispatcher = new ActionDispatcher();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  applyDefaultFeatureFlags();
});
// Otherwise the query string mocked in the join test would stay mocked for the tests after it.
afterEach(() => vi.restoreAllMocks());

test('tells devices apart by name', () => {
  const cameras = new VideoInputs(dispatcher);
  const labels = () => cameras.getAll().map(({ label }) => label);
  // The microphone in between isn't counted: the second camera becomes #2, not #3.
  list(camera('a', ''), device('audioinput', 'm'), camera('b', ''));
  expect(labels()).toEqual(['Camera #1', 'Camera #2']);
  list(camera('a', 'USB Camera'), camera('b', 'USB Camera'));
  expect(labels()).toEqual(['USB Camera [1]', 'USB Camera [2]']);
});

test('uses what was saved, what was chosen, or what there is', async () => {
  // Stored before the store is built, as its constructor starts the reading. The group differs
  // from the listed one on purpose.
  await set('videoinput', { deviceId: 'b', groupId: 'of last time', label: 'b', value: 'b' });
  const cameras = new VideoInputs(dispatcher);
  await vi.waitFor(() => expect(cameras.getSavedDevice()).toBeDefined());
  const switches = vi.fn();
  cameras.on('SAVE_MEDIA_DEVICES', switches);
  list(camera('a'), camera('b'), camera('c'));
  // The saved camera is found by its id although its group has changed, and the group now comes
  // from the list.
  expect([cameras.getSelectedDeviceId(), cameras.getPreferredDevice()?.groupId]).toEqual(['b', 'group b']);

  // Stands for the call having opened camera b.
  cameras.syncActiveDevice(track({ deviceId: 'b', groupId: 'group b' }));
  expect(cameras.usingPreferredDevice()).toBe(true);
  dispatcher.dispatch({ type: 'SET_VIDEO_INPUT_DEVICE', deviceId: 'c' });
  expect(cameras.getSelectedDeviceId()).toBe('c');
  dispatcher.dispatch({ type: 'CANCEL_SELECT_MEDIA_DEVICES' });
  expect(cameras.getSelectedDeviceId()).toBe('b');
  dispatcher.dispatch({ type: 'SET_VIDEO_INPUT_DEVICE', deviceId: 'c' });
  dispatcher.dispatch({ type: 'SAVE_MEDIA_DEVICES' });
  // One report, from the save: neither the first list, nor choosing, nor cancelling caused any.
  // The call's track is still b while c is preferred, hence false.
  expect([switches.mock.calls.length, cameras.usingPreferredDevice()]).toEqual([1, false]);
  expect(await get('videoinput')).toMatchObject({ deviceId: 'c' });

  // plugged out: the call goes over to another one
  list(camera('a'));
  // The second report comes from the list itself, without a save.
  expect([switches.mock.calls.length, cameras.getSelectedDeviceId()]).toEqual([2, 'a']);
  // other settings are saved meanwhile, and then it is plugged in again
  dispatcher.dispatch({ type: 'SAVE_MEDIA_DEVICES', emitUpdate: true });
  list(camera('a'), camera('c'));
  // Saving while c was away must not have put a in its place, neither in the state nor in the
  // database.
  expect(cameras.getSelectedDeviceId()).toBe('c');
  expect(await get('videoinput')).toMatchObject({ deviceId: 'c' });
});

test('changes the speaker as often as somebody chooses another one, and leaves it to the system until then', () => {
  const speakers = ['a', 'b'].map((id) => device('audiooutput', id));
  // `AudioOutputStore` is a ready-made instance on the shared dispatcher, so the test's own one
  // wouldn't reach it.
  dispatch({ type: 'MEDIA_DEVICES_GOT_DEVICES', devices: speakers });
  const used = (deviceId?: string) => {
    if (deviceId) dispatch({ type: 'SET_AUDIO_OUTPUT_DEVICE', deviceId });
    dispatch({ type: 'SAVE_MEDIA_DEVICES' });
    return AudioOutputStore.getPreferredDevice()?.deviceId;
  };
  // The calls run from left to right and build on each other: nothing chosen yet, then b, then a,
  // and a last save without a new choice, which keeps a.
  expect([used(), used('b'), used('a'), used()]).toEqual([undefined, 'b', 'a', 'a']);
});

test('keeps how somebody likes to come in apart from how one meeting let them in', async () => {
  const cameras = new VideoInputs(dispatcher);
  // The read assigns `usesCamera` too, so it must be over before the test sets it.
  await cameras.whenRead;
  const join = (joinWithCamera: boolean, persist?: boolean) =>
    dispatcher.dispatch({ type: 'SET_JOIN_WITH_CAMERA', joinWithCamera, persist });
  join(false, true);
  const options = { joinWithMic: true, joinWithCamera: true };
  dispatcher.dispatch({ type: 'INIT_JOIN_SETTINGS', options });
  // The meeting's settings turned the camera on for this join, while the stored habit is still the
  // false from before.
  expect([cameras.joinWithCamera(), cameras.usuallyJoinsWithCamera()]).toEqual([true, false]);
  join(true, true);
  join(false);
  // The last call came without `persist`: it changes this join and leaves the habit at true.
  expect([cameras.joinWithCamera(), cameras.usuallyJoinsWithCamera()]).toEqual([false, true]);
});

test('joins without a device that fails, until it works', () => {
  const microphones = new AudioInputs(dispatcher);
  const error = new Error('busy');
  dispatcher.dispatch({ type: 'MEDIA_DEVICES_GET_AUDIO_ERROR', error });
  expect([microphones.joinWithMic(), microphones.getError()]).toEqual([false, error]);
  dispatcher.dispatch({ type: 'GOT_AUDIO_PREVIEW_STREAM' });
  expect(microphones.getError()).toBeUndefined();
});

// Each row adds a wish that beats the one before: 540 is turned into 360, and a stored 180 is
// dropped. A former 720 wins as it is higher than 360, the address wins over storage, and the
// source over the address. Only a source gives a ratio, here 1280 / 720.
test.each([
  [{ stored: 540 }, { height: 360, ratio: 0 }],
  [{ stored: 180 }, { height: undefined, ratio: 0 }],
  [
    { stored: 360, formerlyStored: 720 },
    { height: 720, ratio: 0 },
  ],
  [
    { stored: 360, asked: '480' },
    { height: 480, ratio: 0 },
  ],
  [
    { asked: '480', source: '1280x720' },
    { height: 720, ratio: 16 / 9 },
  ],
])('opens cameras as high as %o says', (wishes, expected) => {
  const none = { stored: undefined, formerlyStored: undefined, asked: undefined, source: null };
  expect(chooseCameraHeight({ ...none, ...wishes })).toEqual(expected);
});

const open = { cameraOn: true, isMuted: false };
const alone = { isModerator: false, participantCount: 1, viewingParticipantCount: 1 };
// A row holds the address's value, the situation, and whether microphone and camera begin open.
// Ten participants close the microphone, but not a moderator's. What was open before stays open
// even with "mic" in the address, whereas `isSoftMuted` closes the microphone even then. Case and
// spaces in the address don't matter.
test.each([
  ['', alone, [true, true]],
  ['', { ...alone, participantCount: 10 }, [false, true]],
  ['', { ...alone, isModerator: true, participantCount: 10, isMuted: true }, [true, true]],
  ['', { ...alone, viewingParticipantCount: 50, isSoftMuted: true }, [false, false]],
  ['', { ...alone, skippedJoin: true, savedJoinWithCamera: false }, [true, false]],
  ['', { ...alone, before: { cameraOn: false, isMuted: true } }, [false, false]],
  ['', { ...alone, isModerator: true, isObserverMode: true }, [false, false]],
  ['', { ...alone, isObserverMode: true, skippedJoin: true, savedJoinWithCamera: true }, [false, false]],
  ['', { ...alone, isObserverMode: true, before: open }, [true, true]],
  [
    'mic',
    {
      ...alone,
      skippedJoin: true,
      savedJoinWithCamera: false,
      before: { cameraOn: true, isMuted: false },
    },
    [true, true],
  ],
  ['', { ...alone, participantCount: 300, viewingParticipantCount: 300, before: open }, [true, true]],
  ['', { ...alone, participantCount: 12, isBack: true }, [true, true]],
  ['', { ...alone, isSoftMuted: true, before: { cameraOn: true, isMuted: false } }, [false, true]],
  ['Camera,MIC', { ...alone, isModerator: true }, [false, false]],
  ['camera, mic', alone, [true, false]],
])('with "%s" in the address and %o, the microphone and the camera begin so', (mute, situation, expected) => {
  // Answers the same for whatever name is asked.
  vi.spyOn(RequestHelper, 'getQueryStringValue').mockReturnValue(mute);
  const { joinWithMic, joinWithCamera } = getJoinDefaults(situation);
  expect([joinWithMic, joinWithCamera]).toEqual(expected);
});

test('lists devices once they have an id, and only what is new', async () => {
  // The camera without an id stands for a browser before permission is given; it must not show up
  // as a device.
  let devices = [camera(''), device('audioinput', 'm')];
  const actions: string[] = [];
  // `MediaDeviceAccess` dispatches through the shared dispatcher, so that is where the test has to
  // listen.
  const { Dispatcher } = await import('@/core/dispatcher');
  Dispatcher.register(({ type }) => void actions.push(type));
  const access = new MediaDeviceAccess(
    () => ({ enumerateDevices: async () => devices }) as unknown as MediaDevices,
  );
  // Both refreshes run, one after the other, but the second finds the same fingerprint and
  // announces nothing.
  await Promise.all([access.updateDeviceList(), access.updateDeviceList()]);
  devices = [camera(''), device('audioinput', 'm'), camera('a')];
  await access.updateDeviceList();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  // Filtering undefined throws inside the refresh, which has to end in the error action and not in
  // a rejected promise.
  devices = undefined as never;
  await access.updateDeviceList();
  expect(actions).toEqual([
    'MEDIA_DEVICES_GOT_DEVICES',
    'MEDIA_DEVICES_GOT_DEVICES',
    'MEDIA_DEVICES_GOT_DEVICES_ERROR',
  ]);
});

test.each([
  ['a shape', { width: true, height: true, aspectRatio: true }, undefined],
  ['a size only', { width: true, height: true }, { ideal: 1280 }],
])('asks for a wide picture where browsers know %s', async (_, known, width) => {
  const getUserMedia = vi.fn(async () => ({ getVideoTracks: () => [] }));
  const access = new MediaDeviceAccess(
    () => ({ getUserMedia, getSupportedConstraints: () => known }) as unknown as MediaDevices,
  );
  // Without an aspect ratio the picture is wide: 720 * 16 / 9 = 1280. The width is sent only where
  // the browser knows widths but no shapes.
  await access.getCameraStream('a', undefined, { resolution: 720 });
  // An undefined width matches a missing one here, which is what the first row expects. The
  // undefined group must be gone as well.
  expect(getUserMedia).toHaveBeenCalledWith({ video: { deviceId: { exact: 'a' }, height: 720, width } });
});

test('names what is wrong with a device, and fits pictures into boxes', () => {
  // The last name stands for those without a class of their own, which end up as the generic
  // error.
  const names = ['NotFoundError', 'SecurityError', 'NotReadableError', 'AbortError'];
  expect(names.map((name) => classifyUserMediaError({ name }))).toEqual([
    'not_found',
    'permission_denied',
    'not_readable',
    'generic_error',
  ]);
  // The box comes first, then the picture. The width is the tighter side: 400 * 1080 / 1920 = 225,
  // and the 175 left over are split into 87.5 above and below.
  expect(fitRect('contain', 400, 400, 1920, 1080)).toEqual({
    width: 400,
    height: 225,
    offsetX: 0,
    offsetY: 87.5,
  });
  // To cover the box, the larger scale counts: 400 / 800 = 0.5 gives 800 by 400, and half of the
  // 400 too many sticks out on the left, hence -200.
  expect(fitRect('cover', 400, 400, 1600, 800)).toEqual({
    width: 800,
    height: 400,
    offsetX: -200,
    offsetY: 0,
  });
});
