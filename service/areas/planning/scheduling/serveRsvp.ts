import { z } from 'zod';
import type { EarlyInvitation } from '../../../../src/meeting/room/EarlyInvitation';
import { touch } from '../../../ground/Memory';
import { escaped, plainPage } from '../../../ground/plainPage';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { languageOf, wordsFor } from '../../../mails';
import { isNamedBy } from '../../calls/meetings/keys';
import { isOpen, isOver } from '../../calls/meetings/Meeting';
import { pushParticipants } from '../../calls/meetings/pushes';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount } from '../../people/accounts/rights';
import { eventOf, eventOfSeries } from './invitations';
import { RSVP_PATH as PATH } from './rsvpAddress';
import { timeText } from './timeText';

/** Adds the time on the reader's own clock where that is another than the organizer's. */
const OWN_CLOCK = `
  const place = document.querySelector('time');
  const write = (timeZone) =>
    new Intl.DateTimeFormat(document.documentElement.lang, { dateStyle: 'full', timeStyle: 'short', timeZone })
      .format(new Date(place.dateTime));
  place.textContent = write();
  place.parentElement.hidden = write() === write(place.dataset.zone);
`;

const Answer = z.enum(['attending', 'maybe_attending', 'not_attending']);

/** The meetings that a mail was about, by the key in it: one, or all to come of a series. */
function invitedTo(service: Service, purpose: 'rsvp' | 'invitation', key: string) {
  const { data, tokens } = service;
  const [id, named = '', code] = tokens.read<[number, string, string?]>(purpose, key) ?? [];
  const isTheirs = (one: { email: string | null }) => isNamedBy(service, named, one);
  const own = data.meetings.flatMap((meeting) => {
    if ((meeting.id !== id && meeting.series_id !== id) || isOver(meeting)) return [];
    const participant = meeting.participants.find(
      (one) => isTheirs(one) && one.rsvp !== null && !one.blocked,
    );
    return participant ? [{ meeting, participant }] : [];
  });
  return { id, code, isTheirs, own };
}

export function serveRsvp(service: Service): void {
  const { http, data } = service;

  function invitationOf(token: string) {
    const { id, isTheirs, own } = invitedTo(service, 'rsvp', token);
    const series = touch(data.series.find((one) => one.id === id));
    if (!own[0])
      throw new Refusal(404, 'This meeting is over or was cancelled, or you are not invited any more.');
    own.sort((a, b) => a.meeting.start_time.localeCompare(b.meeting.start_time));
    return { first: own[0], own, series, guest: series?.guests.find(isTheirs) };
  }

  /** What early guests of a meeting in its host's own room are waiting for. Nothing once that is what the room opens. */
  http.get<{ Params: { key: string } }>('/conf/invitations/:key', ({ params }): EarlyInvitation => {
    const now = Date.now();
    const { code, own } = invitedTo(service, 'invitation', params.key);
    const next = own
      // a room that has moved opens no more by the old address
      .filter(({ meeting }) => meeting.access_code === code)
      .map(({ meeting }) => meeting)
      .sort((a, b) => a.start_time.localeCompare(b.start_time))[0];
    if (!next?.plan?.own_room || isOpen(next, now)) return { awaited: null };
    const host = findAccount(data, next.organizer_id);
    return {
      awaited: {
        subject: next.subject,
        start_time: next.start_time,
        organizer: host?.person.name ?? '',
        organizer_picture_url: pictureAddress(service, host?.picture),
      },
    };
  });

  type ByToken = { Params: { token: string; answer: string } };

  // Mail programs open addresses before people do: only a press answers.
  http.get<ByToken>(`${PATH}/:token`, { config: { page: true } }, ({ params, headers }, reply) => {
    const { first, series, guest } = invitationOf(params.token);
    const { account_id } = first.participant;
    // the next meeting of a series may have another answer, or be asked about anew since it was moved
    const said = Answer.safeParse((guest ?? first.participant).rsvp).data;
    const reader = findAccount(data, account_id);
    const language = languageOf(service, reader?.language ?? headers['accept-language']);
    const words = wordsFor(service, { language });
    const { plan, organizer_id, subject, series_id, start_time } = first.meeting;
    const host = findAccount(data, organizer_id)?.person.name ?? '';
    const event = series ? eventOfSeries(data, series) : plan && eventOf({ ...first.meeting, plan });
    const lines = [
      host,
      event && timeText(event, reader, language, words),
      series ? words.answerForAll : series_id !== undefined && words.answerForOne,
      said && words.answered(host),
    ].flatMap((line) => (line ? `    <p>${escaped(line)}</p>` : []));
    // Whoever has no account has told nobody where they are, but their browser knows.
    const start = event ? (event.next ?? event.start) : Date.parse(start_time);
    const clock = `    <p hidden>${escaped(words.onYourClock)} <time datetime="${new Date(start).toISOString()}" data-zone="${escaped(plan?.time_zone ?? 'UTC')}"></time></p>`;
    if (!reader) lines.splice(2, 0, clock);
    const choices = Object.entries(words.answers).map(
      ([answer, words]) => `    <form method="post" action="${PATH}/${escaped(params.token)}/${answer}">
      <p><button${answer === (said ?? 'attending') ? '' : ' class="other"'}>${words}${answer === said ? ' ✓' : ''}</button></p>
    </form>`,
    );
    const body = [...lines, ...choices].join('\n');
    return plainPage(reply, words.willYouComeTo(subject), body, {
      language,
      script: reader ? '' : OWN_CLOCK,
    });
  });

  // A plain form can't send the page's token: the signed address stands in its place.
  http.register(async (scope) => {
    scope.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, (_, __, done) =>
      done(null, {}),
    );
    scope.post<ByToken>(`${PATH}/:token/:answer`, { config: { csrf: false } }, ({ params }, reply) => {
      const rsvp = Answer.parse(params.answer);
      const { own, guest } = invitationOf(params.token);
      if (guest) guest.rsvp = rsvp;
      for (const { meeting, participant } of own) {
        participant.rsvp = rsvp;
        pushParticipants(service, touch(meeting), [participant]);
      }
      return reply.redirect(`${PATH}/${params.token}`, 303);
    });
  });
}
