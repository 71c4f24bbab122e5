import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { hasPassed } from '../../calls/meetings/admission';
import { invitedAddress } from '../../calls/meetings/keys';
import type { Meeting } from '../../calls/meetings/Meeting';
import { isShutOut, type Participant } from '../../calls/meetings/Participant';
import { recurrenceRule } from '../scheduling/calendarFile';
import { seriesOf } from '../scheduling/Series';
import { calendarEntry } from './calendarEntry';
import { seatKey, seatUrl } from './seats';

interface Entry {
  subject: string;
  text: string;
  url: string;
  start: string;
  end: string;
  /** How a series is repeated, and on whose clock: its Monday may be a Tuesday elsewhere. */
  series?: { rule: string; timeZone: string } | undefined;
}
/** The longest text of a calendar entry: it travels in an address, which can't be much longer. */
const LONGEST_TEXT = 1000;
const compact = (time: string) => new Date(time).toISOString().replace(/[-:]|\.\d+/g, '');
/** The same as clocks show it in a time zone: "20270104T090000". */
const onClock = (time: string, timeZone: string) =>
  new Intl.DateTimeFormat('sv', { timeZone, dateStyle: 'short', timeStyle: 'medium' })
    .format(new Date(time))
    .replace(/[-:]/g, '')
    .replace(' ', 'T');

const CALENDARS = {
  google: (entry: Entry) =>
    `https://calendar.google.com/calendar/render?action=TEMPLATE&${new URLSearchParams({
      text: entry.subject,
      dates: [entry.start, entry.end]
        .map((time) => (entry.series ? onClock(time, entry.series.timeZone) : compact(time)))
        .join('/'),
      details: entry.text,
      location: entry.url,
      ...(entry.series && { recur: `RRULE:${entry.series.rule}`, ctz: entry.series.timeZone }),
    })}`,
  yahoo: (entry: Entry) =>
    `https://calendar.yahoo.com/?v=60&${new URLSearchParams({
      title: entry.subject,
      st: compact(entry.start),
      et: compact(entry.end),
      desc: entry.text,
      in_loc: entry.url,
    })}`,
};

/** Who gets to read what it is about: those at its door have a guid too. */
const mayNote = (meeting: Meeting, participant: Participant) =>
  !isShutOut(participant) &&
  (participant.rsvp !== null ||
    participant.webinar_registration !== undefined ||
    hasPassed(meeting, participant));

/** Puts a meeting into the calendar that somebody uses: one on the web, or a file for all others. */
export function serveCalendars(service: Service): void {
  const { http, data } = service;

  // The guid can't be guessed: whoever has it was given it with the meeting.
  http.get<{ Params: { guid: string; calendar: string }; Querystring: { series?: string } }>(
    '/conf/add_to_calendar/:guid/:calendar',
    { config: { page: true } },
    ({ params, query }, reply) => {
      const isNamed = ({ guid }: Participant) => guid === params.guid;
      const meeting = data.meetings.find(({ participants }) => participants.some(isNamed));
      const participant = meeting?.participants.find(isNamed);
      if (!meeting || !participant || !mayNote(meeting, participant))
        throw new Refusal(404, 'There is no such meeting.');
      const isSeat = participant.webinar_registration !== undefined;
      const url = isSeat
        ? seatUrl(service, meeting, seatKey(service, meeting, participant))
        : invitedAddress(service, meeting, meeting.id, participant.email ?? '');
      const outside = CALENDARS[params.calendar as keyof typeof CALENDARS];
      const series = query.series === 'true' ? seriesOf(data, meeting) : undefined;
      const start = series?.start_time ?? meeting.start_time;
      const length = series
        ? series.minutes * 60_000
        : Date.parse(meeting.end_time ?? start) - Date.parse(start);
      if (outside)
        return reply.redirect(
          outside({
            subject: meeting.subject,
            text: (meeting.agenda ?? '').slice(0, LONGEST_TEXT),
            url,
            start,
            end: new Date(Date.parse(start) + length).toISOString(),
            series: series && {
              rule: recurrenceRule(series.recurring_settings),
              timeZone: series.meeting.plan.time_zone,
            },
          }),
        );
      const file = calendarEntry(service, meeting, participant, url, query.series === 'true');
      return reply
        .type(file.type)
        .header('content-disposition', `attachment; filename="${file.name}"`)
        .send(file.content);
    },
  );
}
