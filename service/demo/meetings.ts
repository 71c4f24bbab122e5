/*
 * Plans the demo's coming meetings and webinars relative to the present moment, with some that are
 * already running. seedMeetings joins both lists, finds the host's account, turns `when` into a
 * start through `at`, and builds the participants with `invited` for accounts and `registered` for
 * visitors without one. Ids come from the place in the joined list, so a plan put in the middle
 * moves the numbers of those behind it.
 */
import { AdditionalSecurityType } from '../../src/core/constants/meetings';
import { type Meeting, newMeeting } from '../areas/calls/meetings/Meeting';
import { newParticipant } from '../areas/calls/meetings/Participant';
import type { Account } from '../areas/people/accounts/Account';
import type { Plan as PlanOfMeeting } from '../areas/planning/scheduling/Series';
import { usualPlan } from '../areas/planning/scheduling/usualPlan';
import type { Data } from '../ground/area';

interface Plan {
  /**
   * An account id. Without such an account the whole meeting is left out.
   */
  host: number;
  subject: string;
  agenda: string;
  /** Days from today, and the hour in the host's day; or minutes from now, on the half hour. */
  when: { day: number; hour: number } | { inMinutes: number };
  minutes: number;
  /**
   * Account ids, without the host, who is put in front of them. More than 19 would reach the
   * participant ids of the next meeting.
   */
  guests: number[];
  /**
   * Laid over the meeting last, so it wins over what seedMeetings works out: the paper samples
   * keep the code 6120002700 instead of a calculated one.
   */
  more?: Partial<Meeting>;
  /**
   * Handed to usualPlan, not laid over the meeting as `more` is.
   */
  planned?: Partial<PlanOfMeeting>;
  /** Visitors of a webinar, with what they answered. */
  registrants?: string[][];
}

/**
 * A start at -10 minutes lies between 10 and 40 minutes back after rounding, so a meeting of 60
 * minutes still has at least 20 to go when the demo is set up.
 */
const plans: Plan[] = [
  {
    host: 11,
    subject: 'Spring catalogue: first proofs',
    agenda: 'Cover choice, paper samples, print dates',
    when: { day: 0, hour: 15 },
    minutes: 45,
    guests: [14, 17, 21],
  },
  {
    host: 11,
    subject: 'Paper samples with the mill',
    agenda: 'Three weights, two whites',
    when: { day: 1, hour: 14 },
    minutes: 45,
    guests: [17],
    more: { access_code: '6120002700' },
  },
  {
    host: 11,
    subject: 'Portrait series with Harbour Clinic',
    agenda: 'Consent forms and room plan',
    when: { day: 3, hour: 13 },
    minutes: 60,
    guests: [15, 22],
    more: { waiting_room: true },
  },
  {
    host: 14,
    subject: 'Lighting test, stage two',
    agenda: 'Two softboxes against the north window',
    when: { day: 2, hour: 11 },
    minutes: 60,
    guests: [11, 19],
  },
  {
    host: 12,
    subject: 'Budget for the second quarter',
    agenda: 'Numbers are in the drive',
    when: { day: 4, hour: 10 },
    minutes: 90,
    guests: [11, 13],
    more: { additional_security_type: AdditionalSecurityType.SHARED_PASSCODE, security_code: '270418' },
  },
  {
    host: 22,
    subject: 'Open afternoon for new patients',
    agenda: 'Tour of the ward, then questions',
    when: { day: 6, hour: 14 },
    minutes: 60,
    guests: [11],
  },
  {
    host: 13,
    subject: 'Onboarding: Northlight Studio',
    agenda: 'Accounts, numbers, branding',
    when: { day: 1, hour: 16 },
    minutes: 45,
    guests: [12],
  },
  {
    host: 14,
    subject: 'Portfolio weekly',
    agenda: 'New pictures on the table, two minutes each',
    when: { inMinutes: -10 },
    minutes: 60,
    guests: [11, 15, 16, 17, 18],
  },
  {
    host: 11,
    subject: 'Quarterly plan with Harbour Clinic',
    agenda: 'Dates, rooms, and who writes the offer',
    when: { inMinutes: 240 },
    minutes: 45,
    guests: [12, 22],
  },
  {
    host: 20,
    subject: 'Hand-over to Lisbon',
    agenda: 'Files, keys and open questions',
    when: { inMinutes: 390 },
    minutes: 30,
    guests: [11, 15],
  },
  {
    host: 18,
    subject: 'Invoices of the month',
    agenda: 'Every meeting is booked to a client number',
    when: { inMinutes: -10 },
    minutes: 120,
    guests: [],
    more: { request_reference_number: true },
  },
  {
    host: 19,
    subject: 'Darkroom introduction',
    agenda: 'Two at the table; whoever finds no place listens by phone',
    when: { inMinutes: -10 },
    minutes: 120,
    guests: [],
    more: { participant_limit: 2 },
  },
];

