// @vitest-environment jsdom
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SessionKeys } from '@/core/constants';
import { dispatch, useStore } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { AudioInputStore, MediaActions, VideoActions } from '@/media';
import { ConferenceCall, ConferenceCallActions, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { applyMicrophone, instantChoice, readArrival } from './arrival';
import { keepInviterName, readInviterName } from './inviterName';
import type { JoinChoice } from './JoinChoice';
import { joinViewOf, readAdmission, type Situation } from './joinView';
import { presenceBeforeReload, useKeptPresence } from './presence';
import { useCallStart } from './useCallStart';
import { useRoomFull } from './useRoomFull';

/**
 * Each test hands over this one choice, so a start that differs from it, as in the test about
 * presenting, shows a change made by the code under test.
 */
const CHOICE: JoinChoice = { connectAudio: true, joinWithCamera: true };
/**
 * The replaced actions write here in the order they are called, so a comparison with the whole
 * list checks order and number at once. It is shared by the tests and therefore emptied before
 * each.
 */
const said: string[] = [];

beforeEach(() => {
  vi.spyOn(Logger, 'error').mockImplementation(() => {});
  said.length = 0;
  vi.spyOn(MediaActions, 'startCall').mockImplementation(
    (options) => void said.push(`start ${JSON.stringify(options)}`),
  );
  vi.spyOn(VideoActions, 'stop').mockImplementation(async () => void said.push('stop'));
  vi.spyOn(ConferenceCallActions, 'reload').mockImplementation(() => void said.push('reload'));
  vi.spyOn(ParticipantActions, 'enterWaitingRoom').mockImplementation(() => void said.push('wait'));
  vi.spyOn(ParticipantActions, 'switchFromPhone').mockImplementation(() => void said.push('take over'));
  // Calls back at once, as if the fresh list of participants had already come. Without that, a
  // start that waits for the list would never follow "refresh".
  vi.spyOn(ParticipantActions, 'refreshAll').mockImplementation((received) => {
    said.push('refresh');
    received?.();
  });
});
// A hook left mounted would go on hearing the stores and write its calls into the next test's
// list.
afterEach(cleanup);

/**
 * Compared as text, so the order of the keys counts too. The last key isn't part of CHOICE: it is
 * added on the way to `startCall`.
 */
const START = 'start {"connectAudio":true,"joinWithCamera":true,"ensureMicUnmuted":false}';

/** Opens the join page for a person in front of the door, as `status` says. */
function arrive(status: 1 | 2 | 5 | null, phone = false) {
  // With `phone`, the viewer's source_id 2 points to the second person, who is on the call, and
  // `readAdmission` gives "phone". Otherwise that person has left the call and holds nobody up.
  openMeeting();
  receive(
    person(1, { waiting_room_status: status, ...(phone && { source_id: 2 }) }),
    person(2, { is_internet: false, on_call_status: phone ? 'on_call' : 'left_call' }),
  );
  // Begins without a choice, like an open join page. The admission is read through the store, so
  // an update of the participant reaches the hook without a rerender by hand.
  const { rerender } = renderHook(
    ({ choice }: { choice: JoinChoice | undefined }) =>
      useCallStart(choice, useStore(ParticipantStore, readAdmission)),
    { initialProps: { choice: undefined as JoinChoice | undefined } },
  );
  return {
    choose: () => rerender({ choice: CHOICE }),
    become: (next: 1 | 2 | 3) => act(() => update(person(1, { waiting_room_status: next }))),
  };
}

test('starts at once where nobody has to be asked', () => {
  // A status of null isn't looked up in `byStatus`: `readAdmission` falls through to "open".
  arrive(null).choose();
  expect(said).toEqual([START]);
});

test.each([1, 5] as const)('starts once for those who wait (%i), whatever comes first', (waiting) => {
  const one = arrive(waiting);
  one.choose();
  expect(said).toEqual(['wait']);
  // Status 2 has no entry in `byStatus` and so counts as "open". The second, equal update must not
  // bring a second start.
  one.become(2);
  one.become(2);
  expect(said).toEqual(['wait', 'refresh', START]);

  // The first hook has to go before the second arrival, or both would answer the same updates and
  // the list would mix their calls.
  cleanup();
  said.length = 0;
  const other = arrive(waiting);
  // Let in before choosing: the waiting room is never entered, so the later choice starts the call
  // without "wait" or "refresh".
  other.become(2);
  expect(said).toEqual([]);
  other.choose();
  expect(said).toEqual([START]);
});

test('lets nobody in with a camera after somebody has begun to present', () => {
  const { choose, become } = arrive(1);
  choose();
  // The mode changes after the choice and before the admission. The camera must therefore be
  // decided when the call starts: CHOICE still asks for it, and the start goes out without it.
  const conferenceCall = { ...ConferenceCall.get(), conference_mode: 'PRESENTATION_MODE' } as const;
  act(() => dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall }));
  become(2);
  expect(said.at(-1)).toBe(START.replace('"joinWithCamera":true', '"joinWithCamera":false'));
});

