/*
 * Checks which commands participantCommands offers for various people, depending on the viewer's
 * role, and when a room for two can be opened. Each test fills the meeting through receive and
 * then asks the commands' look() directly, without drawing anything. Person 1 is the viewer, the
 * others are those acted upon.
 */
import { beforeEach, expect, it } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { participantCommands } from './participantCommands';

beforeEach(() => {
  openMeeting();
  FeatureActions.enable('FEATURE_FLAG_VIDEO');
});

/**
 * Turns 'participants.kick' into 'kick'. A command that isn't offered gives an empty array, which
 * flatMap drops, so the result follows the order of participantCommands.
 */
const offered = (id: number) =>
  participantCommands.flatMap((command) => command.look(id)?.label.replace(/^participants\./, '') ?? []);

const guest = person(2);
const people = [
  guest,
  person(3, { role: 'moderator', hand_raised: 1 }),
  person(4, { role: 'organizer' }),
  person(5, { waiting_room_status: 2 }),
  person(6, { blocked: true, on_call_status: 'left_call', viewing_call: false }),
  person(7, { is_internet: false, name: 'Unknown Caller' }),
  person(8, { on_call_status: 'never_on_call', viewing_call: false, rsvp: 'invited' }),
];

// Only the ids named in a row are checked, so the organizer's row says nothing of persons 4 to 8.
// An empty array means that no command may be offered.
it.each([
  ['participant', { 2: ['pin_video'], 3: ['pin_video'], 6: [], 7: ['pin_video'], 8: [] }],
  [
    'moderator',
    {
      2: ['spotlight', 'pin_video', 'kick'],
      3: ['lower_hand', 'spotlight', 'pin_video'],
      4: ['spotlight', 'pin_video'],
      5: ['spotlight', 'pin_video', 'send_back_to_waiting_room', 'kick'],
      6: ['unblock'],
      7: ['spotlight', 'pin_video', 'switch_to_video', 'kick'],
      8: [],
    },
  ],
  [
    'organizer',
    {
      2: ['make_moderator', 'spotlight', 'pin_video', 'kick'],
      3: ['lower_hand', 'make_participant', 'spotlight', 'pin_video'],
    },
  ],
] as const)('a %s can do no more with others than they may', (role, expected) => {
  receive(person(1, { role }), ...people);
  // Object.keys gives strings, hence Number(id) for the lookup. The order within each array counts
  // for toEqual, so moving a command in the menu changes what is expected here.
  expect(Object.fromEntries(Object.keys(expected).map((id) => [id, offered(Number(id))]))).toEqual(expected);
});

it('offers a room for two only where there are such rooms, and not beside others', () => {
  receive(person(1, { role: 'moderator' }), guest);
  FeatureActions.enable('FEATURE_FLAG_INSTANT_BREAKOUT');
  // A function and not a value, since the answer has to be read anew after each change to the
  // meeting.
  const look = () =>
    participantCommands.map((command) => command.look(2)).find((one) => one?.icon === 'one-on-one');
  expect(look()).toMatchObject({ isPossible: true });
  receive({ ...guest, is_internet: false });
  expect(look(), 'a telephone stays where it is').toBeUndefined();
  // Undoes the step before; otherwise the command would still be missing on account of the
  // telephone, and the next check couldn't see it.
  receive({ ...guest, is_internet: true });
  dispatch({
    type: 'RECEIVE_CONFERENCE_CALL',
    conferenceCall: { id: 7, regular_breakout_open: true, participant: { participant_id: 1 } },
  });
  // With other breakout rooms open the command stays on offer but can't be used, and its tooltip
  // says why, unlike the telephone, for which it is gone.
  expect(look()).toMatchObject({ isPossible: false, tooltip: 'participants.instant_breakout.disabled' });
  // The setup above names only the video flag, so this one is switched off again by the test that
  // needed it.
  FeatureActions.disable('FEATURE_FLAG_INSTANT_BREAKOUT');
});
