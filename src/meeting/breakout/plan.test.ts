/*
 * Checks the pure functions that plan breakout rooms: adding, filling, moving, and merging a plan
 * with what is open by now. People are plain numbers and rooms small literals, so each expected
 * list can be worked out by hand. Where `toBe` is used, the test wants the very same object back,
 * not just an equal one.
 */
import { expect, test } from 'vitest';
import {
  addRooms,
  fillRooms,
  MAIN,
  movePerson,
  type Plan,
  renameRoom,
  unassigned,
  withOthersMoves,
  withoutClosed,
} from './plan';

const people = (count: number) => Array.from({ length: count }, (_, place) => place + 1);
/**
 * Takes the place of the random shuffle, so that the pool is handed out in ascending order.
 */
const inOrder = (ids: number[]) => ids;
const sizes = (plan: Plan) => plan.map(({ person_ids }) => person_ids.length);
const names = (plan: Plan) => plan.map(({ name }) => name);

test('names new rooms as no other is named', () => {
  const three = addRooms([], 3);
  expect(names(three)).toEqual(['Room 1', 'Room 2', 'Room 3']);
  // Counting starts at 4, one past the three rooms; "Room 4" is taken by the renamed one, so the
  // new room becomes "Room 5".
  expect(names(addRooms(renameRoom(three, 2, 'Room 4'), 1))).toEqual([
    'Room 1',
    'Room 2',
    'Room 4',
    'Room 5',
  ]);
});

// A room's size is people divided by rooms, rounded up, but at least 2. 10 over 3 gives 4, so the
// last room gets the 2 left over; 3 over 3 gives 1, raised to 2, so the last stays empty.
test.each([
  [10, 3, [4, 4, 2]],
  [3, 3, [2, 1, 0]],
  [300, 50, Array(50).fill(6)],
])('spreads %i people over %i rooms', (count, rooms, expected) => {
  expect(sizes(fillRooms(addRooms([], rooms), people(count), inOrder))).toEqual(expected);
});

test('leaves those where they are who have a room, and whoever is locked in it', () => {
  const plan: Plan = [
    { id: 7, name: 'A', person_ids: [1, 2, 3, 4], locked_person_ids: [4] },
    { id: 8, name: 'B', person_ids: [] },
  ];
  // The size is 6 / 2 = 3. Room A already holds 4 and takes nobody, and B gets all who are left, 5
  // and 6, though 3 would fit.
  const filled = fillRooms(plan, people(6), inOrder);
  expect(filled).toEqual([plan[0], { id: 8, name: 'B', person_ids: [5, 6] }]);
  expect(filled[0]).toBe(plan[0]);
});

test('moves people between rooms, and touches no other room', () => {
  const plan = fillRooms(addRooms([], 3), people(6), inOrder);
  const moved = movePerson(plan, 1, 1);
  expect(moved.map(({ person_ids }) => person_ids)).toEqual([[2], [3, 4, 1], [5, 6]]);
  expect(moved[2]).toBe(plan[2]);
  expect(unassigned(movePerson(moved, 1, MAIN), people(6))).toEqual([1]);
  expect(movePerson(plan, 1, 0)).toBe(plan);
});

test('keeps where another moderator has put people meanwhile, but for those whom the host has moved', () => {
  const rooms = (...people: number[][]): Plan =>
    people.map((person_ids, place) => ({ id: place + 7, name: `Room ${place}`, person_ids }));
  const began = rooms([1, 2], [3, 4], [5]);
  // The plan is now [2], [3, 4, 1], [5, 6]: only 1 and 6 count as moved by the host.
  const planned = movePerson(movePerson(began, 1, 1), 6, 2);
  // the other one has moved 2, 5 and 6, had 4 back, sent 8 in, and opened a room for 3; room 9 has closed
  const open = [...rooms([1], [2, 6, 8]), { id: 20, name: 'Late', person_ids: [3] }];
  // 1 and 6 stay where the host put them, and 5 stays because its room 9 has closed. 2 and 8
  // follow to room 8. 4 is in no open room and 3 is in room 20, which the plan doesn't know, so
  // both fall out to the main room.
  expect(withOthersMoves(planned, began, open).map(({ person_ids }) => person_ids)).toEqual([
    [],
    [1, 2, 8],
    [5, 6],
  ]);
  expect(withOthersMoves(addRooms([], 2), [], [])).toEqual(addRooms([], 2));
});

test('opens anew what has closed while it was planned', () => {
  const plan: Plan = [
    { id: 7, name: 'A', person_ids: [1] },
    { id: 8, name: 'B', person_ids: [2] },
  ];
  // Room 7 is no longer open, so it loses its id and is marked new; room 8 keeps its id.
  expect(withoutClosed(plan, [{ id: 8, name: 'B', person_ids: [] }])).toEqual([
    { name: 'A', person_ids: [1], new: true },
    { id: 8, name: 'B', person_ids: [2] },
  ]);
});
