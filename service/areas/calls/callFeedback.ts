/*
 * Stores what participants think of a meeting and gives it to administrators as a CSV table. A
 * rating is accepted once `findVisit` has matched the guid in the path with the caller's session,
 * in a meeting from memory or from the account's past ones. It is then merged with what the same
 * participant sent before, so rating and comment can arrive in separate requests. The download
 * reads the same table, narrowed to the administrator's organization unless a reseller asks.
 */
import { z } from 'zod';
import { defineArea } from '../../ground/area';
import { toCsv } from '../../ground/csv';
import { Refusal } from '../../ground/Refusal';
import type { Session } from '../../ground/Sessions';
import { companyAdministrator, isResellerAdmin, signedIn } from '../people/accounts/rights';
import type { Meeting } from './meetings/Meeting';
import { participantOf } from './meetings/visits';

/**
 * Declaration merging makes the table known to the typed `tables` that `start` receives.
 */
declare module '../../ground/area' {
  interface Tables {
    callFeedback: CallFeedback;
  }
}

/** How somebody liked a meeting: its sound and picture, from 1 to 5. */
interface CallFeedback {
  id: number;
  /** The participant's. */
  guid: string;
  organization_id: number;
  meeting_id: number;
  subject: string;
  name: string;
  rating: number | null;
  comment: string;
  made_at: string;
}

/**
 * Either field may be left out, and is then absent from the parsed result. Null is refused.
 */
const Feedback = z
  .object({ rating: z.number().int().min(1).max(5), comment: z.string().trim().max(5_000) })
  .partial();
/**
 * Gives both the header line and the order of the cells below it.
 */
const COLUMNS = ['made_at', 'rating', 'comment', 'name', 'subject', 'meeting_id', 'organization_id'] as const;

/** How many of their last meetings people can still rate. */
const LAST = 100;

export default defineArea({
  tables: { callFeedback: { by: ['guid', 'organization_id'] } },
  start({ http, data, tables: { callFeedback, attendances, pastMeetings }, newId }) {
    /** People rate a meeting also when they look at its summary days later. */
    function lastMeetingsOf(account_id: number | undefined): Meeting[] {
      // Guests have no account, so they can rate only while the meeting is still in memory.
      if (account_id === undefined) return [];
      const there = attendances.find({ account_id }, { order: '-start_time', limit: LAST });
      return pastMeetings
        .find({ id: there.map(({ meeting_id }) => meeting_id) })
        .map(({ meeting }) => meeting);
    }

    /** Only their own browser speaks for a participant. */
    function findVisit(session: Session, guid: string) {
      const isIt = ({ participants }: Meeting) => participants.some((one) => one.guid === guid);
      // The table of past meetings is asked only when no meeting in memory has this guid.
      const meeting = data.meetings.find(isIt) ?? lastMeetingsOf(session.accountId).find(isIt);
      const participant = meeting && participantOf(meeting, session);
      // Knowing somebody's guid isn't enough: the session's own participant must carry it. An
      // unknown guid gets the same answer.
      if (!meeting || participant?.guid !== guid) throw new Refusal(403, 'You were not in this meeting.');
      return { meeting, participant };
    }

    http.put<{ Params: { guid: string } }>('/call_feedback/:guid', ({ params, body, session }) => {
      const { meeting, participant } = findVisit(session, params.guid);
      const held = callFeedback.last({ guid: params.guid });
      // The order of the spreads matters: earlier values come first, and what was sent now
      // replaces them. After `{ rating: 2 }`, a request with only a comment keeps the 2. The
      // reused id makes it one entry instead of two.
      const feedback = {
        id: held?.id ?? newId(),
        guid: params.guid,
        organization_id: meeting.organization_id,
        meeting_id: meeting.id,
        subject: meeting.subject,
        name: participant.name,
        rating: held?.rating ?? null,
        comment: held?.comment ?? '',
        ...Feedback.parse(body),
        made_at: new Date().toISOString(),
      };
      callFeedback.put(feedback);
      const { id, rating, comment } = feedback;
      return { id, rating, description: comment };
    });

    // Administrators read their company's, the reseller's those of all.
    http.get('/call_feedback.csv', { config: { page: true } }, ({ session }, reply) => {
      const { organization_id } = signedIn(data, session);
      const account = companyAdministrator(data, session, organization_id);
      // The empty filter matches the feedback of all organizations.
      const found = callFeedback.find(isResellerAdmin(account) ? {} : { organization_id }, {
        order: '-made_at',
      });
      // A rating that was never given becomes an empty cell, not the word "null".
      const lines = [COLUMNS, ...found.map((one) => COLUMNS.map((column) => String(one[column] ?? '')))];
      return reply
        .type('text/csv; charset=utf-8')
        .header('content-disposition', 'attachment; filename="call-feedback.csv"')
        .send(toCsv(lines));
    });
  },
});
