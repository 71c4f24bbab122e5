import ICAL from 'ical.js';
import type { RsvpStatus } from '../../../../src/core/constants/meetings';
import type { RecurringSettings } from '../../../../src/scheduling/recurrence/RecurringSettings';
import { calendarZone } from './calendarZone';

/** The library doesn't count the blank that begins a line that goes on. */
ICAL.foldLength = 74;

interface Person {
  name: string;
  email: string;
}

export interface CalendarEvent {
  uid: string;
  /** Counts the changes: calendars keep the latest. */
  sequence: number;
  subject: string;
  text: string;
  /** Where people come in. */
  url: string;
  start: number;
  end: number;
  organizer: Person;
  guest: Person & { rsvp?: RsvpStatus | null | undefined };
  /** The series keeps its hour on this zone's clock. */
  timeZone: string;
  recurring?: RecurringSettings | undefined;
  /** One meeting of a series: the start that the series gave it. */
  occurrence?: number | undefined;
  /** Starts of a series that are left out. */
  without?: readonly number[] | undefined;
  /** Meetings of the series that were moved, each alone. */
  changed?: readonly Pick<CalendarEvent, 'occurrence' | 'start' | 'end' | 'subject'>[] | undefined;
}

/**
 * "request" asks whether people come, and is answered with yes or no in their calendar; "publish" is a file to add by
 * hand; "cancel" takes the event out again.
 */
export type CalendarMethod = 'request' | 'publish' | 'cancel';

/** Programs take a lone carriage return for the end of the line, and what follows for an entry of its own. */
const plain = (text: string) => text.replace(/\r\n?|[\u2028\u2029]/g, '\n').replace(/(?!\n|\t)\p{Cc}/gu, '');

/** What somebody has said already, as calendars call it: where nothing has moved they aren't asked again. */
const ANSWERS: Record<RsvpStatus, string> = {
  invited: 'NEEDS-ACTION',
  attending: 'ACCEPTED',
  maybe_attending: 'TENTATIVE',
  not_attending: 'DECLINED',
};

const DAYS = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];

/** How calendars write a series. */
export function recurrenceRule({ period, daily, weekly, monthly, ending }: RecurringSettings): string {
  const count = ending.mode === 'none' ? '' : `;COUNT=${ending.n_occurrences}`;
  if (period === 'daily')
    return daily.mode === 'weekday'
      ? `FREQ=WEEKLY;BYDAY=MO,TU,WE,TH,FR${count}`
      : `FREQ=DAILY;INTERVAL=${daily.every}${count}`;
  if (period === 'weekly') {
    const days = weekly.day?.map((day) => DAYS[Number(day)]);
    return `FREQ=WEEKLY;INTERVAL=${weekly.every};BYDAY=${days};WKST=SU${count}`;
  }
  if (monthly.mode === 'day_month')
    return `FREQ=MONTHLY;INTERVAL=${monthly.every_n_months};BYMONTHDAY=${monthly.day}${count}`;
  const nth = monthly.nth_day_of_month === '5' ? '-1' : monthly.nth_day_of_month;
  const day =
    monthly.day_of_month === 'day'
      ? `BYMONTHDAY=${nth}`
      : `BYDAY=${nth}${DAYS[Number(monthly.day_of_month)]}`;
  return `FREQ=MONTHLY;INTERVAL=${monthly.n_months};${day}${count}`;
}

/** A calendar file, as RFC 5545 has it. */
export function calendarFile(
  { changed = [], ...event }: CalendarEvent,
  method: CalendarMethod,
  now = Date.now(),
): string {
  const calendar = new ICAL.Component('vcalendar');
  calendar.addPropertyWithValue('prodid', '-//Velmora//Meetings//EN');
  calendar.addPropertyWithValue('version', '2.0');
  calendar.addPropertyWithValue('method', method.toUpperCase());

  const isOfSeries = event.recurring !== undefined || event.occurrence !== undefined;
  // A single meeting is a moment everywhere. A series needs the rules by which clocks change where it is planned.
  const year = new Date(Math.min(event.start, event.occurrence ?? event.start)).getUTCFullYear();
  const zone = isOfSeries ? calendarZone(`${event.timeZone} ${year}`) : undefined;
  if (zone) calendar.addSubcomponent(zone.component);
  calendar.addSubcomponent(entryOf(event, method, zone, now));
  // Cancelling the whole series cancels these, too.
  if (method !== 'cancel')
    for (const one of changed)
      calendar.addSubcomponent(
        entryOf({ ...event, recurring: undefined, without: undefined, ...one }, method, zone, now),
      );
  return `${calendar.toString()}\r\n`;
}

function entryOf(
  event: CalendarEvent,
  method: CalendarMethod,
  zone: ICAL.Timezone | undefined,
  now: number,
): ICAL.Component {
  const entry = new ICAL.Component('vevent');
  const utc = (instant: number) => ICAL.Time.fromJSDate(new Date(instant), true);
  const addTime = (name: string, instant: number) => {
    const time = zone ? utc(instant).convertToZone(zone) : utc(instant);
    const property = entry.addPropertyWithValue(name, time);
    if (zone) property.setParameter('tzid', event.timeZone);
  };
  entry.addPropertyWithValue('uid', event.uid);
  entry.addPropertyWithValue('sequence', event.sequence);
  entry.addPropertyWithValue('dtstamp', utc(now));
  addTime('dtstart', event.start);
  addTime('dtend', event.end);
  if (event.occurrence !== undefined) addTime('recurrence-id', event.occurrence);
  if (event.recurring)
    entry.addPropertyWithValue('rrule', ICAL.Recur.fromString(recurrenceRule(event.recurring)));
  for (const start of event.without ?? []) addTime('exdate', start);
  entry.addPropertyWithValue('summary', plain(event.subject));
  entry.addPropertyWithValue('description', plain(event.text));
  entry.addPropertyWithValue('location', event.url);
  entry.addPropertyWithValue('url', event.url);
  entry.addPropertyWithValue('status', method === 'cancel' ? 'CANCELLED' : 'CONFIRMED');
  entry
    .addPropertyWithValue('organizer', `mailto:${event.organizer.email}`)
    .setParameter('cn', plain(event.organizer.name));
  if (method !== 'publish') {
    const guest = entry.addPropertyWithValue('attendee', `mailto:${event.guest.email}`);
    guest.setParameter('cn', plain(event.guest.name));
    guest.setParameter('role', 'REQ-PARTICIPANT');
    guest.setParameter('partstat', ANSWERS[event.guest.rsvp ?? 'invited']);
    guest.setParameter('rsvp', 'TRUE');
  }
  return entry;
}
