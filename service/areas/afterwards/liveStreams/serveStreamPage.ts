import type { FastifyRequest } from 'fastify';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { isAudience, maySitBeside } from '../../calls/meetings/admission';
import { meetingByCode } from '../../calls/meetings/findMeeting';
import type { Meeting } from '../../calls/meetings/Meeting';
import { visitDocument } from '../../calls/meetings/meetingDocument';
import { pagesOf } from '../../calls/meetings/openPages';
import { isModerator, type Participant } from '../../calls/meetings/Participant';
import { forgetPassersBy } from '../../calls/meetings/passersBy';
import { openVisit, participantOf, type Visit } from '../../calls/meetings/visits';
import { owesRegistration, registrationUrl, webinarDocument } from '../../planning/webinars/registration';
import { seatOf } from '../../planning/webinars/seats';

/** The page of a stream: whoever opens it watches the meeting. */
export function serveStreamPage(service: Service): void {
  const { http, limits, sessions } = service;

  /** From now on this browser is the person who has registered. */
  function takeSeat({ session }: FastifyRequest, meeting: Meeting, key: string | undefined) {
    const own = participantOf(meeting, session);
    if (own && !owesRegistration(meeting, own)) return own;
    const seat = seatOf(service, meeting, key);
    if (!seat) return own;
    // they had only looked at the stage's door before
    if (own) Object.assign(own, { account_id: null, session_key: '' });
    if (session.accountId === undefined) seat.session_key = session.key;
    else seat.account_id = session.accountId;
    return seat;
  }

  /** Whether they have turned away from the door of a webinar's stage: nobody reads along there, or votes. */
  const hasLeftDoor = (meeting: Meeting, one: Participant) =>
    meeting.is_webinar &&
    isAudience(one) &&
    !one.watches &&
    one.inside === 0 &&
    pagesOf(service, one).length === 0;

  /** Lets a person watch. Those who have a seat in the meeting keep it, and their other pages go on. */
  function watch(session: Session, meeting: Meeting, known: Participant | undefined): Visit {
    const isNew = !known || known.visit === 0 || hasLeftDoor(meeting, known);
    const participant = isNew ? openVisit(service, session, meeting).participant : known;
    if (isNew && !isModerator(participant)) participant.watches = true;
    forgetPassersBy(service, meeting);
    // whoever was removed and comes anew may watch again; to keep them out there is the block
    participant.visit = Math.max(participant.visit, participant.first_valid_visit);
    service.save();
    return { meeting, participant, number: participant.visit };
  }

  http.get<{ Params: { pin: string }; Querystring: { participant_key?: string } }>(
    '/livestream/:pin/fetch',
    (request) => {
      const { session, params, query, ip } = request;
      const meeting = meetingByCode(service, params.pin);
      // hundreds who wait for it in one house ask again and again
      if (!meeting || !participantOf(meeting, session)) limits.count(`access codes from ${ip}`, 600, 600);
      if (!meeting) throw new Refusal(404, 'There is no such meeting.');
      const isOurs = sessions.mayChange(request);
      const known = isOurs ? takeSeat(request, meeting, query.participant_key) : undefined;
      const brief = { ...webinarDocument(service, meeting), is_webinar: meeting.is_webinar };
      // Who hasn't registered is told where to.
      if (owesRegistration(meeting, known))
        return { ...brief, webinar_registration_url: registrationUrl(service, meeting) };
      if (!isOurs) return brief;
      const visit = watch(session, meeting, known);
      const { participant, ...document } = visitDocument(
        service,
        visit,
        `${request.protocol}://${request.host}`,
      );
      const { token, ...identity } = participant!;
      const readsAlong = !visit.participant.watches || maySitBeside(meeting, visit.participant);
      return {
        ...document,
        agenda: meeting.is_webinar ? meeting.agenda : null,
        webinar_options: meeting.plan?.webinar_options ?? {},
        is_blocked: visit.participant.blocked,
        participant: { ...identity, ...(readsAlong && token && { token }) },
      };
    },
  );
}
