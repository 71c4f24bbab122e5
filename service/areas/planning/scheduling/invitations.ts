import { EmailKind } from '../../../../src/core/constants/accounts';
import type { RsvpStatus } from '../../../../src/core/constants/meetings';
import type { RecurringSettings } from '../../../../src/scheduling/recurrence/RecurringSettings';
import type { Data } from '../../../ground/area';
import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { languageOf, wordsFor } from '../../../mails';
import { invitedAddress } from '../../calls/meetings/keys';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import { placeOf } from '../../people/accounts/DialInNumber';
import { getsMail } from '../../people/accounts/mailShare';
import { findAccount } from '../../people/accounts/rights';
import { letterOf } from '../../people/organizations/letterOf';
import { seatKey, seatUrl } from '../webinars/seats';
import { type CalendarEvent, type CalendarMethod, calendarFile } from './calendarFile';
import { missingStarts } from './extendSeries';
import { rsvpAddress } from './rsvpAddress';
import { exceptionsOf, type Plan, type Series } from './Series';
import { timeText } from './timeText';

/** The person whom a mail goes to, and the passcode with which they come in. */
export interface Addressee {
  name: string;
  email: string | null;
  account_id: number | null;
  passcode: string | null;
  rsvp?: RsvpStatus | null | undefined;
  id?: number;
  /** The registration of a person who only watches a webinar, from a seat of their own. */
  webinar_registration?: unknown;
  /** The language of a guest's browser. */
  language?: string | undefined;
}

/** A planned meeting, or a whole series, as its guests hear of it. */
export interface Event {
  /** The id of the meeting, or of the series. */
  id: number;
  meeting: Pick<
    Meeting,
    | 'subject'
    | 'agenda'
    | 'access_code'
    | 'is_webinar'
    | 'dial_in_ids'
    | 'organizer_id'
    | 'security_code'
    | 'series_start'
  > & { plan: Plan };
  start: number;
  end: number;
  /** When the next meeting begins of a series that has been going on. */
  next?: number;
  recurring?: RecurringSettings;
  exceptions?: ReturnType<typeof exceptionsOf>;
  /** The whole series is off for everybody: it goes on where only some guests are uninvited. */
  isOff?: boolean;
}

export const eventOf = (meeting: Meeting & { plan: Plan }): Event => ({
  id: meeting.id,
  meeting,
  start: Date.parse(meeting.start_time),
  end: Date.parse(meeting.end_time ?? meeting.start_time),
});

export const eventOfSeries = (data: Pick<Data, 'meetings'>, series: Series): Event => {
  const start = Date.parse(series.start_time);
  const exceptions = exceptionsOf(data, series);
  const coming = missingStarts({ ...series, made_until: '' }, Date.now());
  return {
    id: series.id,
    meeting: { ...series.meeting, organizer_id: series.organizer_id },
    start,
    end: start + series.minutes * 60_000,
    next: coming.find((one) => !exceptions.without.includes(one)) ?? start,
    recurring: series.recurring_settings,
    exceptions,
  };
};

/** A "withdrawal" is for those whom the host has taken off the list: the meeting goes on without them. */
export type Occasion = 'invitation' | 'change' | 'cancellation' | 'withdrawal' | 'reminder';

/**
 * Visitors know one webinar alone, also where it belongs to a series: its entry in their calendar stays the same one
 * when the series is planned anew.
 */
export const visitorsUid = ({ id, plan }: Pick<Meeting, 'id' | 'plan'>) => `${id}-${plan?.uid}`;

