/*
 * Drives the participant actions in a test meeting and checks the commands given to the service,
 * gathered in `heard`, and what `ParticipantStore` says afterwards. The meeting is opened anew
 * before each test, with the viewer as participant 1. Whole records come in through `receive`,
 * later changes through `update`, and the microphone is replaced by spies on `VideoActions`.
 * Several tests empty `heard` halfway, so each check there covers just the commands since the last
 * one, and the order of the steps matters.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { fakeCable } from '@/core/channels/fakeCable';
import { COMMAND_EFFECT_MS, SessionKeys } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { MediaActions, MediaStreamStore, VideoActions } from '@/media';
import { ConferenceCallActions } from '../conference';
import { hearCommands, openMeeting, person, receive, update } from '../testMeeting';
import { ParticipantActions, ParticipantStore, ParticipantsChannel } from './index';

let heard: string[];
beforeEach(() => {
  openMeeting();
  heard = hearCommands();
});

// Each row is a name and the error it gives, or undefined if it is taken. The reserved form is
// matched from the start and with a capital: 'Guest 5 and friends' is refused, 'guest 5' is not.
it.each([
  ['  ', 'login_modal.body.no_name'],
  [undefined, 'login_modal.body.no_name'],
  ['Guest 5 and friends', 'login_modal.body.reserved_name'],
  [' Guest 5', 'login_modal.body.reserved_name'],
  ['guest 5', undefined],
  [' Ada ', undefined],
])('takes the name %j or says what is wrong with it', (name, error) => {
  const errors: unknown[] = [];
  const end = ParticipantStore.listen('ERROR', (said) => errors.push(said));
  ParticipantActions.updateName(name);
  end();
  // An error and a command exclude each other. An accepted name is sent as typed: ' Ada ' keeps
  // its spaces.
  expect([errors, heard]).toEqual(error ? [[error], []] : [[], [`update_name ${JSON.stringify({ name })}`]]);
});

describe('the microphone', () => {
  // Plays the service's answer to the viewer's request.
  const permit = (permission: boolean) =>
    dispatch({ type: 'RECEIVE_UNMUTE_PERMISSION', participant_id: 1, permission });

  it('is asked for, permitted, started and only then said to be on', async () => {
    receive(person(1), person(2));
    const startAudio = vi.spyOn(VideoActions, 'startAudio').mockResolvedValue(true);
    await ParticipantActions.unmute(1);
    permit(false);
    // `splice(0)` returns what was heard and empties the list at once. A refusal, like the request
    // itself, must not start the microphone.
    expect([heard.splice(0), startAudio.mock.calls.length]).toEqual([
      ['request_unmute_participant {"participant_id":1}'],
      0,
    ]);
    permit(true);
    // What the engine notices meanwhile waits for the confirmation.
    ParticipantActions.microphoneWorking();
    // Equality with this single command also shows that the report of the working microphone is
    // still held back.
    await vi.waitFor(() => expect(heard).toEqual(['unmute_participant {"participant_id":1}']));
    expect(ParticipantStore.isCurrentMuted()).toBe(false);
    const confirmed = vi.fn();
    const end = ParticipantStore.listen('I_AM_UNMUTED', confirmed);
    // The store says that the viewer is unmuted when the service's own record confirms it, not
    // when the microphone starts.
    update({ id: 1, msg_type: 'partial', muted: 0 });
    end();
    expect(confirmed).toHaveBeenCalledWith({ hotkey: false, isByOthers: false });
    // A call from the service that answers no request releases the held events, and so the report
    // comes out last.
    await ParticipantActions.unmute(1, true);
    expect(heard.at(-1)).toContain('mic_working');
  });

  it('stays closed when the viewer thinks better of it, however late the permission comes', async () => {
    receive(person(1));
    const startAudio = vi.spyOn(VideoActions, 'startAudio').mockResolvedValue(true);
    const stopAudio = vi.spyOn(VideoActions, 'stopAudio').mockResolvedValue(true);
    startAudio.mockClear();
    await ParticipantActions.unmute(1);
    // Muting marks the wish as withdrawn, so the permission that follows returns before it reaches
    // `startAudio`.
    await ParticipantActions.mute(1);
    permit(true);
    expect(startAudio).not.toHaveBeenCalled();

    await ParticipantActions.unmute(1);
    permit(true);
    // This time the mute arrives while `startAudio` is still pending, too late to prevent the
    // start.
    await ParticipantActions.mute(1);
    // One stop for each of the two mutes, and a third by `unmute` itself, which finds the wish
    // withdrawn once the microphone has started.
    await vi.waitFor(() => expect(stopAudio).toHaveBeenCalledTimes(3));
    // Requests begin with 'request_unmute', so this looks just for claims that the microphone is
    // on.
    expect(heard.filter((said) => said.startsWith('unmute'))).toEqual([]);
  });

  it('stays closed until the service has heard of the mute, which a lost connection may take along', async () => {
    receive(person(1, { muted: 0 }));
    vi.spyOn(VideoActions, 'stopAudio').mockResolvedValue(true);
    await ParticipantActions.mute(1);
    const opened = vi.fn();
    const end = ParticipantStore.listen('I_AM_UNMUTED', opened);
    // the list that comes with a new connection
    receive(person(1, { muted: 0 }));
    expect([opened.mock.calls.length, ParticipantStore.isCurrentMuted()]).toEqual([0, true]);
    // The first command came from the mute, the second answers the list that still shows the
    // viewer as unmuted.
    expect(heard).toEqual(Array(2).fill('mute_participant {"participant_id":1}'));
    // Once the service has confirmed the mute, the next `muted: 0` is news and no longer a stale
    // record.
    update({ id: 1, msg_type: 'partial', muted: 1 });
    // now it is a moderator who gives them the word
    update({ id: 1, msg_type: 'partial', muted: 0 });
    end();
    // The viewer was opened once, and no third mute command contradicted it.
    expect([opened.mock.calls.length, heard.length]).toEqual([1, 2]);
  });

  it('stays muted for everybody when it doesn’t start', async () => {
    receive(person(1));
    const startAudio = vi.spyOn(VideoActions, 'startAudio').mockResolvedValue(false);
    await ParticipantActions.unmute(1);
    // Empties the array in place; a new array would not receive the commands that follow.
    heard.length = 0;
    permit(true);
    await vi.waitFor(() => expect(startAudio).toHaveBeenCalled());
    // Nothing is sent after a failed start, so there is no event to wait for; this lets pending
    // steps run before the check.
    await Promise.resolve();
    expect([heard, ParticipantStore.isCurrentMuted()]).toEqual([[], true]);
  });

  it('stops before the others are told, and follows the service without an echo', async () => {
    receive(person(1, { muted: 0 }), person(2, { muted: 0 }));
    const stopAudio = vi.spyOn(VideoActions, 'stopAudio').mockImplementation(async () => {
      // Checked at the moment the microphone stops: a command sent before that would make the mute
      // fail.
      expect(heard).toEqual([]);
      return true;
    });
    expect(await ParticipantActions.mute(1)).toBe(true);
    expect(heard.splice(0)).toEqual(['mute_participant {"participant_id":1}']);
    // With `fromServer` the microphone stops as well, but telling the service what it has just
    // said would be an echo.
    expect(await ParticipantActions.mute(1, true)).toBe(true);
    expect([heard, stopAudio.mock.calls.length]).toEqual([[], 2]);
    // False, because the answer concerns the viewer's own microphone; for others there is just a
    // command to send.
    expect([await ParticipantActions.mute(2), await ParticipantActions.unmute(2)]).toEqual([false, false]);
    expect(heard).toEqual([
      'mute_participant {"participant_id":2}',
      'unmute_participant {"participant_id":2}',
    ]);
  });

  it('and the camera go off for those who only listen to a presentation', async () => {
    vi.spyOn(VideoActions, 'stopAudio').mockResolvedValue(true);
    const disableCamera = vi.spyOn(MediaActions, 'disableCamera');
    const present = () =>
      dispatch({ type: 'UPDATE_PARTICIPANTS_ON_CONFERENCE_MODE_CHANGE', mode: 'PRESENTATION_MODE' });
    receive(person(1, { role: 'moderator' }));
    present();
    // Moderators keep their camera in a presentation; the same event has an effect below, once the
    // role has changed.
    expect(disableCamera).not.toHaveBeenCalled();
    update({ id: 1, msg_type: 'partial', role: 'participant' });
    present();
    // A single mute command for two events shows that the first one left the moderator's
    // microphone alone, too.
    await vi.waitFor(() => expect(heard).toEqual(['mute_participant {"participant_id":1}']));
    expect(disableCamera).toHaveBeenCalledTimes(1);
  });
});

it('never sends a command late: whoever gave it has been told that it had no effect', () => {
  // This test reads the commands from the fake cable instead of `heard`, so the earlier spies have
  // to go first.
  vi.restoreAllMocks();
  vi.useFakeTimers();
  const cable = fakeCable();
  ParticipantActions.getAll();
  cable.confirm('ParticipantsChannel');
  // From here to the second `confirm` there is no connection, and the commands have to wait.
  cable.drop('ParticipantsChannel');
  ParticipantActions.kick(2);
  ParticipantActions.endConference();
  ParticipantActions.changeMuteMode('CONVERSATION_MODE');
  ParticipantActions.raiseHand();
  vi.advanceTimersByTime(COMMAND_EFFECT_MS - 500);
  // Given just before the connection returns, so it is still fresh, while `kick(2)` has aged by
  // the whole time advanced above.
  ParticipantActions.kick(3);
  cable.confirm('ParticipantsChannel');
  // A raised hand may arrive late; removing somebody, ending the meeting or changing its mode may
  // not. What is left goes out in the order given.
  expect(cable.performs.map(([, action, data]) => [action, data])).toEqual([
    ['raise_hand', {}],
    ['kick_participant', { participant_id: 3 }],
  ]);
  ParticipantActions.getAllOff();
  vi.useRealTimers();
});

describe('queued actions', () => {
  it('run one after another, outlive a failure, and can be undone once', async () => {
    receive(person(1));
    const done: string[] = [];
    let open: (() => void) | undefined;
    // Keeps the first action pending until `open` is called, so that everything below queues up
    // behind it.
    const slow = new Promise<void>((resolve) => {
      open = resolve;
    });
    void ParticipantStore.enqueueAction(
      'unmute',
      () => slow.then(() => done.push('on')),
      () => done.push('off'),
    );
    // the key is let go before the microphone is open
    void ParticipantStore.runAntiAction('unmute');
    // Its rejection must not keep 'last' from running.
    void ParticipantStore.enqueueAction('broken', () => Promise.reject(new Error('no')));
    const last = ParticipantStore.enqueueAction('last', () => done.push('last'));
    open?.();
    await last;
    // The undo has been used up already, so 'off' appears once in the list.
    await ParticipantStore.runAntiAction('unmute');
    expect(done).toEqual(['on', 'off', 'last']);
  });
});

it('calls people, and connects the meeting to the telephone network', async () => {
  const bridge = vi.spyOn(VideoActions, 'createMediaBridge').mockResolvedValue(true);
  const add = vi.spyOn(ConferenceCallActions, 'addParticipants').mockResolvedValue({ data: null });
  const target = { country_code: 'us', phone_number: '12025550143' };
  // Somebody already in the meeting is called by a command; the two calls below go through
  // `addParticipants` instead, for the viewer's own phone and for a contact.
  await ParticipantActions.dialOut({ participant_id: 4, target });
  await ParticipantActions.dialOut({ target, to_self: true });
  await ParticipantActions.dialOut({ contact_id: 9, target });
  expect(heard).toEqual([
    'dialout_participant {"participant_id":4,"country_code":"us","phone_number":"12025550143"}',
  ]);
  // A contact's number is filed under the contact's id, here 9; the viewer's own has no id to go
  // under and is passed as it is.
  expect(add.mock.calls).toEqual([
    [[], target, 'DIAL_OUT', true, undefined],
    [[9], { 9: target }, 'DIAL_OUT', false, undefined],
  ]);
  expect(bridge).toHaveBeenCalledTimes(3);
});

it('waits before the media connect as long as the service says, but not for its answer', async () => {
  vi.useFakeTimers();
  // The cast reaches `emit`, so that the test can speak for the service.
  const push = (delay: number) =>
    (ParticipantsChannel as unknown as { emit(event: string, message: object): void }).emit(
      'connect_video_delay',
      { delay },
    );
  const first = ParticipantsChannel.fetchConnectVideoDelay();
  push(0);
  expect(await first).toBe(0);
  const second = ParticipantsChannel.fetchConnectVideoDelay();
  await vi.advanceTimersByTimeAsync(2000);
  push(5);
  expect(await second).toBe(1000);
  vi.useRealTimers();
});

describe('on the way to another room', () => {
  // A key that isn't set reads as null, like a stored null.
  const brought = (key: string) => JSON.parse(Platform.getSessionValue(key) ?? 'null');
  const cameras = [{ deviceId: 'a', selected: true }];
  const go = () => {
    // Timers that `changeRooms` may set land on the fake clock, which is not advanced, so they
    // don't fire during the test.
    vi.useFakeTimers();
    const { isCameraWanted } = MediaStreamStore;
    ParticipantActions.changeRooms('/breakout/5', true, isCameraWanted(), false, cameras);
    vi.useRealTimers();
  };

  it('leaves behind what is switched off while the next page loads', async () => {
    receive(person(1, { muted: 0 }));
    vi.spyOn(VideoActions, 'stopAudio').mockResolvedValue(true);
    dispatch({ type: 'CAMERA_WANTED', isWanted: true });
    go();
    expect(brought(SessionKeys.ROOM_CHANGE)).toEqual({ isOnCall: true, cameraOn: true, isMuted: false });
    MediaActions.disableCamera();
    await ParticipantActions.mute(1);
    // The stored note follows changes made after `changeRooms` wrote it: otherwise the next page
    // would switch on again what was just switched off.
    expect(brought(SessionKeys.ROOM_CHANGE)).toEqual({ isOnCall: true, cameraOn: false, isMuted: true });
  });

  it.each([true, false])('takes several cameras along if they are on: %s', (isWanted) => {
    // The rows share the session, so what the first one stores would make the second fail.
    Platform.clearSessionValue(SessionKeys.MULTI_CAMERA);
    dispatch({ type: 'VIDEO_JOIN_CONFERENCE_SUCCESS' });
    dispatch({ type: 'CAMERA_WANTED', isWanted });
    go();
    // With the camera off, nothing is stored.
    expect(brought(SessionKeys.MULTI_CAMERA)).toEqual(isWanted ? cameras : null);
  });
});
