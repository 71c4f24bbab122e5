// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SidebarTab } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { MediaActions } from '@/media';
import { type ConferenceCallRecord, Presentations, SidePanels } from '@/meeting/state';
import { hearCommands, openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { Organization } from '@/session/organization';
import { ModalActions } from '@/ui/modal';
import {
  type Command,
  leaveMeeting,
  share,
  toggleAudio,
  toggleLock,
  toggleMute,
  toggleParticipants,
  toggleVideo,
} from './index';

/** The viewer is in the call, and the media are connected. */
function comeIn(meeting: ConferenceCallRecord = {}, role: 'participant' | 'moderator' = 'participant') {
  // Can be called again within one test: the meeting is opened anew, with the role and settings
  // that are given then.
  openMeeting(meeting);
  // In a muted meeting the viewer gets 2, which a participant can't undo but a moderator can.
  // Otherwise they get 1, from which anybody here may unmute.
  receive(person(1, { role, muted: meeting.muted ? 2 : 1 }), person(2));
  dispatch({ type: 'VIDEO_JOIN_CONFERENCE_SUCCESS' });
  dispatch({ type: 'PHONE_CONNECTED' } as never);
  dispatch({ type: 'PHONE_CALL_ACCEPTED' } as never);
}
/**
 * Stays undefined where the command isn't offered at all, which differs from a first entry of
 * false: offered, but a press does nothing.
 */
const shown = (command: Command) => {
  const look = command.look();
  return look && [look.isPossible, look.tooltip, look.state];
};

/**
 * The flags that are on unless a test replaces the mock. Every other name reads as off.
 */
const FLAGS: readonly string[] = ['FEATURE_FLAG_VIDEO', 'FEATURE_FLAG_LOCKING'];

// The clock is faked because a press with an outcome starts a timer, and a test must be able to
// run it out without waiting.
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Features, 'enabled').mockImplementation((name) => FLAGS.includes(name));
  vi.spyOn(Organization, 'isWatchParty').mockReturnValue(false);
});
afterEach(() => {
  dispatch({ type: 'MEDIA_CLIENT_RESET' });
  vi.useRealTimers();
  vi.restoreAllMocks();
});

// The second press comes while the first still waits for its outcome, so look says impossible,
// press returns false and only one message goes out.
it('tells a muted viewer whether they may speak, and asks once', () => {
  comeIn({ muted: true });
  expect(shown(toggleAudio)).toEqual([false, 'button_bar.hard_muted_tooltip', 'off']);
  // The same hard mute as before; only the role differs, and with it both the tooltip and whether
  // a press does anything.
  comeIn({ muted: true }, 'moderator');
  expect(shown(toggleAudio)).toEqual([true, 'button_bar.unmute', 'off']);
  const said = hearCommands();
  toggleAudio.press();
  toggleAudio.press();
  expect(said).toEqual(['request_unmute_participant {"participant_id":1}']);
  // The service's answer: muted goes to 0, the awaited value has changed, and the command can be
  // pressed again as "live".
  update({ ...person(1), muted: 0, msg_type: 'partial' });
  expect(shown(toggleAudio)).toEqual([true, 'button_bar.mute', 'live']);
  dispatch({ type: 'SCREEN_SHARING_STARTED' });
  expect(shown(toggleAudio)).toEqual([true, 'button_bar.mute', 'live']);
});

// Muting needs no connection, so it stays possible while the line is down. Unmuting does need one,
// and is refused until the viewer has joined again.
it('lets a viewer mute themselves while the connection is gone, and speak again when it is back', () => {
  comeIn();
  update({ ...person(1), muted: 0, msg_type: 'partial' });
  dispatch({ type: 'VIDEO_DATA_CHANNEL_CLOSED', code: 1006, reason: '' });
  dispatch({ type: 'VIDEO_CONNECTION_ERROR' });
  expect(shown(toggleAudio)).toEqual([true, 'button_bar.mute', 'live']);
  dispatch({ type: 'UPDATE_LOCAL_PARTICIPANT', data: { hotkeyUnmute: false, muted: 1, isMuted: true } });
  expect(shown(toggleAudio)).toEqual([false, 'button_bar.audio_tooltip_disconnected', 'off']);
  dispatch({ type: 'VIDEO_CONNECTION_ESTABLISHED' });
  dispatch({ type: 'VIDEO_JOIN_CONFERENCE_SUCCESS' });
  expect(shown(toggleAudio)).toEqual([true, 'button_bar.unmute', 'off']);
});

// One event must reach the follower exactly once. A command listens to each store it follows, so
// two of them answering the same event would make this 2.
it('looks different in the list of participants too when the media change', () => {
  comeIn();
  const changed = vi.fn();
  const end = toggleMute.follow(changed);
  dispatch({ type: 'VIDEO_CONNECTION_ERROR' });
  end();
  expect(changed).toHaveBeenCalledTimes(1);
});

