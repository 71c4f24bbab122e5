import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { defineArea } from '../../../ground/area';
import { Extensions } from '../../../ground/Extensions';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import { meetingHas, notInPlan } from '../../people/features';
import { isWaiting } from '../meetings/admission';
import { sideDoors } from '../meetings/entrance';
import { isModerator } from '../meetings/Participant';
import { hears, pushList, pushMeeting, pushParticipants } from '../meetings/pushes';
import { ownVisit, participantOf, type Visit } from '../meetings/visits';
import { admitToRoom } from './door';
import { addFields } from './fields';
import { followRooms } from './followRooms';
import { askForHelp, endHelp } from './help';
import { showMainPeople } from './mainPeople';
import { openRoom, sendBack } from './openRoom';
import { Plan, planRooms, roomDocument } from './planRooms';
import { belongsTo, isInside, isRoom, type Room, regularRooms, roomsOf } from './rooms';

/** People have this long to finish their sentence. */
const CLOSING_MS = 60_000;

const Named = z.object({ breakout_conference_call_id: z.coerce.number().nullish() });
const Closing = Named.extend({ instant_breakout: z.boolean().default(false) });
const Pair = Named.extend({ person_id: z.coerce.number() });
const SendingOthers = Named.extend({ waiting_room_allow: z.boolean().default(false) });
const Words = z.object({ content: z.string().trim().min(1).max(5_000) });

type ById = { Params: { id: string } };

/** What a moderator says to all rooms: the chat writes it into each, in the moderator's name. */
export const announcements = new Extensions<(visit: Visit, content: string) => void>();

addFields();

/**
 * The rooms that a meeting is split into. Each is a meeting of its own, with its own media and chat; the number in every
 * address is the main meeting's, and so are the rights.
 */
export default defineArea({
  start(service) {
    const { http, sessions } = service;
    sideDoors.of(service).add((meeting, session) => {
      if (isRoom(meeting)) admitToRoom(service, meeting, session);
    });
    followRooms(service);
    showMainPeople(service);

    function leading(session: Session, id: string) {
      const visit = ownVisit(service, session, id);
      if (isRoom(visit.meeting) || !isModerator(visit.participant) || !hears(visit))
        throw new Refusal(403, 'Only a moderator can do that.');
      return visit;
    }
    const documents = (meeting: Parameters<typeof regularRooms>[1]) =>
      regularRooms(service, meeting).map(roomDocument);

    /** The open room that the caller sits in. */
    function ownRoom(session: Session, id: string, named?: number | null) {
      const { meeting } = ownVisit(service, session, id);
      for (const room of roomsOf(service, meeting) ?? []) {
        const participant = participantOf(room, session);
        if (participant?.inside && (!named || room.id === named))
          return { primary: meeting, room, participant };
      }
      throw new Refusal(403, 'You are not in this room.');
    }

    http.get<ById>('/breakout_admin/:id', ({ session, params }) =>
      documents(leading(session, params.id).meeting),
    );

    http.post<ById>('/breakout_admin/:id/create_or_update', ({ session, params, body }) => {
      const { meeting } = leading(session, params.id);
      if (roomsOf(service, meeting)?.some(({ breakout }) => breakout.kind !== 'regular'))
        throw new Refusal(409, 'A one-on-one meeting is open.');
      // rooms that are open can be changed and closed, whatever the plan is by now
      if (!regularRooms(service, meeting).length && !meetingHas(service, meeting, FeatureType.BREAKOUT_ROOMS))
        throw notInPlan();
      planRooms(service, meeting, Plan.parse(body));
      return documents(meeting);
    });

    http.post<ById>('/breakout_admin/:id/close_all', ({ session, params, body }) => {
      const { breakout_conference_call_id: id, instant_breakout: isInstant } = Closing.parse(body);
      const { meeting, participant } = leading(session, params.id);
      if (isInstant) {
        const room = roomsOf(service, meeting)?.find(
          (one) => one.id === id && one.breakout.kind !== 'regular' && belongsTo(one, participant.person_id),
        );
        if (!room) throw new Refusal(404, 'There is no such room.');
        sendBack(service, room);
        return {};
      }
      for (const room of regularRooms(service, meeting)) {
        room.breakout.closes_at ??= Date.now() + CLOSING_MS;
        pushMeeting(service, room);
      }
      pushMeeting(service, meeting);
      return {};
    });

    http.post<ById>('/breakout_admin/:id/message', ({ session, params, body }) => {
      const { content } = Words.parse(body);
      const { meeting, participant, number } = leading(session, params.id);
      for (const room of [meeting, ...regularRooms(service, meeting)])
        for (const write of announcements.of(service)) write({ meeting: room, participant, number }, content);
      return {};
    });

    http.post<ById>('/breakout_admin/:id/request_help', ({ session, params, body }) => {
      const { breakout_conference_call_id: named } = Named.parse(body);
      const { primary, room, participant } = ownRoom(session, params.id, named);
      service.limits.count(`help in ${room.id} by ${participant.id}`, 20, 300);
      askForHelp(service, primary, touch(room), participant);
      return {};
    });
    http.get<ById>('/breakout_admin/:id/cancel_request_help', (request) => {
      sessions.checkChange(request);
      const { primary, room } = ownRoom(request.session, request.params.id);
      endHelp(service, primary, touch(room));
      service.save();
      return {};
    });

    http.post<ById>('/breakout_admin/:id/one_on_one', ({ session, params, body }) => {
      const { person_id } = Pair.parse(body);
      const { meeting, participant: self } = leading(session, params.id);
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
      const own = rooms.find((room) => belongsTo(room, self.person_id) && !room.breakout.sends_back);
      // whoever talks to those at the door one after the other has them come in
      if (own && own.breakout.kind === 'waiting' && isWaiting(other)) own.breakout.person_ids.push(person_id);
      else if (rooms.some((room) => people.some((person) => belongsTo(room, person))))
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
      const { meeting, participant } = leading(session, params.id);
      const room = roomsOf(service, meeting)?.find(
        (one): one is Room => one.id === id && one.breakout.kind !== 'regular',
      );
      if (!room || !isInside(room, participant.person_id)) throw new Refusal(404, 'There is no such room.');
      const others = meeting.participants.filter(
        (one) => belongsTo(room, one.person_id) && !isModerator(one),
      );
      for (const one of others)
        Object.assign(one, {
          waits: false,
          waiting_room_status: isAllowed ? WaitingRoomStatus.ADMITTED : WaitingRoomStatus.WAITING,
          ...(isAllowed && { last_open_visit: one.visit + 1 }),
        });
      room.breakout.person_ids = [participant.person_id];
      pushParticipants(service, meeting, others);
      pushList(service, meeting, others);
      pushParticipants(service, room, room.participants);
      return {};
    });
  },
});
