/*
 * Gathers what a calendar file needs from a meeting, its plan, its organizer and one participant,
 * and wraps the result as a mail attachment or download. With isWhole the times, time zone,
 * recurrence and exceptions come from the series, if there is one; otherwise the file describes
 * the single meeting.
 */
import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Participant } from '../../calls/meetings/Participant';
import { findAccount } from '../../people/accounts/rights';
import { calendarFile } from '../scheduling/calendarFile';
import { visitorsUid } from '../scheduling/invitations';
import { exceptionsOf, seriesOf } from '../scheduling/Series';

/** A file that adds a meeting, or with `isWhole` its series, to somebody's calendar. */
export function calendarEntry(
  { data }: Service,
  meeting: Meeting,
  { name, email, webinar_registration }: Participant,
  url: string,
  isWhole = false,
) {
  const series = isWhole ? seriesOf(data, meeting) : undefined;
  const start = Date.parse(series?.start_time ?? meeting.start_time);
  // A series of 45 minutes ends 45 * 60_000 = 2_700_000 ms after its start. A single meeting
  // without an end_time ends as it starts.
  const end = series ? start + series.minutes * 60_000 : Date.parse(meeting.end_time ?? meeting.start_time);
  const organizer = findAccount(data, meeting.organizer_id)?.person;
  const { plan, series_start, subject, agenda } = meeting;
  // Having registered is what counts, whatever the answers. Such a visitor gets a uid of their own
  // kind and no occurrence, even when the meeting is part of a series.
  const isVisitor = webinar_registration !== undefined;
  const content = calendarFile(
    {
      uid: isVisitor ? visitorsUid(meeting) : (plan?.uid ?? String(meeting.id)),
      sequence: plan?.sequence ?? 0,
      subject,
      text: [agenda, url].filter(Boolean).join('\n\n'),
      url,
      start,
      end,
      organizer: { name: organizer?.name ?? '', email: organizer?.email ?? '' },
      guest: { name, email: email ?? '' },
      timeZone: (series?.meeting.plan ?? plan)?.time_zone ?? 'UTC',
      recurring: series?.recurring_settings,
      ...(series && exceptionsOf(data, series)),
      occurrence: !isWhole && !isVisitor && series_start ? Date.parse(series_start) : undefined,
    },
    'publish',
  );
  return { name: 'meeting.ics', type: 'text/calendar; charset=utf-8; method=PUBLISH', content };
}
