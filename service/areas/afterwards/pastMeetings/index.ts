/*
 * Answers a signed-in person's requests for their past meetings: the plain list, a search, and
 * deletion by the host. A plain list is paged by the table itself, while a search loads all
 * attendances that fit, looks through their meetings in memory and pages what is left. Both ways
 * end in the same kind of hit, whose tags may be missing at first because topicsOf reads the
 * transcript in the background.
 */
import { z } from 'zod';
import { defineArea } from '../../../ground/area';
import { paged, pagedTable } from '../../../ground/paged';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Attendance, PastMeeting } from '../../calls/meetings/PastMeeting';
import { signedIn } from '../../people/accounts/rights';
import { forgetMeeting } from './forgetMeeting';
import { soundingLike, topicsOf } from './heard';
import { pastDocument, searchMeetings } from './search';

const PATH = '/conf/past_conferences';
const PAGE = 20;

const text = z.string().max(200);
/**
 * A parameter given once arrives as a string and is wrapped into a list; a missing one becomes the
 * empty list.
 */
const Texts = z.preprocess(
  (value) => (typeof value === 'string' ? [value] : value),
  z.array(text).max(20).default([]),
);
const isOn = z
  .enum(['true', 'false'])
  .default('false')
  .transform((value) => value === 'true');
const Search = z.object({
  query: z.string().max(500).default(''),
  participant: Texts,
  subject: Texts,
  description: Texts,
  chat: Texts,
  filename: Texts,
  transcript: Texts,
  sentiment: Texts,
  before: Texts,
  after: Texts,
  webinar: isOn,
  pormiel_studio: isOn,
  sort: z.enum(['_score', 'start_time']).default('start_time'),
});

/** The meetings behind somebody: their list, what is found in them, and how one is deleted. */
export default defineArea({
  start(service) {
    const { http, data, tables } = service;

    http.get(PATH, async (request, reply) => {
      const account = signedIn(data, request.session);
      // What remains in places are the lists that name where to look. A new list in Search lands
      // there too unless it is taken out here: it then goes to searchMeetings and rules out the
      // plain list.
      const { query, webinar, pormiel_studio, sort, before, after, sentiment, ...places } = Search.parse(
        request.query,
      );
      // Of several limits the strictest holds: with "before" March and "before" May, March counts;
      // with "after" the later one does. Sorting as text works for ISO times of the same form.
      const latest = before.toSorted()[0];
      const earliest = after.toSorted().at(-1);
      // The webinar flag filters either way: when off, webinars are left out. The studio flag
      // filters only when on.
      const where = {
        account_id: account.id,
        is_webinar: webinar,
        ...(pormiel_studio && { pormiel_studio }),
        ...((latest || earliest) && {
          start_time: { ...(latest && { below: latest }), ...(earliest && { above: earliest }) },
        }),
      };
      const show = (attendances: readonly Attendance[]) => {
        const meetings = meetingsOf(service, attendances);
        return attendances.flatMap(({ meeting_id, start_time }) => {
          const past = meetings.get(meeting_id);
          return past ? { past, start_time } : [];
        });
      };
      const hit = (past: PastMeeting, start_time: string, highlight: Record<string, string[]> = {}) => ({
        id: past.id,
        _id: past.id,
        _source: {
          ...pastDocument(service, account, past.meeting, start_time),
          tags: topicsOf(service, past),
        },
        highlight,
      });

      const words = query.split(' ').filter(Boolean);
      const isAnything = words.length === 0 && sentiment.length === 0;
      // Without words there is nothing to score, so this list is newest first even if "_score" was
      // asked for.
      if (isAnything && Object.values(places).every((wanted) => wanted.length === 0))
        return show(
          pagedTable(request, reply, tables.attendances, where, { order: '-start_time' }, PAGE),
        ).map(({ past, start_time }) => hit(past, start_time));

      const all = show(tables.attendances.find(where, { order: '-start_time' }));
      // The search gives back meetings without their attendance; this leads from the meeting's id
      // back to both. The lookup below relies on the search returning only meetings it was given.
      const held = new Map(all.map((one) => [one.past.id, one]));
      const matches = searchMeetings(
        service,
        account,
        all.map(({ past }) => past.meeting),
        { words, ...places },
      );
      // Moods come last because they need each meeting's transcript, and by now only the matches
      // are left to read.
      const found = sentiment.length > 0 ? await soundingLike(service, matches, sentiment) : matches;
      if (sort === '_score') found.sort((a, b) => b.score - a.score);
      return paged(request, reply, found, PAGE).map(({ meeting, highlight }) => {
        const { past, start_time } = held.get(meeting.id)!;
        return hit(past, start_time, highlight);
      });
    });

    http.delete<{ Params: { id: string } }>(`${PATH}/:id`, ({ session, params }) => {
      const account = signedIn(data, session);
      const past = tables.pastMeetings.get(Number(params.id));
      // A meeting of another host gets the same answer as one that doesn't exist, even if the
      // person took part in it.
      if (!past || past.meeting.organizer_id !== account.id)
        throw new Refusal(404, 'You have no such meeting.');
      const { id } = past;
      forgetMeeting(service, id);
      return { id };
    });
  },
});

/** How many meetings are looked up at once. */
const CHUNK = 500;

/**
 * Finds the kept meetings in steps: 1,200 attendances take three lookups, of 500, 500 and 200 ids.
 * Ids without a kept meeting are absent from the map, and show() then drops their attendances.
 */
function meetingsOf({ tables }: Service, attendances: readonly Attendance[]): Map<number, PastMeeting> {
  const found = new Map<number, PastMeeting>();
  for (let start = 0; start < attendances.length; start += CHUNK) {
    const id = attendances.slice(start, start + CHUNK).map(({ meeting_id }) => meeting_id);
    for (const past of tables.pastMeetings.find({ id })) found.set(past.id, past);
  }
  return found;
}