test('starts nothing where the last place went while the join page was open, or at the same moment', () => {
  // One place, and at first neither person is viewing the call, so it is free.
  openMeeting({ participant_limit: 1 });
  receive(person(1, { viewing_call: false }), person(2, { viewing_call: false }));
  const { result, rerender } = renderHook(
    ({ choice }: { choice: JoinChoice | undefined }) => {
      const { isFull, hasPlace } = useRoomFull(true);
      useCallStart(choice, 'open', hasPlace);
      return isFull;
    },
    { initialProps: { choice: undefined as JoinChoice | undefined } },
  );
  // The second person now takes the place. The join page isn't disturbed by that: `isFull` turns
  // true with the viewer's choice, and nothing is started.
  act(() => update(person(2)));
  expect(result.current).toBe(false);
  rerender({ choice: CHOICE });
  expect([result.current, said]).toEqual([true, []]);

  cleanup();
  openMeeting({ participant_limit: 1 });
  receive(person(1, { viewing_call: false }));
  const { result: later } = renderHook(() => useRoomFull(true).isFull);
  expect(later.current).toBe(false);
  // Here the refusal comes as an action, with no choice made in this hook. It shows the room as
  // full at once and also stops the video.
  act(() => dispatch({ type: 'RECEIVE_ROOM_FULL' }));
  expect([later.current, said]).toEqual([true, ['stop']]);
});

test('takes the meeting over once the phone has let go of it', () => {
  arrive(null, true).choose();
  expect(said).toEqual([]);
  // The phone's leaving changes the admission from "phone" to "open". The list is refreshed before
  // the meeting is taken over, and the call starts last.
  act(() => update(person(2, { is_internet: false, on_call_status: 'left_call' })));
  expect(said).toEqual(['refresh', 'take over', START]);
});

test('ends the media of whoever is sent out, and brings them back as they were, not as they came', () => {
  const { choose, become } = arrive(null);
  choose();
  // Back to waiting while the call runs: the media stop at once. The next admission loads the page
  // anew instead of starting a second call in it.
  become(1);
  expect(said).toEqual([START, 'stop']);
  become(2);
  expect(said).toEqual([START, 'stop', 'reload']);
  // `startCall` is replaced here, so no camera came on and nobody was unmuted. That state is what
  // is kept for the reload, although CHOICE had asked for the camera.
  expect(readArrival().roomChange).toEqual({ isOnCall: true, cameraOn: false, isMuted: true });
});

/**
 * Somebody at the join page with nothing in their way. Each row below changes just the fields it
 * names, so the first row, with no change, gives "settings".
 */
const ASKED: Situation = {
  isLeaving: false,
  isFull: false,
  isOrganizer: false,
  isVideoRecorder: false,
  hasChosen: false,
  admission: 'open',
  showsPhoneDetails: false,
  hasSettings: true,
};

// The rows also fix the order of the checks. A recorder passes both the full room and the waiting
// room, an organizer gets past the full room to "settings", and leaving comes before everything
// else.
test.each<[Partial<Situation>, string]>([
  [{}, 'settings'],
  [{ hasSettings: false }, 'method'],
  [{ showsPhoneDetails: true }, 'phoneDetails'],
  [{ admission: 'waiting' }, 'settings'],
  [{ hasChosen: true }, 'room'],
  [{ hasChosen: true, admission: 'waiting' }, 'waiting'],
  [{ hasChosen: true, admission: 'denied' }, 'denied'],
  [{ hasChosen: true, admission: 'waiting', isVideoRecorder: true, isFull: true }, 'room'],
  [{ hasChosen: true, isFull: true }, 'full'],
  [{ isFull: true, isOrganizer: true }, 'settings'],
  [{ isFull: true, isLeaving: true }, 'leaving'],
])('shows %o the view "%s"', (situation, view) => {
  expect(joinViewOf({ ...ASKED, ...situation })).toBe(view);
});

