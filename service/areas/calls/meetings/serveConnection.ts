/*
 * Registers the routes a meeting page calls to get connected: the participant list, the start
 * time, a prompt sound, the media configuration and a sink for statistics. Routes about a meeting
 * first turn the session into its own visit with ownVisit, which refuses whoever has no place
 * there. The participant list and the media configuration then also test the passcode and the
 * visit's validity before they answer.
 */
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { mediaConfiguration, testConfiguration } from '../signalling';
import { hasPassed } from './admission';
import { mediaRoom } from './attendance';
import { onAirSince } from './onAir';
import { isModerator } from './Participant';
import { hears, isValid, participantList } from './pushes';
import { ownVisit } from './visits';

type Query = Record<string, string | undefined>;
type ById = { Params: { id: string } };

/** What a page asks for to be connected: who is there, since when, and where its media go. */
export function serveConnection(service: Service): void {
  const { http, data, limits } = service;

  http.get('/participants', ({ session, query }) => {
    const visit = ownVisit(service, session, (query as Query).conference_call_id);
    if (!hasPassed(visit.meeting, visit.participant))
      throw new Refusal(403, 'This meeting asks for a passcode.');
    // Who was invited and hasn't come yet has no visit that could have ended.
    if (visit.number > 0 && !isValid(visit)) throw new Refusal(403, 'You were removed from this meeting.');
    return participantList(service, visit);
  });
  http.get<ById>('/timer/:id', ({ session, params, query }) => {
    const { meeting } = ownVisit(service, session, params.id);
    // Only the exact text "true" asks for the time on air. Without such a time the answer falls
    // back to the start of the meeting.
    const began = (query as Query).webinar === 'true' ? onAirSince(meeting) : undefined;
    return { start_time: began ?? meeting.started_at };
  });

  http.get('/sipgw/get_prompt_url/:id', (_, reply) =>
    reply.type('application/json').send('"/sounds/entry_chime.mp3"'),
  );

  http.get('/config/web_phone', ({ session, query, ip }) => {
    const { participant_id, resource } = query as Query;
    // Counted before the test configuration is looked up, so a request that turns out to be no
    // test uses up the allowance too.
    if (resource !== undefined) limits.count(`connection tests from ${ip}`, 120, 600);
    const test = testConfiguration(service, resource);
    if (test) return { video: test };
    // The page sends only a participant id, as text, so the meeting is found through it: 17
    // matches "17". Without an id nothing matches.
    const meeting = data.meetings.find(({ participants }) =>
      participants.some(({ id }) => String(id) === participant_id),
    );
    const visit = ownVisit(service, session, meeting?.id);
    const { participant } = visit;
    // The session may own another participant of the same meeting than the one it names, so the
    // ids are compared first. The passcode and the visit are looked at only after that.
    if (String(participant.id) !== participant_id || !hasPassed(meeting!, participant) || !isValid(visit))
      throw new Refusal(403, 'You have not been admitted yet.');
    // whoever still waits asks again when they are let in
    const identity = hears(visit) && {
      room: mediaRoom(meeting!),
      participantId: participant.id,
      name: participant.name,
      role: isModerator(participant) ? ('moderator' as const) : ('participant' as const),
      gateway: false,
      recorder: participant.recorder,
      visit: visit.number,
    };
    // Whoever doesn't hear the others yet gets a configuration without an identity; the false left
    // by hears becomes undefined here.
    return { video: mediaConfiguration(service, identity || undefined) };
  });

  // The engine's figures: good to have on the wire, kept nowhere.
  http.post<{ Params: { token: string } }>(
    '/media_statistics/:token',
    { config: { csrf: false } },
    ({ params }, reply) => {
      if (service.tokens.read('media statistics', params.token) === undefined)
        throw new Refusal(403, 'This address has expired.');
      return reply.status(204).send();
    },
  );
}
