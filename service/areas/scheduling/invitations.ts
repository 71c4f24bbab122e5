/*
 * Writes the mails that tell guests of a planned meeting or series, with a calendar file where one
 * belongs. eventOf and eventOfSeries bring both into one shape, which mailEvent puts into words
 * for one addressee and one occasion. Whoever registered for a webinar gets the address of their
 * own seat, in place of the access code, passcode, phone numbers and question whether they come.
 * sendReminders goes through the meetings and has mailEvent write to those expected at one that
 * begins soon.
 */
import { memoize } from 'es-toolkit';
import { EmailKind } from '../../../src/core/constants/accounts';
import type { RecurringSettings } from '../../../src/scheduling/recurrence/RecurringSettings';
import { touch } from '../../ground/Memory';
import type { Service } from '../../ground/service';
import type { Account } from '../accounts/Account';
import { findAccount } from '../accounts/rights';
import { isOver, type Meeting } from '../meetings/Meeting';
import { linkTo } from '../site/addresses';
import { seatKey, seatUrl } from '../webinars/seats';
import { type CalendarEvent, type CalendarMethod, calendarFile } from './calendarFile';
import { rsvpAddress } from './rsvp';
import type { Plan, Series } from './Series';

/** Whom a mail goes to, and with which passcode they come in. */
export interface Addressee {
  name: string;
  email: string | null;
  account_id: number | null;
  passcode: string | null;
  /**
   * Needed with webinar_registration: without it, somebody is written to as an ordinary guest.
   */
  id?: number;
  /** They only watch, from a seat of their own. */
  webinar_registration?: unknown;
}

/** A planned meeting, or a whole series, as its guests hear of it. */
export interface Event {
  /** Of the meeting, or of the series. */
  id: number;
  meeting: Pick<
    Meeting,
    'subject' | 'agenda' | 'access_code' | 'dial_in_ids' | 'organizer_id' | 'security_code' | 'series_start'
  > & { plan: Plan };
  /**
   * In milliseconds, like the end; for a series, those of its first meeting.
   */
  start: number;
  end: number;
  recurring?: RecurringSettings;
}

export const eventOf = (meeting: Meeting & { plan: Plan }): Event => ({
  id: meeting.id,
  meeting,
  start: Date.parse(meeting.start_time),
  end: Date.parse(meeting.end_time ?? meeting.start_time),
});

/**
 * The end comes from the length: 45 minutes are 2,700,000 ms after the start.
 */
export const eventOfSeries = (series: Series): Event => {
  const start = Date.parse(series.start_time);
  return {
    id: series.id,
    meeting: { ...series.meeting, organizer_id: series.organizer_id },
    start,
    end: start + series.minutes * 60_000,
    recurring: series.recurring_settings,
  };
};

/** Making these costs far more than using them, and an invitation goes to hundreds of people. */
const formatsOf = memoize((key: string) => {
  // One string holds both, as in "Europe/Stockholm 24", because memoize looks results up by a
  // single argument. Names of time zones have no spaces, so the split is exact.
  const [timeZone, clock] = key.split(' ');
  const time = { hour: 'numeric', minute: '2-digit', hour12: clock === '12', timeZone } as const;
  return {
    day: new Intl.DateTimeFormat('en', { dateStyle: 'full', timeZone }),
    time: new Intl.DateTimeFormat('en', time),
    zoned: new Intl.DateTimeFormat('en', { ...time, timeZoneName: 'short' }),
  };
});

/** When it is, on the clock of whoever reads it. */
function timeText({ start, end, recurring, meeting }: Event, reader: Account | undefined) {
  // A reader without an account gets the meeting's time zone and the 12-hour clock.
  const timeZone = reader?.person.time_zone ?? meeting.plan.time_zone;
  const { day, time, zoned } = formatsOf(`${timeZone} ${reader?.time_display === '24hr' ? '24' : '12'}`);
  // The zone is named once, after the end: "Monday, January 4, 2027, 9:00 AM to 10:00 AM GMT+1".
  const when = `${day.format(start)}, ${time.format(start)} to ${zoned.format(end)}`;
  return recurring ? `${when}\n${repeats(recurring)}` : when;
}

