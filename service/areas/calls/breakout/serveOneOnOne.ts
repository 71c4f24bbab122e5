/*
 * A moderator in the main meeting starts a conversation of two in a room beside it, and later
 * decides whether the guest comes in or waits. Both routes pass through leading first and then
 * work on the meeting's open rooms. What they share is a room's person_ids: the first route fills
 * the list, the second cuts it down, and the timer in followRooms moves out those who are no
 * longer on it.
 */
import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { meetingHas, notInPlan } from '../../people/features';
import { isWaiting } from '../meetings/admission';
import { isModerator } from '../meetings/Participant';
import { pushList, pushMeeting, pushParticipants } from '../meetings/pushes';
import { leading } from './leading';
import { openRoom } from './openRoom';
import { belongsTo, isInside, type Room, roomsOf } from './rooms';

const Named = z.object({ breakout_conference_call_id: z.coerce.number().nullish() });
const Pair = Named.extend({ person_id: z.coerce.number() });
const SendingOthers = Named.extend({ waiting_room_allow: z.boolean().default(false) });

type ById = { Params: { id: string } };

/** Conversations of two: with somebody in the meeting, or with somebody who waits at its door. */
export function serveOneOnOne(service: Service): void {
  const { http } = service;

  http.post<ById>('/breakout_admin/:id/one_on_one', ({ session, params, body }) => {
    const { person_id } = Pair.parse(body);
    const { meeting, participant: self } = leading(service, session, params.id);
    const { INSTANT_BREAKOUT, EVENT_CONFERENCES } = FeatureType;
    if (![INSTANT_BREAKOUT, EVENT_CONFERENCES].some((type) => meetingHas(service, meeting, type)))
      throw notInPlan();
    const other = meeting.participants.find(
      (one) => one.person_id === person_id && one !== self && one.is_internet && !one.blocked,
    );
    const isThere = other && (other.viewing_call || other.waits);
    if (!isThere) throw new Refusal(404, 'They are not there.');
    const rooms = roomsOf(service, meeting) ?? [];
    if (rooms.some(({ breakout }) => breakout.kind === 'regular'))
      throw new Refusal(409, 'Breakout rooms are open.');
    const people = [self.person_id, person_id];
    // a conversation that is over keeps nobody from the next one
    const open = rooms.filter(({ breakout }) => !breakout.sends_back);
    // Say moderator 1 talks to 2 from the door, so the list is [1, 2]. Asking for 3, who waits
    // too, makes it [1, 2, 3] in the same room. Were 3 already in the meeting, the answer would be
    // 409, because 1 still belongs to an open room.
    const own = open.find((room) => belongsTo(room, self.person_id));
    // whoever talks to those at the door one after the other has them come in
    if (own && own.breakout.kind === 'waiting' && isWaiting(other)) own.breakout.person_ids.push(person_id);
    else if (open.some((room) => people.some((person) => belongsTo(room, person))))
      throw new Refusal(409, 'They are in another room.');
    else
      openRoom(service, meeting, `${self.name}, ${other.name}`, {
        kind: isWaiting(other) ? 'waiting' : 'instant',
        person_ids: people,
      });
    pushParticipants(service, meeting, [self, other]);
    pushMeeting(service, meeting);
    return {};
  });

  /** Lets those in whom a moderator has spoken to, or has them wait again. */
  http.post<ById>('/breakout_admin/:id/send_others_to_primary', ({ session, params, body }) => {
    const { breakout_conference_call_id: id, waiting_room_allow: isAllowed } = SendingOthers.parse(body);
    const { meeting, participant } = leading(service, session, params.id);
    // A regular room must not match, since its whole list would shrink to the caller below.
    const room = roomsOf(service, meeting)?.find(
      (one): one is Room => one.id === id && one.breakout.kind !== 'regular',
    );
    // A moderator who is still on the way in counts as inside.
    if (!room || !isInside(room, participant.person_id)) throw new Refusal(404, 'There is no such room.');
    // This has to be read before person_ids is cut down, or nobody would be found.
    const others = meeting.participants.filter((one) => belongsTo(room, one.person_id) && !isModerator(one));
    // Somebody admitted on visit 3 gets last_open_visit 4, the number after their present visit;
    // for those who wait again the field stays as it was.
    for (const one of others)
      Object.assign(one, {
        waits: false,
        waiting_room_status: isAllowed ? WaitingRoomStatus.ADMITTED : WaitingRoomStatus.WAITING,
        ...(isAllowed && { last_open_visit: one.visit + 1 }),
      });
    // The others now fail mayBeIn, and the timer takes out whoever is still inside more than 8
    // seconds after it first noticed them.
    room.breakout.person_ids = [participant.person_id];
    pushParticipants(service, meeting, others);
    pushList(service, meeting, others);
    pushParticipants(service, room, room.participants);
    return {};
  });
}
