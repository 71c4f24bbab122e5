import type { FastifyRequest } from 'fastify';
import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { Extensions } from '../../../ground/Extensions';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { isWaiting, needsAdmission } from './admission';
import { changeRole, endLeftCall, hasJustLeft } from './attendance';
import { meetingByCode, meetingById } from './findMeeting';
import { opensAsModerator, readJoinKey } from './keys';
import type { Meeting } from './Meeting';
import { meetingDocument, visitDocument } from './meetingDocument';
import { isModerator } from './Participant';
import { forgetPassersBy } from './passersBy';
import { pushParticipants } from './pushes';
import { openVisit, ownVisit, participantOf } from './visits';

type Query = Record<string, string | undefined>;

/** What an organizer gets to change what they have planned, by the id of a meeting or of a series. */
export const plannedDocuments = new Set<
  (service: Service, session: Session, id: unknown) => object | undefined
>();
/** Other areas put people on a meeting's list here when they come by its number, or refuse them. */
export const sideDoors = new Extensions<(meeting: Meeting, session: Session) => void>();

/** What visitors learn of a webinar, by what names it in the address where they register. */
export const registrationDocuments = new Extensions<(id: unknown) => object>();

/** Opening a meeting: by its number, or by an invitation's key. */
export function serveEntrance(service: Service): void {
  const { http, limits, sessions } = service;

  function open(request: FastifyRequest, meeting: Meeting | undefined) {
    if (!meeting) throw new Refusal(404, 'There is no such meeting.');
    const query = request.query as Query;
    // Only our own pages take a place in the meeting; others learn what the code's holder may know.
    if (!sessions.mayChange(request)) return { ...meetingDocument(service, meeting), agenda: null };
    const visit = openVisit(service, request.session, meeting);
    forgetPassersBy(service, meeting);
    const { participant } = visit;
    // whoever was removed with a key comes back as anybody does
    const wasRemoved = participant.first_valid_visit > 1;
    const isPromoted =
      !wasRemoved &&
      !participant.is_demoted &&
      !isModerator(participant) &&
      opensAsModerator(service, meeting, query.moderator_token);
    if (isPromoted) changeRole(service, meeting, participant, 'moderator');
    if (!meeting.locked || hasJustLeft(participant)) participant.last_open_visit = visit.number;
    const { waiting_room_status: status } = participant;
    const waits = needsAdmission(meeting, participant);
    // and whom a host has sent out waits, whatever has led them in
    const wasSentOut = isWaiting(participant) && participant.last_viewed_call > 0;
    const invitation = wasRemoved || wasSentOut ? undefined : readJoinKey(service, meeting, query.join_token);
    if (invitation) {
      participant.passed = true;
      // with an account they are the one who was called
      if (invitation.telephone !== participant.id)
        participant.source_id = invitation.telephone ?? participant.source_id;
      participant.waiting_room_status = waits ? WaitingRoomStatus.ADMITTED : null;
      // whoever comes over from the phone is in already
      if (invitation.telephone !== null) participant.last_open_visit = visit.number;
    } else if (
      isPromoted ||
      (isModerator(participant) && !isWaiting(participant)) ||
      (!waits && !meeting.started_at)
    )
      participant.waiting_room_status = null;
    // whom a host has sent out waits, in a meeting without a waiting room too
    else if (status === WaitingRoomStatus.LEFT || (status === null && waits))
      participant.waiting_room_status = WaitingRoomStatus.WAITING;
    service.save();
    pushParticipants(service, meeting, [participant]);
    return visitDocument(service, visit, `${request.protocol}://${request.host}`);
  }

  http.get<{ Params: { pin: string } }>('/conf/fetch/:pin', (request) => {
    const { pin } = request.params;
    const found = meetingByCode(service, pin);
    const isAnother = found && sessions.mayChange(request) && endLeftCall(service, found);
    const meeting = isAnother ? meetingByCode(service, pin) : found;
    // whoever knows this meeting isn't looking for others, however often they ask whether it has begun
    const isKnown = meeting && participantOf(meeting, request.session);
    if (!isKnown) limits.count(`access codes from ${request.ip}`, 600, 600);
    return open(request, meeting);
  });
  // Ids only let in people who are on the meeting's list already: they can be guessed.
  http.get('/conf/fetch', (request) => {
    const { conference_call_id: id, webinar_registration } = request.query as Query;
    if (webinar_registration) for (const show of registrationDocuments.of(service)) return show(id);
    const meeting = meetingById(service, id);
    if (meeting && sessions.mayChange(request))
      for (const open of sideDoors.of(service)) open(meeting, request.session);
    return open(request, meeting && participantOf(meeting, request.session) ? meeting : undefined);
  });
  http.get('/conf/show_conference', (request) => {
    const { id, include_call_schedule } = request.query as Query;
    if (include_call_schedule)
      for (const show of plannedDocuments) {
        const found = show(service, request.session, id);
        if (found) return found;
      }
    const { meeting, participant, number } = ownVisit(service, request.session, id);
    return visitDocument(service, { meeting, participant, number }, `${request.protocol}://${request.host}`);
  });
}
