import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import { letAllIn, letIn, toggleMute } from '@/meeting/commands';
import { hearCommands, openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { Toasts } from '@/ui/toast';
import { participantCommands } from './participantCommands';

let heard: string[];
beforeEach(() => {
  openMeeting();
  FeatureActions.enable('FEATURE_FLAG_VIDEO');
  vi.useFakeTimers();
  heard = hearCommands();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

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
  expect(Object.fromEntries(Object.keys(expected).map((id) => [id, offered(Number(id))]))).toEqual(expected);
});

it('offers a room for two only where there are such rooms, and not beside others', () => {
  receive(person(1, { role: 'moderator' }), guest);
  FeatureActions.enable('FEATURE_FLAG_INSTANT_BREAKOUT');
  const look = () =>
    participantCommands.map((command) => command.look(2)).find((one) => one?.icon === 'one-on-one');
  expect(look()).toMatchObject({ isPossible: true });
  dispatch({
    type: 'RECEIVE_CONFERENCE_CALL',
    conferenceCall: { id: 7, regular_breakout_open: true, participant: { participant_id: 1 } },
  });
  expect(look()).toMatchObject({ isPossible: false, tooltip: 'participants.instant_breakout.disabled' });
  FeatureActions.disable('FEATURE_FLAG_INSTANT_BREAKOUT');
});

it('says on whom a command had no effect, and keeps quiet where it had', () => {
  const said = vi.spyOn(Toasts, 'error').mockReturnValue(1);
  receive(person(1, { role: 'organizer' }), person(2, { muted: 0 }), person(3, { muted: 0 }));
  expect([toggleMute.press(2), toggleMute.press(2), toggleMute.press(3)]).toEqual([true, false, true]);
  update({ id: 3, msg_type: 'partial', muted: 1 });
  // whatever becomes of it later isn't the doing of this press
  update({ id: 3, msg_type: 'partial', muted: 0 });
  vi.advanceTimersByTime(6_000);
  expect(said.mock.calls.map(([text]) => (text as { props: { values: object } }).props.values)).toEqual([
    { name: 'Person 2' },
  ]);
  expect([heard.length, toggleMute.press(2), heard.length]).toEqual([2, true, 3]);
});

it('lets people in one by one and all together, if there is anybody', () => {
  receive(person(1, { role: 'organizer' }), person(2, { waiting_room_status: 1 }), person(3));
  expect([letIn.press(2), letIn.press(3), letAllIn.press('screened')]).toEqual([true, false, true]);
  update({ id: 2, msg_type: 'partial', waiting_room_status: 2 });
  expect([letIn.press(2), letAllIn.press('all')]).toEqual([false, false]);
  expect(heard).toEqual([
    'waiting_room_allow {"participant_id":2}',
    'waiting_room_allow_all {"screened_only":true,"main":false}',
  ]);
});
