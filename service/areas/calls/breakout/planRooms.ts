import { z } from 'zod';
import { plainLine } from '../../../../src/core/validation';
import { beginningOf } from '../../../ground/beginningOf';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../meetings/Meeting';
import { isModerator } from '../meetings/Participant';
import { pushMeeting, pushParticipants } from '../meetings/pushes';
import { openRoom } from './openRoom';
import { type Room, regularRooms } from './rooms';

const MOST = 50;

export const Plan = z.object({
  rooms: z
    .array(
      z.object({
        id: z.number().nullish(),
        name: z
          .string()
          .transform((name) => plainLine(beginningOf(name, 100)))
          .default(''),
        person_ids: z.array(z.number()).max(1000),
      }),
    )
    .max(MOST),
});

/** Moderators go where they like: while one is in a room, nobody can put them elsewhere. */
const lockedIn = ({ participants }: Room) =>
  participants.filter((one) => isModerator(one) && one.viewing_call).map(({ person_id }) => person_id);

export const roomDocument = (room: Room) => {
  const locked_person_ids = lockedIn(room);
  return {
    id: room.id,
    name: room.subject,
    person_ids: [...new Set([...room.breakout.person_ids, ...locked_person_ids])],
    locked_person_ids,
    closing: room.breakout.closes_at !== null,
    help_requested: room.breakout.help !== null,
  };
};

/**
 * Opens the new rooms, and puts people where the plan has them. Rooms that it doesn't name stay as they are: another
 * moderator may have opened them meanwhile. Whoever is asked elsewhere hears of it at once.
 */
export function planRooms(service: Service, primary: Meeting, { rooms }: z.infer<typeof Plan>): void {
  const open = regularRooms(service, primary);
  if (open.some(({ breakout }) => breakout.closes_at !== null))
    throw new Refusal(409, 'The rooms are closing.');
  const added = rooms.filter(({ id }) => !open.some((room) => room.id === id));
  if (added.some(({ id }) => id)) throw new Refusal(409, 'A room of this plan is closed.');
  if (open.length + added.length > MOST) throw new Refusal(422, `There can be ${MOST} rooms at most.`);

  const known = new Set(primary.participants.filter((one) => !one.recorder).map((one) => one.person_id));
  const placed = new Set(open.flatMap(lockedIn));
  // Whoever plans the first rooms doesn't know those that another moderator has just opened: people stay in them.
  const isLate = open.length > 0 && rooms.every(({ id }) => !id);
  if (isLate) for (const { breakout } of open) for (const person of breakout.person_ids) placed.add(person);
  /** Each person has one place: the first that names them. */
  const place = (ids: readonly number[]) =>
    ids.filter((id) => known.has(id) && !placed.has(id) && placed.add(id));
  const plans = rooms
    .map((room) => ({ ...room, wanted: room.person_ids.length, person_ids: place(room.person_ids) }))
    .filter(({ wanted, person_ids }) => !(isLate && wanted > 0 && person_ids.length === 0));
  const moved = new Set(plans.flatMap(({ person_ids }) => person_ids));
  for (const room of open) {
    const plan = plans.find(({ id }) => id === room.id);
    room.breakout.person_ids =
      plan?.person_ids ?? room.breakout.person_ids.filter((person) => !moved.has(person));
    touch(room);
  }
  let number = open.length;
  for (const { id, name, person_ids } of plans)
    if (!id) {
      number += 1;
      openRoom(service, primary, name || `Room ${number}`, { kind: 'regular', person_ids });
    }

  for (const room of open) pushParticipants(service, room, room.participants);
  pushParticipants(service, primary, primary.participants);
  pushMeeting(service, primary);
}
