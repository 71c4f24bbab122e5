import { perService } from '../../../ground/perService';
import type { Service } from '../../../ground/service';
import { isOver, type Meeting } from '../meetings/Meeting';
import { isModerator, type Participant } from '../meetings/Participant';

declare module '../meetings/Meeting' {
  interface Meeting {
    /** The meeting beside which this room lies, and the room's part in it; absent on all other meetings. */
    breakout?: Breakout;
  }
}

/** What makes a meeting a room of another one. */
export interface Breakout {
  primary_id: number;
  /** "instant": for two, opened on the fly. "waiting": the same, with somebody who waits to be let in. */
  kind: 'regular' | 'instant' | 'waiting';
  /** Who belongs there. Moderators may join every regular room. */
  person_ids: number[];
  /** When everybody is sent back, in milliseconds; null while it stays open. */
  closes_at: number | null;
  /** Everybody is on their way back. */
  sends_back?: boolean;
  /** Who has asked the moderators to come. */
  help: { person_id: number; name: string } | null;
}
type Books = Pick<Service, 'cable' | 'data'>;
export type Room = Meeting & { breakout: Breakout };

export const isRoom = (meeting: Meeting): meeting is Room => meeting.breakout !== undefined;

/** The open rooms of each meeting that has or had some since the service began: each participant is looked up there. */
const byMeeting = perService(({ data }: Books) => {
  const rooms = new Map<number, Room[]>();
  for (const meeting of data.meetings) if (isRoom(meeting) && !isOver(meeting)) hold(rooms, meeting);
  return rooms;
});
const hold = (rooms: Map<number, Room[]>, room: Room) =>
  rooms.set(room.breakout.primary_id, [...(rooms.get(room.breakout.primary_id) ?? []), room]);

export const holdRoom = (service: Books, room: Room) => hold(byMeeting(service), room);
export function dropRoom(service: Books, room: Room): void {
  const { primary_id } = room.breakout;
  const others = (byMeeting(service).get(primary_id) ?? []).filter((one) => one !== room);
  byMeeting(service).set(primary_id, others);
}

/** The open rooms of a meeting; nothing when it never had any. */
export const roomsOf = (service: Books, { id }: Meeting): readonly Room[] | undefined =>
  byMeeting(service).get(id);
export const regularRooms = (service: Books, meeting: Meeting) =>
  (roomsOf(service, meeting) ?? []).filter(({ breakout }) => breakout.kind === 'regular');
export const allRooms = (service: Books) => [...byMeeting(service).values()].flat();

export const belongsTo = ({ breakout }: Room, person: number) => breakout.person_ids.includes(person);

/** Whether somebody may be in a room: moderators go everywhere but into a conversation of two. */
export const mayBeIn = (room: Room, participant: Pick<Participant, 'person_id' | 'role'>) =>
  belongsTo(room, participant.person_id) || (room.breakout.kind === 'regular' && isModerator(participant));

/** Whether somebody is in a room, or on their way in. */
export const isInside = ({ participants }: Meeting, person: number) =>
  participants.some(
    (one) =>
      one.person_id === person &&
      (one.viewing_call || (one.visit > 0 && one.on_call_status === 'never_on_call')),
  );
