/*
 * Two routes let somebody who sits in a breakout room call for a moderator and take that call
 * back. Both are given the main meeting's id, find the caller's room through ownRoom, and leave
 * the rest to askForHelp and endHelp, which set or clear the room's help entry and tell the
 * moderators. The room is found by the caller's session, so a number in the body can only narrow
 * the search.
 */
import { z } from 'zod';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { ownVisit, participantOf } from '../meetings/visits';
import { askForHelp, endHelp } from './help';
import { roomsOf } from './rooms';

const Named = z.object({ breakout_conference_call_id: z.coerce.number().nullish() });

type ById = { Params: { id: string } };

/** Calls for a moderator's help from within a room. */
export function serveHelp(service: Service): void {
  const { http, sessions } = service;

  /** The open room that the caller sits in. */
  function ownRoom(session: Session, id: string, named?: number | null) {
    const { meeting } = ownVisit(service, session, id);
    for (const room of roomsOf(service, meeting) ?? []) {
      const participant = participantOf(room, session);
      // With no number, or 0, the first open room that the caller is inside is taken.
      if (participant?.inside && (!named || room.id === named))
        return { primary: meeting, room, participant };
    }
    throw new Refusal(403, 'You are not in this room.');
  }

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
    // When no call is open endHelp returns early, so cancelling twice tells nobody a second time.
    endHelp(service, primary, touch(room));
    service.save();
    return {};
  });
}