const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];
/**
 * Counted from 1, hence the empty first place; 5 stands for the last.
 */
const NTH = ['', 'first', 'second', 'third', 'fourth', 'last'];
/**
 * Counts are strings here: "1" gives "every week", "2" gives "every 2 weeks".
 */
const every = (count: string, unit: string) => (count === '1' ? `every ${unit}` : `every ${count} ${unit}s`);

/** How a series is repeated, in words. */
export function repeats({ period, daily, weekly, monthly, ending }: RecurringSettings): string {
  // Days are numbered from Sunday as 0, so "1" and "3" become "Monday, Wednesday".
  const days = (weekly.day ?? []).map((day) => WEEKDAYS[Number(day)]).join(', ');
  // All three texts are made before one is picked, so the settings need their daily, weekly and
  // monthly parts whatever the period is.
  const pattern = {
    daily: daily.mode === 'weekday' ? 'from Monday to Friday' : every(daily.every, 'day'),
    weekly: `${every(weekly.every, 'week')} on ${days}`,
    monthly:
      monthly.mode === 'day_month'
        ? `${every(monthly.every_n_months, 'month')} on day ${monthly.day}`
        : `${every(monthly.n_months, 'month')} on the ${NTH[Number(monthly.nth_day_of_month)]} ${
            WEEKDAYS[Number(monthly.day_of_month)] ?? 'day'
          }`,
  }[period];
  // For example "Repeats every 2 weeks on Monday, 3 times".
  return `Repeats ${pattern}${ending.mode === 'none' ? '' : `, ${ending.n_occurrences} times`}`;
}

export type Occasion = 'invitation' | 'change' | 'cancellation' | 'reminder';

const subjects: Record<Occasion, (organizer: string, subject: string) => string> = {
  invitation: (organizer, subject) => `${organizer} invites you to "${subject}"`,
  change: (_, subject) => `"${subject}" has changed`,
  cancellation: (_, subject) => `"${subject}" is cancelled`,
  reminder: (_, subject) => `"${subject}" begins soon`,
};
const openings: Record<Occasion, (organizer: string, subject: string) => string> = {
  invitation: (organizer, subject) => `${organizer} invites you to the meeting "${subject}".`,
  change: (organizer, subject) => `${organizer} has changed the meeting "${subject}". This holds now:`,
  cancellation: (organizer, subject) => `${organizer} has cancelled the meeting "${subject}".`,
  reminder: (_, subject) => `"${subject}" begins soon.`,
};

/**
 * Visitors know one webinar alone, also where it belongs to a series: its entry in their calendar stays the same one
 * when the series is planned anew.
 */
export const visitorsUid = ({ id, plan }: Pick<Meeting, 'id' | 'plan'>) => `${id}-${plan?.uid}`;