/**
 * The questions 1, 2, 3 and 10 are the keys under which `registered` files the four answers of a
 * visitor, so the two have to be changed together.
 */
const WEBINARS: Plan[] = [
  {
    host: 11,
    subject: 'How to read a face: portraits with one lamp',
    agenda:
      'Where the light comes from, what the eyes do, and when to press. Half an hour of pictures, then questions.',
    when: { day: 12, hour: 17 },
    minutes: 60,
    guests: [14, 19],
    more: { is_webinar: true },
    planned: { registration_questions: [1, 2, 3, 10] },
    registrants: [
      ['Noor', 'Visser', 'noor@brightwater.example', 'Brightwater'],
      ['Samuel', 'Okonkwo', 'samuel@okonkwo.example', 'Okonkwo & Sons'],
      ['Maria Fernanda', 'Castellanos', 'maria@alameda.example', 'Alameda'],
      ['Li', 'Wen', 'li.wen@harbour.example', 'Harbour Clinic'],
      ['Greta', 'Lindholm', 'greta@fjord.example', 'Fjord'],
    ],
  },
  {
    host: 11,
    subject: 'Studio tour for friends of the house',
    agenda: 'Ten rooms in forty minutes',
    when: { day: 33, hour: 18 },
    minutes: 40,
    guests: [12],
    more: { is_webinar: true },
  },
];

const HALF_HOUR = 30 * 60_000;

const at = (when: Plan['when']) => {
  // Rounded down to the half hour. At 10:17, -10 gives 10:07 and so 10:00, and 240 gives 14:17 and
  // so 14:00. At 10:05, -10 goes back to 9:30.
  if ('inMinutes' in when)
    return new Date(Math.floor((Date.now() + when.inMinutes * 60_000) / HALF_HOUR) * HALF_HOUR);
  const { day, hour } = when;
  const date = new Date();
  date.setDate(date.getDate() + day);
  // The remainder is 0 for Sunday (0) and Saturday (6), so the date moves on to Monday. From a
  // Friday, day 1 and day 2 both end there. Day 0 stays today, even at a weekend.
  if (day > 0) while (date.getDay() % 6 === 0) date.setDate(date.getDate() + 1);
  // With hour 15 and the clock at 13:00 the start stays at 15:00. At 14:30 that is less than an
  // hour ahead, so the start becomes 16:30. Late in the evening this can reach into the next day.
  date.setHours(hour, 0, 0, 0);
  // Today's meeting is always still to come.
  if (date.getTime() < Date.now() + 3600_000 && day === 0) date.setTime(Date.now() + 2 * 3600_000);
  return date;
};

/** What the people of the demo have planned for the next days. */
export function seedMeetings({ accounts }: Data): Meeting[] {
  const byId = new Map(accounts.map((account) => [account.id, account]));
  return [...plans, ...WEBINARS].flatMap(
    ({ host, guests, when, minutes, more, planned, registrants = [], ...texts }, index) => {
      const owner = byId.get(host);
      // The index goes on counting, so the other meetings keep their ids.
      if (!owner) return [];
      const start = at(when);
      // The organizer comes first and gets the lowest participant id. Guests without an account
      // are dropped.
      const people = [owner, ...guests.flatMap((guest) => byId.get(guest) ?? [])];
      // Participants are numbered from 620 in steps of 20 per meeting, registrants from five
      // further on. The first webinar has index 12: host and guests get 860 to 862, registrants
      // 865 to 869. A meeting with registrants can therefore hold five people with accounts at
      // most, or ids would meet.
      return newMeeting(owner, {
        id: 601 + index,
        ...texts,
        access_code: String(6_120_447_913 + 31_415_927 * index),
        start_time: start.toISOString(),
        end_time: new Date(start.getTime() + minutes * 60_000).toISOString(),
        participants: [
          ...people.map((account, place) => invited(account, 620 + 20 * index + place, account === owner)),
          ...registrants.map((answers, place) => registered(answers, 625 + 20 * index + place)),
        ],
        plan: usualPlan(owner, 601 + index, planned),
        ...more,
      });
    },
  );
}

/**
 * The answer hangs on the id, so it is the same at each start: guest 621 is attending, 622
 * invited, 623 may attend.
 */
const invited = ({ id: account_id, person }: Account, id: number, isOrganizer: boolean) =>
  newParticipant({
    id,
    account_id,
    person_id: person.id,
    name: person.name,
    email: person.email,
    role: isOrganizer ? 'organizer' : 'participant',
    rsvp: isOrganizer ? 'attending' : (['attending', 'invited', 'maybe_attending'] as const)[id % 3]!,
  });

/** `answers` are to the questions for the names, the address and the company. */
const registered = ([first = '', last = '', email = '', company = '']: string[], id: number) =>
  newParticipant({
    id,
    person_id: id,
    name: `${first} ${last}`,
    email,
    webinar_registration: { 1: first, 2: last, 3: email, 10: company },
  });