/** Mails a guest about a planned meeting, with an entry for their calendar. */
export function mailEvent(service: Service, event: Event, to: Addressee, occasion: Occasion): void {
  const { mailbox, data } = service;
  const { meeting, start, end, recurring } = event;
  const { plan, subject } = meeting;
  const organizer = findAccount(data, meeting.organizer_id);
  if (!to.email || !organizer) return;
  const reader = findAccount(data, to.account_id);
  // Guests may have got another address since they were invited.
  const email = reader?.person.email ?? to.email;
  // Most guests are only known by who invites them.
  const language = languageOf(service, (reader ?? to).language ?? organizer.language);
  const words = wordsFor(service, { language });
  const { name } = organizer.person;
  const isOff = occasion === 'cancellation' || occasion === 'withdrawal';
  const seat = to.webinar_registration && to.id !== undefined ? { id: to.id } : undefined;
  const webinar = { id: event.id, access_code: meeting.access_code };
  const url = seat
    ? seatUrl(service, webinar, seatKey(service, webinar, seat))
    : invitedAddress(service, meeting, event.id, to.email, plan.own_room);
  const code = to.passcode ?? meeting.security_code;
  const numbers = plan.skip_dialin_number
    ? []
    : data.dialInNumbers.filter(({ feature_id }) => meeting.dial_in_ids.includes(feature_id));
  const phones = numbers.map((one) => `${one.international_format} (${placeOf(one, language)})`);
  const otherWays = seat
    ? []
    : [
        words.accessCode(meeting.access_code),
        ...(code ? [words.passcode(code)] : []),
        ...(phones.length > 0 ? [[words.byPhone, ...phones].join('\n')] : []),
      ];

  const entry: CalendarEvent = {
    uid: seat ? visitorsUid({ id: event.id, plan }) : plan.uid,
    sequence: plan.sequence,
    subject,
    text: [meeting.agenda, words.joinHere(url), ...otherWays].filter(Boolean).join('\n\n'),
    url,
    start,
    end,
    organizer: { name, email: organizer.person.email },
    guest: { name: to.name, email, rsvp: to.rsvp },
    timeZone: plan.time_zone,
    recurring,
    ...event.exceptions,
    occurrence: !seat && meeting.series_start ? Date.parse(meeting.series_start) : undefined,
  };
  const method: CalendarMethod = isOff
    ? 'cancel'
    : organizer.calendar_invites && !seat
      ? 'request'
      : 'publish';
  const [title, opening] = words[occasion](name, subject);
  const when = timeText(event, reader, language, words);
  const answers =
    !seat && (occasion === 'invitation' || occasion === 'change')
      ? rsvpAddress(service, event.id, to.email)
      : undefined;
  const { card } = words;
  const facts = [
    { name: card.link, value: url.replace(/^https?:\/\/|\?.*/g, ''), url },
    { name: card.accessCode, value: meeting.access_code },
    { name: card.passcode, value: code },
    { name: card.byPhone, value: phones.join('\n') },
  ];
  mailbox.send({
    to: email,
    subject: title,
    ...letterOf(service, organizer.organization_id, {
      language,
      opening: card[occasion](name),
      title: subject,
      when,
      ...(!isOff && {
        button: { name: card.join, url },
        text: meeting.agenda,
        // the key to a seat is the button's alone: nobody can type it
        facts: seat ? [] : facts,
      }),
      link: answers ? { name: card.willYouCome, url: answers } : undefined,
    }),
    text: [
      words.hello(to.name),
      opening,
      when,
      ...(isOff ? [] : [words.joinHere(url), ...otherWays]),
      answers && words.willYouCome(answers),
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
    const { plan, start_time, participants } = meeting;
    if (!plan || plan.reminded || isOver(meeting)) continue;
    const left = Date.parse(start_time) - now;
    if (left > SOON_MS || left < 0) continue;
    plan.reminded = true;
    touch(meeting);
    service.save();
    for (const one of participants) {
      const account = findAccount(service.data, one.account_id);
      const isUnwanted =
        account?.conference_call_settings.disabled_email_types?.[EmailKind.REMINDERS] ?? false;
      // A host who prepares a webinar is there long before.
      const isExpected = !one.viewing_call && !one.blocked && (one.rsvp || one.webinar_registration);
      if (!isExpected || one.rsvp === 'not_attending' || isUnwanted) continue;
      if (!account || getsMail(service, account))
        mailEvent(service, eventOf({ ...meeting, plan }), one, 'reminder');
    }
  }
}