/** Tells somebody of a planned meeting, with an entry for their calendar. */
export function mailEvent(service: Service, event: Event, to: Addressee, occasion: Occasion): void {
  const { mailbox, data } = service;
  const { meeting, start, end, recurring } = event;
  const { plan, subject } = meeting;
  const organizer = findAccount(data, meeting.organizer_id);
  // Without an address, or an organizer who can be found, nothing is sent and the caller isn't
  // told.
  if (!to.email || !organizer) return;
  const reader = findAccount(data, to.account_id);
  const { name } = organizer.person;
  const isOff = occasion === 'cancellation';
  const seat = to.webinar_registration && to.id !== undefined ? { id: to.id } : undefined;
  const webinar = { id: event.id, access_code: meeting.access_code };
  const url = seat
    ? seatUrl(service, webinar, seatKey(service, webinar, seat))
    : linkTo(service, `/conf/call/${meeting.access_code}`);
  // A passcode of the guest's own goes before the meeting's; where there is neither, the line is
  // left out.
  const code = to.passcode ?? meeting.security_code;
  const numbers = plan.skip_dialin_number
    ? []
    : data.dialInNumbers.filter(({ feature_id }) => meeting.dial_in_ids.includes(feature_id));
  // Lines that don't apply are false and get filtered out. Somebody with a seat keeps the first
  // alone.
  const way = [
    `Join here: ${url}`,
    !seat && `Access code: ${meeting.access_code}`,
    !seat && code && `Passcode: ${code}`,
    !seat &&
      numbers.length > 0 &&
      [
        'By phone:',
        ...numbers.map((one) => `${one.international_format} (${one.formatted_location_and_country})`),
      ].join('\n'),
  ].filter(Boolean);

  // Later mails must carry the same uid, or a calendar would add a second entry instead of
  // changing the first. The occurrence tells which meeting of a series is meant; a seat needs
  // none, as its uid already belongs to one webinar.
  const entry: CalendarEvent = {
    uid: seat ? visitorsUid({ id: event.id, plan }) : plan.uid,
    sequence: plan.sequence,
    subject,
    text: [meeting.agenda, ...way].filter(Boolean).join('\n\n'),
    url,
    start,
    end,
    organizer: { name, email: organizer.person.email },
    guest: { name: to.name, email: to.email },
    timeZone: plan.time_zone,
    recurring,
    occurrence: !seat && meeting.series_start ? Date.parse(meeting.series_start) : undefined,
  };
  // A cancellation is one for everybody. Otherwise only guests without a seat are sent a request,
  // and only if their organizer has calendar_invites on.
  const method: CalendarMethod = isOff
    ? 'cancel'
    : organizer.calendar_invites && !seat
      ? 'request'
      : 'publish';
  // The parts are joined by blank lines. A cancellation leaves out the way in and the agenda, and
  // a reminder carries no file.
  mailbox.send({
    to: to.email,
    subject: subjects[occasion](name, subject),
    text: [
      `Hello ${to.name},`,
      openings[occasion](name, subject),
      timeText(event, reader),
      ...(isOff ? [] : way),
      !seat &&
        (occasion === 'invitation' || occasion === 'change') &&
        `Will you come? ${rsvpAddress(service, event.id, to.email)}`,
      !isOff && meeting.agenda,
    ]
      .filter(Boolean)
      .join('\n\n'),
    ...(occasion !== 'reminder' && {
      files: [
        {
          name: isOff ? 'cancellation.ics' : 'invitation.ics',
          type: `text/calendar; charset=utf-8; method=${method.toUpperCase()}`,
          content: calendarFile(entry, method),
        },
      ],
    }),
  });
}

const SOON_MS = 15 * 60_000;

/** Reminds everybody of what begins soon, once, unless they don't want that. */
export function sendReminders(service: Service, now = Date.now()): void {
  for (const meeting of service.data.meetings) {
    const { plan, start_time, participants, started_at } = meeting;
    if (!plan || plan.reminded || isOver(meeting) || started_at) continue;
    // With 10 minutes left a meeting is reminded of; with 16 it waits for a later call, and once
    // its start has passed it is skipped.
    const left = Date.parse(start_time) - now;
    if (left > SOON_MS || left < 0) continue;
    // Marked and saved before the first mail goes out, so a later call doesn't write to the same
    // people again, even if sending breaks off halfway.
    plan.reminded = true;
    touch(meeting);
    service.save();
    for (const one of participants) {
      const account = findAccount(service.data, one.account_id);
      // Guests without an account have no such setting, so they are reminded.
      const isUnwanted =
        account?.conference_call_settings.disabled_email_types?.[EmailKind.REMINDERS] ?? false;
      // Any rsvp counts here, and the next condition takes out those who declined. A registered
      // visitor without one counts unless blocked.
      const isExpected = one.rsvp || (one.webinar_registration && !one.blocked);
      if (isExpected && one.rsvp !== 'not_attending' && !isUnwanted)
        mailEvent(service, eventOf({ ...meeting, plan }), one, 'reminder');
    }
  }
}