// The last two columns are the camera and sharing. A refusal must read false and not undefined:
// the command stays offered and can say why it does nothing.
it.each([
  ['CONVERSATION_MODE', 'participant', true, true],
  ['Q_AND_A_MODE', 'participant', true, false],
  ['PRESENTATION_MODE', 'participant', false, false],
  ['FOCUS_MODE', 'participant', true, false],
  ['PRESENTATION_MODE', 'moderator', true, true],
] as const)('in %s a %s may be seen: %s, and show something: %s', (conference_mode, role, seen, shows) => {
  comeIn({ conference_mode }, role);
  expect([toggleVideo.look()?.isPossible, share.look()?.isPossible]).toEqual([seen, shows]);
});

// The viewer is person 1. A participant stops only their own presentation and is asked first when
// it is somebody else's; a moderator stops anybody's at once.
it.each([
  ['participant', 2, 'button_bar.share_button.tooltip.start', undefined, 'asked'],
  ['participant', 1, 'button_bar.share_button.tooltip.stop_presenting', 'live', 'ended'],
  ['moderator', 2, 'button_bar.share_button.tooltip.stop_presenting', 'live', 'ended'],
] as const)(
  'to a %s who presses "Share" while person %i presents: %s, %s, %s',
  (role, presenter, tooltip, state, then) => {
    comeIn({}, role);
    vi.spyOn(Platform, 'canShareScreen').mockReturnValue(true);
    // Only a document is being presented, so the press has to end that and not a shared screen.
    vi.spyOn(Presentations, 'isActive').mockImplementation((kind) => kind === 'document');
    vi.spyOn(Presentations, 'getPresenterId').mockReturnValue(presenter);
    const stop = vi.spyOn(Presentations, 'stop').mockReturnValue();
    const begin = vi.spyOn(MediaActions, 'startScreenSharing').mockReturnValue(undefined as never);
    const ask = vi.spyOn(ModalActions, 'show').mockReturnValue(undefined as never);
    expect(shown(share)).toEqual([true, tooltip, state]);
    share.press();
    // Counts calls in the order stop, begin, ask. In no case may sharing begin right away while
    // something is presented.
    expect([stop, begin, ask].map(({ mock }) => mock.calls.length)).toEqual(
      then === 'asked' ? [0, 0, 1] : [1, 0, 0],
    );
  },
);

it('frees the lock when no answer comes', () => {
  comeIn({}, 'moderator');
  const said = hearCommands();
  toggleLock.press();
  // While the first press waits, look and press agree: neither lets a second request through.
  expect([toggleLock.look()?.isPossible, toggleLock.press()]).toEqual([false, false]);
  // Runs out the wait. The lock hasn't changed by then, so the next press asks for the same thing
  // again and "lock" is heard twice.
  vi.advanceTimersByTime(5_000);
  toggleLock.press();
  expect(said).toEqual(['lock', 'lock']);
  // The second press is still waiting here, so its outcome may be read while the account's data go
  // away, and that must not throw.
  expect(() => dispatch({ type: 'ACCOUNT_SIGN_OUT' })).not.toThrow();
});

// A moderator in a breakout room can only leave it: the end for everybody belongs to the main
// meeting.
it.each([
  [{}, 'moderator', 'button_bar.end_tooltip'],
  [{ is_breakout: true }, 'moderator', 'button_bar.leave_tooltip'],
  [{}, 'participant', 'button_bar.leave_tooltip'],
] as const)('offers the end to those who lead the main meeting: %o, %s', (meeting, role, tooltip) => {
  comeIn(meeting, role);
  expect(leaveMeeting.look()?.tooltip).toBe(tooltip);
});

it('says how many are here only where the site shows it, and in a presentation to those who lead', () => {
  // The command shows a panel, so the test registers one for the list, with empty content.
  SidePanels.add(SidebarTab.PARTICIPANT_LIST, { Content: () => null });
  const flags = ['FEATURE_FLAG_PARTICIPANT_LIST'];
  // The mock reads the array at each call, so a flag pushed later counts from the next look on.
  vi.mocked(Features.enabled).mockImplementation((name) => flags.includes(name));
  const count = () => toggleParticipants.look()?.count;
  comeIn();
  expect(count()).toBeUndefined();
  flags.push('FEATURE_FLAG_SHOW_PARTICIPANT_COUNT');
  expect(count()).toBe(2);
  comeIn({ conference_mode: 'PRESENTATION_MODE' });
  expect(count()).toBeUndefined();
  comeIn({ conference_mode: 'PRESENTATION_MODE' }, 'moderator');
  expect(count()).toBe(2);
  // The host of a webinar decides what its audience is told.
  comeIn({ conference_mode: 'PRESENTATION_MODE', webinar_options: { show_attendee_count: true } });
  // 40 in the audience and the 2 people in the meeting make 42.
  dispatch({ type: 'RECEIVE_ATTENDEE_COUNT', count: 40 });
  expect(count()).toBe(42);
});