// An expected undefined means that no choice can be made for the viewer, who has to be asked. A
// kept room change answers for them, with sound and camera as they were.
test.each([
  ['?joinViewOnly=true', {}, { connectAudio: false, joinWithCamera: false }],
  // nobody is heard who still looks at the join page
  ['?computerAudio=true', {}, undefined],
  ['?computerAudio=true', { skipJoin: true }, { connectAudio: true, joinWithCamera: false }],
  ['', { room: { isOnCall: false, cameraOn: false } }, { connectAudio: false, joinWithCamera: false }],
  ['', { room: { isOnCall: true, cameraOn: true } }, { connectAudio: true, joinWithCamera: true }],
  ['', {}, undefined],
])(
  'comes in by "%s" %o as %o',
  (search, { skipJoin = false, room }: { skipJoin?: boolean; room?: object }, choice) => {
    openMeeting();
    receive(person(1));
    dispatch({ type: 'SKIP_JOIN_CHANGED', skipJoin });
    RequestHelper.history.replace(`/conf/call/1${search}`);
    // The session's values outlive a row, so rows without a room have to clear what an earlier one
    // stored.
    if (room) Platform.setSessionValue(SessionKeys.ROOM_CHANGE, JSON.stringify(room));
    else Platform.clearSessionValue(SessionKeys.ROOM_CHANGE);
    expect(instantChoice(readArrival())).toEqual(choice);
  },
);

test('whoever was muted in the room before comes in muted, asked for a join page or not', () => {
  openMeeting();
  receive(person(1));
  for (const skipJoin of [true, false]) {
    // Set again in each round, because the first one leaves it false and the second would then
    // pass without any work by `applyMicrophone`.
    dispatch({ type: 'SET_JOIN_WITH_MIC', joinWithMic: true });
    dispatch({ type: 'SKIP_JOIN_CHANGED', skipJoin });
    Platform.setSessionValue(SessionKeys.ROOM_CHANGE, JSON.stringify({ cameraOn: false, isMuted: true }));
    applyMicrophone(readArrival());
    // `skipJoin` stands on both sides merely to name the round that fails.
    expect([skipJoin, AudioInputStore.joinWithMic()]).toEqual([skipJoin, false]);
  }
});

test('what was switched off on the device page is off when it is loaded anew', () => {
  openMeeting();
  receive(person(1));
  renderHook(() => useKeptPresence(undefined, true));
  // Nothing has been chosen or switched yet, so there is nothing to bring back, which differs from
  // a kept "camera off".
  expect(presenceBeforeReload()).toBe(undefined);
  act(() => dispatch({ type: 'SET_JOIN_WITH_CAMERA', joinWithCamera: false, persist: false }));
  expect(presenceBeforeReload()).toMatchObject({ cameraOn: false });
});

test('whoever chose to be seen stays so while their camera opens, and when their call breaks, until they switch it off', () => {
  const cameraOn = () => presenceBeforeReload()?.cameraOn;
  openMeeting();
  receive(person(1));
  renderHook(() => useKeptPresence(CHOICE, true));
  // Dispatched directly, since `MediaActions.startCall` is replaced in these tests and would leave
  // the stores as they are.
  act(() => dispatch({ type: 'START_CALL', options: { ...CHOICE, ensureMicUnmuted: false } }));
  act(() => update(person(1, { muted: 0 })));
  // No video track has come yet: until it does, the choice stands for the camera.
  expect([cameraOn(), presenceBeforeReload()?.isMuted]).toEqual([true, false]);
  const track = { stream: {} as MediaStream };
  act(() => dispatch({ type: 'RECEIVE_LOCAL_VIDEO_TRACK', track, participantId: 1 }));
  // A track that ends by itself is no decision of the viewer's. Their wish changes with
  // CAMERA_WANTED alone, so a broken call comes back with the camera on.
  act(() => dispatch({ type: 'LOCAL_VIDEO_TRACK_STOPPED' }));
  expect(cameraOn()).toBe(true);
  act(() => dispatch({ type: 'CAMERA_WANTED', isWanted: false }));
  expect(cameraOn()).toBe(false);

  // the audio was called off
  act(() => update(person(1, { on_call_status: 'viewing_call' })));
  // Without audio the wish still has to be followed. It begins with true because the step before
  // left it false, so both rounds see a real change.
  for (const isWanted of [true, false]) {
    act(() => dispatch({ type: 'CAMERA_WANTED', isWanted }));
    expect(cameraOn()).toBe(isWanted);
  }
});

test('knows who has called the viewer into this meeting, and not into the next one', () => {
  openMeeting({ id: 7 });
  // Stored under a key that ends in "_7". Meeting 8 looks under "_8" in the same session and finds
  // nothing, though the name itself is still there.
  keepInviterName('Ben');
  expect(readInviterName()).toBe('Ben');
  openMeeting({ id: 8 });
  expect(readInviterName()).toBeUndefined();
});
