/*
 * Serves the webinar pages over HTTP: the questions, the visitors' registration, and for the
 * organizer the registration address and a table of who has registered. The rules themselves live
 * in the registration functions; the handlers add limits and ownership checks. Loading the module
 * also adds the question ids to meeting documents, while the rest is set up for each service that
 * starts.
 */
import { defineArea } from '../../../ground/area';
import { toCsv } from '../../../ground/csv';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import { registrationDocuments } from '../../calls/meetings/entrance';
import { meetingById } from '../../calls/meetings/findMeeting';
import type { Meeting } from '../../calls/meetings/Meeting';
import { moreMeetingFields } from '../../calls/meetings/meetingDocument';
import { signedIn } from '../../people/accounts/rights';
import {
  QUESTIONS,
  questionsOf,
  Registration,
  register,
  registrationUrl,
  webinarDocument,
  webinarOf,
} from './registration';
import { serveCalendars } from './serveCalendars';

type Query = Record<string, string | undefined>;

moreMeetingFields.add((_, meeting) =>
  meeting.is_webinar ? { registration_questions: questionsOf(meeting) } : {},
);

/** Webinars for those who only watch: how they register, and how they find their seat again. */
export default defineArea({
  start(service) {
    const { http, data, limits } = service;
    registrationDocuments.of(service).add((id) => webinarDocument(service, webinarOf(service, id)));

    // Gives one and the same 404 for an unknown meeting, one that is no webinar and one that
    // belongs to somebody else, so the answer doesn't tell which it was.
    function ownWebinar(session: Session, id: unknown): Meeting {
      const account = signedIn(data, session);
      const meeting = meetingById(service, id);
      if (!meeting?.is_webinar || meeting.organizer_id !== account.id)
        throw new Refusal(404, 'You have no such webinar.');
      return meeting;
    }

    http.get('/registration_questions', () => QUESTIONS);
    http.post('/registration_answers', ({ body, ip, headers }) => {
      // Counted before the body is parsed, so a malformed registration uses up the allowance too.
      limits.count(`registrations from ${ip}`, 60, 600);
      return register(service, Registration.parse(body), headers['accept-language']);
    });

    http.get('/conf/webinar_registration_url', ({ session, query }) => ({
      webinar_registration_url: registrationUrl(service, ownWebinar(session, (query as Query).id)),
    }));

    http.get<{ Params: { id: string } }>(
      '/conf/webinar_registrants_to_csv/:id',
      { config: { page: true } },
      ({ session, params }, reply) => {
        const meeting = ownWebinar(session, params.id);
        // Columns follow the order of QUESTIONS, not the webinar's own: ids [3, 1] give First
        // Name, then Email.
        const questions = QUESTIONS.filter(({ id }) => questionsOf(meeting).includes(id));
        // Participants who never registered give no row. A missing answer becomes an empty cell,
        // which keeps the columns in line; with no registrants, only the heading is left.
        const rows = meeting.participants.flatMap(({ webinar_registration: given }) =>
          given ? [questions.map(({ id }) => given[id] ?? '')] : [],
        );
        return reply
          .type('text/csv; charset=utf-8')
          .header('content-disposition', 'attachment; filename="registrants.csv"')
          .send(toCsv([questions.map(({ question }) => question), ...rows]));
      },
    );

    serveCalendars(service);
  },
});
