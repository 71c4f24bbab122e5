import { shuffle } from 'es-toolkit';
import type { BreakoutRoom } from './BreakoutRoom';

export type Plan = readonly BreakoutRoom[];

export const FEWEST = 2;
export const MOST = 50;
/** The main room's place among the others. */
export const MAIN = -1;

export const clampCount = (count: number) => Math.min(MOST, Math.max(FEWEST, Math.round(count)));

/** Everybody who is in no room of the plan. */
export function unassigned(plan: Plan, everybody: Iterable<number>): readonly number[] {
  const assigned = new Set(plan.flatMap(({ person_ids }) => person_ids));
  return [...everybody].filter((id) => !assigned.has(id));
}

/** Adds empty rooms, each with the next number that no other has. */
export function addRooms(plan: Plan, count: number): Plan {
  const names = new Set(plan.map(({ name }) => name));
  const added: BreakoutRoom[] = [];
  for (let number = plan.length + 1; added.length < count; number++) {
    const name = `Room ${number}`;
    if (!names.has(name)) added.push({ name, person_ids: [], new: true });
  }
  return [...plan, ...added];
}

/** Spreads people who are in no room yet by chance, so that all rooms become equally large. */
export function fillRooms(
  plan: Plan,
  everybody: readonly number[],
  mix: (ids: number[]) => number[] = shuffle,
): Plan {
  const pool = mix([...unassigned(plan, everybody)]);
  const size = Math.max(Math.ceil(everybody.length / plan.length), 2);
  return plan.map((room) => {
    const added = pool.splice(0, Math.max(0, size - room.person_ids.length));
    return added.length > 0 ? { ...room, person_ids: [...room.person_ids, ...added] } : room;
  });
}

/** Puts a person into the room at this place, or back into the main one. Unchanged rooms stay the same object. */
export function movePerson(plan: Plan, person: number, place: number): Plan {
  if (plan[place]?.person_ids.includes(person)) return plan;
  return plan.map((room, index) => {
    const others = room.person_ids.includes(person)
      ? room.person_ids.filter((id) => id !== person)
      : room.person_ids;
    const person_ids = index === place ? [...others, person] : others;
    return person_ids === room.person_ids ? room : { ...room, person_ids };
  });
}

export const renameRoom = (plan: Plan, place: number, name: string): Plan =>
  plan.map((room, index) => (index === place ? { ...room, name } : room));
export const removeRoom = (plan: Plan, place: number): Plan => plan.filter((_, index) => index !== place);

const roomOf = (plan: Plan, person: number) => plan.find(({ person_ids }) => person_ids.includes(person));

/** Leaves people where another moderator has put them meanwhile, unless the host has moved them since they `began`. */
export function withOthersMoves(plan: Plan, began: Plan, open: Plan): Plan {
  const isOpen = (id: number | undefined) => open.some((room) => room.id === id);
  return [...new Set([...plan, ...open].flatMap(({ person_ids }) => person_ids))].reduce((moved, person) => {
    const planned = roomOf(plan, person);
    const isMine = planned?.id !== roomOf(began, person)?.id || (planned && !isOpen(planned.id));
    if (isMine) return moved;
    const now = roomOf(open, person)?.id;
    return movePerson(moved, person, now === undefined ? MAIN : moved.findIndex(({ id }) => id === now));
  }, plan);
}

/** A room that has closed while its host was planning is opened anew. */
export const withoutClosed = (plan: Plan, open: Plan): Plan =>
  plan.map(({ id, ...room }) =>
    id === undefined || open.some((one) => one.id === id) ? { id, ...room } : { ...room, new: true },
  );
