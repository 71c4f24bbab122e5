/*
 * Drives the participant store with dispatched actions and reads the outcome through its getters
 * and events: records, flags, visibility, videos, pins and the floor. Before each test
 * `openMeeting` resets the shared store and loads meeting 7 with participant 1 as the viewer.
 * `person` then builds a full record, `receive` sends such records as a list and `update` sends
 * them as pushed changes, partial where `msg_type` says so. As the store outlives a test,
 * listeners added here are ended by hand.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import { openMeeting, person, receive, update } from '../testMeeting';
import { isFinalDialoutStatus, ParticipantStore } from './index';

beforeEach(() => openMeeting());
const ids = (list: readonly { id?: number }[]) => list.map(({ id }) => id);

describe('participants', () => {
  it('keep their objects until something about them changes', () => {
    for (let turn = 0; turn < 2; turn++) receive(person(1), person(2), person(3));
    const [two, three, all] = [ParticipantStore.get(2), ParticipantStore.get(3), ParticipantStore.getAll()];
    const changes = vi.fn();
    const end = ParticipantStore.listen('CHANGE', changes);
    // `person` builds new objects on each call, so equal content has to count as no change. The
    // partial after it repeats the `muted: 1` that `person` already set, and must stay silent too.
    receive(person(1), person(2), person(3));
    update({ id: 3, msg_type: 'partial', muted: 1 });
    expect([changes.mock.calls.length, ParticipantStore.getAll() === all]).toEqual([0, true]);
    update({ id: 3, msg_type: 'partial', muted: 0 });
    expect(changes).toHaveBeenCalledTimes(1);
    // The record taken earlier as `three` still says muted, because a change puts a new object in
    // the place of the old one. Participant 2 wasn't touched and keeps its identity, which is what
    // lets a screen skip it.
    expect([ParticipantStore.get(2) === two, three?.isMuted, ParticipantStore.get(3)?.isMuted]).toEqual([
      true,
      true,
      false,
    ]);
    // `toContain` compares by identity, so the derived list must hold the new object of 3 and not
    // the one from before.
    expect(ParticipantStore.getActiveParticipants()).toContain(ParticipantStore.get(3));
    end();
  });

  it('take partial updates only when they are known, and keep what a full record wants kept', () => {
    receive(person(1), person(2, { person: { id: 5, email: 'two@x.example' } }));
    // Nobody is known as 9, so no participant comes of it, yet its phone number still opens a
    // dial-out entry. The two partials for 2 add up, and the email survives a `person` that
    // doesn't mention it.
    update(
      { id: 9, msg_type: 'partial', name: 'Nobody', dialout_phone_number: '+12025550143' },
      { id: 2, msg_type: 'partial', person: { id: 5, name: 'Two' } },
      { id: 2, msg_type: 'partial', hand_raised: 1 },
    );
    expect(ParticipantStore.get(9)).toBeUndefined();
    expect(ParticipantStore.getDialoutParticipants()[9]).toMatchObject({ visible: true, wasShown: false });
    expect(ParticipantStore.get(2)).toMatchObject({
      handRaised: true,
      person: { id: 5, name: 'Two', email: 'two@x.example' },
    });
    // This is a full record, without `msg_type`. Fields listed in `partials` don't overwrite what
    // is held: the name stays "Person 2", while `e164_ani` had no value yet and takes "new".
    update(person(2, { name: 'Pushed', e164_ani: 'new', partials: ['name', 'e164_ani'] }));
    expect(ParticipantStore.get(2)).toMatchObject({ name: 'Person 2', e164_ani: 'new' });
  });

  // Each row lays some fields over the defaults of `person` and names the flags that must follow.
  // In the first, `left_call` meets the default `viewing_call: true` and becomes `viewing_call`;
  // the second switches that off, and the person is no longer an active human though still
  // `joined`. A missing `is_internet` makes neither a phone nor an internet participant, only an
  // explicit false makes a phone. The space decides in "Guest 12", as "Guest12" isn't a default
  // name.
  it.each([
    [{ on_call_status: 'left_call' }, { on_call_status: 'viewing_call', isLeft: true, joined: true }],
    [
      { on_call_status: 'left_call', viewing_call: false },
      { activeHuman: false, joined: true },
    ],
    [{ recorder: true }, { human: false, activeHuman: false }],
    [{ is_observer: true }, { isObserver: true, activeHuman: false }],
    [{ role: 'organizer' }, { isOrganizer: true, isModerator: true }],
    [{ is_internet: false }, { isPhone: true, isInternet: false }],
    [{}, { isPhone: false, isInternet: false, isCurrent: false, rsvpStatus: 'rsvp_status.guest' }],
    [{ name: 'Guest 12 and more' }, { hasDefaultName: true }],
    [{ name: 'Guest12' }, { hasDefaultName: false }],
    [
      { name: 'Ada Blom', rsvp: 'attending' },
      { initials: 'AB', rsvpIcon: 'check' },
    ],
  ] as const)('are described by flags: %o', (fields, flags) => {
    receive(person(1), person(2, fields));
    // A part that says nothing of it changes none of them.
    update({ id: 2, msg_type: 'partial', mic_working: true });
    expect(ParticipantStore.get(2)).toMatchObject(flags);
  });

  it('are seen as the mode allows, and only those of this meeting', () => {
    // Participant 4 belongs to meeting 8, and 5 was never on the call and isn't viewing it, so
    // neither may turn up in any mode.
    receive(
      person(1),
      person(2, { role: 'moderator' }),
      person(3),
      person(4, { meeting_id: 8 }),
      person(5, { on_call_status: 'never_on_call', viewing_call: false }),
    );
    const seenIn = (mode: 'CONVERSATION_MODE' | 'PRESENTATION_MODE' | 'FOCUS_MODE') => {
      dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall: { conference_mode: mode } });
      return ids(ParticipantStore.getVisible());
    };
    // The calls run from left to right, each reading the list under its own mode. Presentation
    // leaves the moderator alone, and focus adds the viewer.
    expect([seenIn('CONVERSATION_MODE'), seenIn('PRESENTATION_MODE'), seenIn('FOCUS_MODE')]).toEqual([
      [1, 2, 3],
      [2],
      [1, 2],
    ]);
    // The mode is still focus from the last call, so it is the viewer's new role alone that brings
    // 3 back.
    update({ id: 1, msg_type: 'partial', role: 'moderator' });
    expect(ids(ParticipantStore.getVisible())).toEqual([1, 2, 3]);
  });

  it('tell the viewer when others change their microphone or role', () => {
    const said: unknown[] = [];
    const ends = (['I_AM_MUTED', 'I_AM_UNMUTED', 'I_AM_MODERATOR', 'I_AM_NOT_MODERATOR'] as const).map(
      (event) => ParticipantStore.listen(event, () => said.push(event)),
    );
    receive(person(1), person(2));
    // The first record counts as news: the viewer starts muted and without the moderator's role.
    // `splice(0)` empties the log while reading it, so the next check sees later events only.
    expect(said.splice(0)).toEqual(['I_AM_MUTED', 'I_AM_NOT_MODERATOR']);
    update({ id: 1, msg_type: 'partial', hand_raised: 4 });
    update({ id: 1, msg_type: 'partial', muted: 0, role: 'moderator' });
    expect(said.splice(0)).toEqual(['I_AM_UNMUTED', 'I_AM_MODERATOR']);
    dispatch({
      type: 'UPDATE_LOCAL_PARTICIPANT',
      data: { hotkeyUnmute: true, muted: 1, isMuted: true },
    });
    // the stage lets go of them after a while
    expect(ParticipantStore.getNewlyMutedIds()).toEqual([1]);
    // The viewer's own mute and these two reports of it add up to one event, not three.
    update({ id: 1, msg_type: 'partial', muted: 1 });
    update({ id: 1, msg_type: 'partial', muted: 1 });
    expect(said).toEqual(['I_AM_MUTED']);
    for (const end of ends) end();
  });

  it('leave nothing behind for the next meeting', () => {
    receive(person(1), person(2, { dialout_phone_number: '+12025550143', dialout_status: 'dialed' }));
    dispatch({ type: 'RECEIVE_STREAMING_ATTENDEES', attendees: [person(8, { streaming: true })] });
    update({ id: 2, msg_type: 'partial', switch_video_result: { requestor_id: 1, error: 'not_phone' } });
    const before = ParticipantStore.getSwitchToVideoResults();
    expect(before).toEqual([{ requestor_id: 1, error: 'not_phone', participant_id: 2 }]);
    // `toBe` below compares identity: a partial without a result must hand back the very same
    // array.
    update({ id: 2, msg_type: 'partial', muted: 0 });
    expect(ParticipantStore.getSwitchToVideoResults()).toBe(before);
    update({ id: 2, msg_type: 'partial', switch_video_result: {} });
    expect(ParticipantStore.get(2)?.switch_video_result).toEqual({});
    // `openMeeting` sends the same action before each test, so whatever outlived it here would
    // leak into the other tests as well.
    dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
    expect([
      ParticipantStore.isLoaded(),
      ParticipantStore.getDialoutParticipants(),
      ParticipantStore.getStreamingAttendees(),
      ParticipantStore.getSwitchToVideoResults(),
    ]).toEqual([false, {}, [], []]);
  });
});

describe('videos and the floor', () => {
  // A real `EventTarget` with the fields of a track. Every call gives a new object, so a later
  // `track(1)` can match an earlier one only by its `ssrc`.
  const track = (ssrc: number, videoType: 'camera' | 'desktop' = 'camera', muted = false) =>
    Object.assign(new EventTarget(), { ssrc, videoType, muted, stream: {} as MediaStream });
  const videoOf = (id: number) => ParticipantStore.get(id)?.video;

  it('wait for their participant, move and go by their own track', () => {
    const [camera, screen] = [track(1), track(2, 'desktop')];
    // The id is the text "2" here and the number 2 below; both must lead to the same participant.
    // The tracks arrive before the person does, and the stream can be had at once.
    const payloads = [camera, screen].map((one) => ({ participantId: '2', track: one }));
    dispatch({ type: 'RECEIVE_REMOTE_VIDEO_TRACK', payloads });
    expect([ParticipantStore.get(2), ParticipantStore.getMediaStream('camera', 2)]).toEqual([
      undefined,
      camera.stream,
    ]);
    receive(person(1), person(2));
    // A repeated list must not drop the video that the first one joined to the record.
    receive(person(1), person(2));
    expect(videoOf(2)?.camera?.track).toBe(camera);
    const drawn = vi.fn();
    const end = ParticipantStore.listen('CHANGE', drawn);
    dispatch({ type: 'GOT_ENCODED_VIDEO_FRAME', participantId: 2, videoType: 'camera', frame: 'data:' });
    end();
    expect(drawn, 'nobody draws for a picture that isn’t shown').not.toHaveBeenCalled();
    // The frame was stored in silence; it shows up in the record once the track is muted, and
    // unmuting takes it away again.
    dispatch({ type: 'VIDEO_MEDIA_TRACK_MUTED', participantId: 2, channel: 'video' });
    expect(videoOf(2)?.camera).toMatchObject({ buffering: true, frame: 'data:' });
    dispatch({ type: 'VIDEO_MEDIA_TRACK_UNMUTED', participantId: 2, channel: 'video' });
    expect(videoOf(2)?.camera).toEqual({ id: '2', track: camera, buffering: false });
    // Camera and screen belong to the same person, so the stopped track is found by `ssrc` 1 and
    // the screen stays.
    dispatch({ type: 'REMOTE_VIDEO_TRACK_STOPPED', payloads: [{ participantId: 2, track: track(1) }] });
    expect(Object.keys(videoOf(2) ?? {})).toEqual(['desktop']);
    // Track 2 was held as `desktop`; it has to leave that place as it enters `camera`, or it would
    // be there twice.
    dispatch({
      type: 'TRACK_VIDEOTYPE_CHANGED',
      payloads: [{ participantId: 2, track: track(2, 'camera') }],
    });
    expect(Object.keys(videoOf(2) ?? {})).toEqual(['camera']);
    dispatch({ type: 'REMOTE_VIDEO_TRACK_STOPPED', payloads: [{ participantId: 2, track: track(2) }] });
    expect(videoOf(2)).toBeUndefined();
  });

  it('pause what isn’t forwarded only when that is wanted', () => {
    receive(person(1), person(2));
    dispatch({ type: 'RECEIVE_REMOTE_VIDEO_TRACK', payloads: [{ participantId: 2, track: track(1) }] });
    const leave = () =>
      dispatch({ type: 'VIDEO_RECEIVE_LAST_N', leaving: [{ id: '2', videoType: 'camera' }], entering: [] });
    // With the flag off the message leaves the video as it is. With it on, leaving sets `paused`,
    // and entering removes the mark instead of setting it to false.
    FeatureActions.disable('FEATURE_FLAG_MATCH_LAST_N');
    leave();
    expect(videoOf(2)?.camera?.paused).toBeUndefined();
    FeatureActions.enable('FEATURE_FLAG_MATCH_LAST_N');
    leave();
    expect(videoOf(2)?.camera?.paused).toBe(true);
    dispatch({ type: 'VIDEO_RECEIVE_LAST_N', leaving: [], entering: [{ id: '2', videoType: 'camera' }] });
    expect(videoOf(2)?.camera?.paused).toBeUndefined();
  });

  it('pin one at a time', () => {
    receive(person(1), person(2), person(3));
    const pinned = () => ids(ParticipantStore.where({ pinned: true }));
    for (const participantId of [2, 3]) dispatch({ type: 'PIN_PARTICIPANT', participantId });
    expect(pinned()).toEqual([3]);
    // Participant 3 has already replaced 2, so this late unpin must not take the pin from 3.
    dispatch({ type: 'UNPIN_PARTICIPANT', participantId: 2 });
    expect(pinned()).toEqual([3]);
    dispatch({ type: 'UNPIN_PARTICIPANT', participantId: 3 });
    expect(pinned()).toEqual([]);
  });

  it('give the floor to one, never to an observer, and never back in time', () => {
    const speak = (participantId: number, timeStamp: number) =>
      dispatch({ type: 'RECEIVE_ACTIVE_SPEAKER', participantId, timeStamp });
    const speakers = () => ids(ParticipantStore.where({ activeSpeaker: true }));
    // Said before anybody is known: the floor is remembered and given to 2 once the list arrives.
    // A `floorLostTimestamp` of -1 stands for not having lost it.
    speak(2, 10);
    receive(person(1), person(2), person(3), person(4, { is_observer: true }));
    expect([speakers(), ParticipantStore.get(2)?.floorLostTimestamp]).toEqual([[2], -1]);
    // Time 10 isn't later than the 10 of participant 2, so 3 gets nothing. The observer at 20
    // becomes the active speaker's id, but the flag stays with 2.
    speak(3, 10);
    speak(4, 20);
    expect([speakers(), ParticipantStore.getActiveSpeakerId()]).toEqual([[2], 4]);
    // At 30 the floor does move, and 2 is marked with the time at which 3 took it.
    speak(3, 30);
    expect([speakers(), ParticipantStore.get(2)?.floorLostTimestamp]).toEqual([[3], 30]);
  });

  // No status at all isn't an end, so `undefined` gives false just as "answered" does.
  it('can be called again once a call to them has come to its end', () =>
    expect((['answered', 'noanswer', undefined] as const).map(isFinalDialoutStatus)).toEqual([
      false,
      true,
      false,
    ]));
});
