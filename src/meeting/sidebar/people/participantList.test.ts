/*
 * Checks whom ParticipantListStore lists and in what order, whom a search finds, and who counts as
 * waiting. A test starts from a newly opened meeting, sends people in through receive, changes one
 * through update where a hand or the viewer's role matters, and reads the store back as names or
 * counts. Person 1 is the viewer, so a new role for id 1 changes what the viewer gets to see.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { PhoneNumberDisplay } from '@/core/phone';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { ParticipantListStore } from './ParticipantListStore';

const names = (people: readonly { name: string }[]) => people.map(({ name }) => name);
const listed = (filter?: string, main?: boolean) =>
  names(ParticipantListStore.getJoinedAndInvited(filter, main));

beforeAll(PhoneNumberDisplay.load);
beforeEach(() => openMeeting());

it('lists raised hands first, then who leads, is heard and watches, and last those who are not there', () => {
  const hand = { hand_raised: 5 };
  const away = { on_call_status: 'left_call', viewing_call: false } as const;
  receive(
    person(1, { name: 'me' }),
    person(2, { name: 'watches', on_call_status: 'never_on_call' }),
    person(3, { name: 'left', ...away }),
    person(4, { name: 'moderator', role: 'moderator' }),
    person(5, { name: 'hand', ...hand }),
    person(6, { name: 'invited', ...away, on_call_status: 'never_on_call', rsvp: 'invited' }),
    person(7, { name: 'blocked', ...away, blocked: true }),
    person(8, { name: 'hand of a moderator', role: 'organizer', ...hand }),
    person(9, { name: 'recorder', recorder: true }),
    person(10, { name: 'stranger', ...away, on_call_status: 'never_on_call' }),
    person(11, { name: 'audience', streaming: true, on_call_status: 'streaming_call' }),
    person(12, { name: 'other room', meeting_id: 8 }),
  );
  // Four of the twelve are left out: the recorder, the one with streaming set, the one whose
  // meeting_id is 8, and the stranger, who differs from the invited one just by having no rsvp.
  expect(listed()).toEqual([
    'hand of a moderator',
    'hand',
    'moderator',
    'me',
    'watches',
    'blocked',
    'left',
    'invited',
  ]);
  // A hand of 9 goes ahead of the two at 5, though person 4 stood third before.
  update({ id: 4, msg_type: 'partial', hand_raised: 9 });
  expect(listed().slice(0, 3)).toEqual(['moderator', 'hand of a moderator', 'hand']);
});

it('finds people by what the viewer sees of their names', () => {
  const e164_ani = '+12025550143';
  const people = [
    person(2, { name: 'Joanne' }),
    person(3, { name: 'Bob' }),
    person(4, { name: e164_ani, e164_ani, is_internet: false }),
  ];
  receive(person(1), ...people);
  const found = () => ['ANN', '555-0', '0143', '****'].map((text) => listed(text).length);
  // To an ordinary viewer the number is masked, so '****' finds it and '0143' doesn't; for a
  // moderator it is the reverse. '555-0' can match just the formatted number, as the raw one has
  // no dash.
  expect(found()).toEqual([1, 0, 0, 1]);
  update({ id: 1, msg_type: 'partial', role: 'moderator' });
  expect(found()).toEqual([1, 1, 1, 0]);
});

it('tells who waits at the door, and who of them has said something about themselves', () => {
  const waiting = { waiting_room_status: 1, viewing_call: false, on_call_status: 'never_on_call' } as const;
  receive(
    person(1, { role: 'organizer' }),
    person(2, waiting),
    person(3, { ...waiting, registration_answers: ['', 'From Lisbon'] }),
    person(4, { ...waiting, registration_answers: ['', ' '] }),
    person(5, { ...waiting, is_internet: false }),
    person(6, { waiting_room_status: 2 }),
    person(7, { ...waiting, waiting_room_status: 4, twin_in_breakout: true }),
    person(8, { twin_in_waiting_room_breakout: true }),
    person(9, { ...waiting, waiting_room_status: 3 }),
    person(10, { ...waiting, waiting_room_status: 2, twin_in_breakout: true }),
  );
  // Persons 5 and 7 are missing here, yet they are in the counts below, which give the screened
  // first: person 3 alone has an answer that isn't blank, and 2, 4, 5, 7 and 8 make five.
  expect(names(ParticipantListStore.getWaitingRoom())).toEqual([
    'Person 8',
    'Person 2',
    'Person 3',
    'Person 4',
  ]);
  // telephones and those who are spoken to in another room count, but are not let in from here
  expect(ParticipantListStore.getWaitingScreenedStatus()).toEqual([1, 5]);
  // whoever was turned away can still be let in, and whom a host has let in may still talk in another room
  expect(listed()).toEqual(['Person 1', 'Person 6', 'Person 9', 'Person 10']);
  expect([listed('', true), ParticipantListStore.getWaitingScreenedStatus(true)]).toEqual([[], [0, 0]]);
});
