/*
 * Makes up a year of past meetings for the demo's companies, without a stored list and without
 * randomness: what happens follows from company, day and turn, put through `chance`. yearOf goes
 * through the days of one company; meetingsOfYear joins the companies and keeps the result for the
 * accounts array it was given. pastOfYear, attendancesOfYear and connectionsOfYear bring that one
 * result into the form of their tables, so their ids fit together as long as they get the same
 * array. Days are counted back from the clock at the first call.
 */
import { groupBy } from 'es-toolkit';
import type { Connection } from '../areas/afterwards/callSummary/connections';
import { newMeeting } from '../areas/calls/meetings/Meeting';
import { newParticipant } from '../areas/calls/meetings/Participant';
import { type Attendance, attendancesOf, type PastMeeting } from '../areas/calls/meetings/PastMeeting';
import type { Attended, Held } from '../areas/money/usage/usageOf';
import type { Account } from '../areas/people/accounts/Account';
import { publicNumber } from '../areas/people/accounts/DialInNumber';
import { usualPlan } from '../areas/planning/scheduling/usualPlan';
import type { Data } from '../ground/area';
import { busyOn, isRoundDay, isWeekend, ROUND, ROUNDS } from './pastMeetings';

/** A meeting of the demo's year. Those with an account come first in `attended`. */
interface HeldByPeople {
  held: Held;
  agenda: string;
  /**
   * In the same order as in `attended`, host first: pastOfYear finds the account of a seat by its
   * place.
   */
  people: readonly Account[];
}

/** Ids of the demo's year: far from each other, and from all that is made later on. */
const FIRST = { meeting: 9_000_000, participant: 9_500_000, attendance: 9_700_000 };
const HANNA = 11;
/** The last days, in which Hanna's meetings are written down one by one, and none are made up. */
const LATELY = 14;
const DAY_MS = 24 * 3600_000;

/** What the companies talk about: subject, agenda, and how many minutes they take for it. */
const TALKS: Readonly<Record<number, readonly (readonly [string, string, number])[]>> = {
  1: [
    ['Selection of the week', 'Forty pictures in, twelve out', 45],
    ['Call with the printer', 'Paper, colours, and when the truck comes', 25],
    ['Proofs', 'Read everything aloud once, prices twice', 35],
    ['Light plan', 'Which lamp stands where, and who brings it', 30],
    ['Casting', 'Six people for two days', 60],
    ['Contact sheet', 'Mark what you like before we talk', 20],
    ['What support hears', 'The calls of the week, sorted by reason', 30],
    ['Retouching: open points', 'Skin stays skin', 40],
    ['Portraits: appointments', 'Who sits when, and who does the hair', 15],
    ['Delivery', 'Files, formats, names of folders', 20],
    ['Price list', 'Half days are too cheap', 50],
    ['Shop: plan for the next two weeks', 'What is done, what is late, what we drop', 45],
    ['Release of the shop', 'Last checks, then the button', 25],
    ['Offer for a wedding in Porto', 'Two photographers, one car', 30],
  ],
  2: [
    ['Rota for the ward', 'Nights first, then the weekends', 40],
    ['Consultation by video', 'Results, and what comes next', 20],
    ['Hand-over', 'New patients, open tests', 15],
    ['Pictures for the waiting room', 'What calms people, what does not', 30],
  ],
  3: [
    ['Customer call', 'What works, what is missing, what it costs', 30],
    ['First steps with a new company', 'Accounts, numbers, colours', 45],
    ['Renewal', 'Hosts, plan, and how they pay', 25],
  ],
};
/** Who calls in from outside, from where, and to which number. */
const CALLERS: readonly [name: string, ani: string, dnis: string][] = [
  ['Sven Holm', '+14155550177', '+14155550118'],
  ['Print shop Dorner', '+493023125990', '+493023125142'],
  ['Grace Adeyemi', '+12025550168', '+12025550143'],
  ['(604) 555-0121', '+16045550121', '+14165550176'],
  ['Elena Marchetti', '+442079460881', '+442079460142'],
  ['(312) 555-0190', '+13125550190', '+18885550119'],
];

/** The same number each time for the same place: a year that repeats nowhere, and needs no list. */
const chance = (place: number, below: number) => {
  // Math.imul keeps the product within 32 bits; a plain multiplication could lose the low digits.
  const mixed = Math.imul(place ^ (place >>> 15), 0x2c1b3c6d);
  // The shift by 0 makes the number unsigned. A negative one would leave a negative remainder, and
  // callers use the result as an index, so it has to lie from 0 to below - 1.
  return ((mixed ^ (mixed >>> 12)) >>> 0) % below;
};

/** Busier from season to season, and hardly anything at weekends. */
function howMany(ago: number, isSmall: boolean) {
  // At a weekend a small company has no meeting, a larger one has a single meeting on about one
  // day in seven.
  if (isWeekend(ago)) return Number(!isSmall && chance(ago, 7) === 0);
  if (isSmall) return Number(chance(ago * 5, 3) === 0);
  // The first part is 0 a year ago, 1 from 270 days ago, 2 from 140 and 3 from 10; chance adds one
  // or nothing.
  return Math.floor((400 - ago) / 130) + chance(ago * 7, 2);
}

/** A year of meetings up to yesterday, which nobody has to write down one by one. */
function* yearOf(
  accounts: readonly Account[],
  groupOf: (number: string) => number | null,
  now: number,
): Iterable<HeldByPeople> {
  // groupBy makes no empty groups, so there is a first account, and the others share its company.
  const { organization_id } = accounts[0]!;
  // A company without talks of its own borrows those of company 3.
  const talks = TALKS[organization_id] ?? TALKS[3]!;
  const isStudio = organization_id === 1;
  let told = 0;
  for (let ago = 365; ago > 0; ago--) {
    const day = new Date(now - ago * DAY_MS);
    const busy = busyOn(ago);
    // Guests are drawn from this list too, so whoever is busy, not yet there, or Hanna in the last
    // two weeks, is in no meeting of that day at all. The dates are compared as text, which works
    // for ISO times in UTC.
    const hosts = accounts.filter(
      ({ id, created_at }) =>
        created_at < day.toISOString() && !busy.has(id) && (id !== HANNA || ago > LATELY),
    );
    // the latest rounds are written down too
    const hasRound = isStudio && isRoundDay(ago) && ago > 7 * ROUNDS;
    // A round comes on top of the day's other meetings. The limit of 4 keeps `turn` at 3 or less,
    // which the sum for `place` relies on.
    const many = Math.min(howMany(ago, accounts.length <= 2) + Number(hasRound), 4);
    for (let turn = 0; turn < many && hosts.length > 0; turn++) {
      // One number per meeting, from which its ids and chances follow. As `ago` stays below 400
      // and `turn` below 4, no two meetings share it: company 1, ten days ago, third turn gives
      // (400 + 10) * 4 + 2 = 1642.
      const place = (organization_id * 400 + ago) * 4 + turn;
      const isRound = hasRound && turn === 0;
      // Hanna leads the round if she is free that day; otherwise the host is drawn as for other
      // meetings.
      const host = (isRound && hosts.find(({ id }) => id === HANNA)) || hosts[chance(place, hosts.length)]!;
      // Steps of five through the list mix the subjects, yet each has its turn before one comes
      // again, as the lists have 14, 4 and 3 entries. With a length divisible by five, some would
      // stay out.
      const [subject, agenda, usual] = isRound ? ROUND : talks[(told * 5) % talks.length]!;
      told += 1;
      // Rounds start at 9, the others at 10 or 11 for turn 0, up to 16 or 17 for turn 3.
      const hour = isRound ? 9 : 10 + 2 * turn + chance(place, 2);
      const start = new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour).getTime();
      // Talks run from 4 minutes short to 9 minutes over: 45 becomes 41 to 54.
      const minutes = isRound ? usual : usual + chance(place + 9, 14) - 4;
      const others = hosts.filter((one) => one !== host);
      const guests = others.filter(({ id }) =>
        isRound ? chance(place * 31 + id, 8) > 0 : chance(place * 31 + id, 3) === 0,
      );
      // nobody meets alone
      const first = guests.length === 0 ? chance(place, CALLERS.length) : -1;
      // With no guests, `first` picks one caller who is let in for certain; otherwise it is -1 and
      // fits nobody. The others call in about one time in six.
      const callers = isRound
        ? []
        : CALLERS.filter((_, index) => index === first || chance(place * 17 + index, 6) === 0);
      const people = [host, ...guests];
      // People arrive 20 seconds apart and leave up to four and a half minutes early. Callers sit
      // from seat 10 on, so ten people fit before ids meet, and 20 seats are kept per meeting.
      // Even in the shortest talk, 11 minutes, the last possible caller arrives after 5 and leaves
      // after 6.5 at the earliest.
      const time = (seat: number) => ({
        participant_id: FIRST.participant + place * 20 + seat,
        start_time: new Date(start + seat * 20_000).toISOString(),
        end_time: new Date(start + minutes * 60_000 - chance(place + seat, 4) * 90_000).toISOString(),
      });
      // Outside the studio a caller's number stands in for the name.
      const attended: Attended[] = [
        ...people.map(({ person }, seat) => ({ ...time(seat), name: person.name })),
        ...callers.map(([name, ani, dnis], seat) => ({
          ...time(seat + 10),
          name: isStudio ? name : ani,
          ani,
          dnis,
          grouped_billing_id: groupOf(dnis),
        })),
      ];
      const held = {
        id: FIRST.meeting + place,
        subject,
        access_code: String(5_300_000_000 + 7_919 * place),
        reference_number: chance(place, 6) ? null : String(2_000 + chance(place, 40)),
        department: '',
        host,
        attended,
      };
      yield { held, agenda, people };
    }
  }
}

/**
 * Keyed by the accounts array itself, and let go together with it. Accounts added to the same
 * array after the first call do not show up in the year.
 */
const years = new WeakMap<object, readonly HeldByPeople[]>();

/** What the demo's companies have met about in a year, beside the meetings that are written down for themselves. */
export function meetingsOfYear({ accounts, dialInNumbers }: Data): readonly HeldByPeople[] {
  const held = years.get(accounts);
  if (held) return held;
  const now = Date.now();
  const companies = Object.values(groupBy(accounts, ({ organization_id }) => organization_id));
  // A called number that is not among the dial-in numbers gets null as its group.
  const groups = new Map(
    dialInNumbers.map((number) => [publicNumber(number).number, number.grouped_billing_id ?? null]),
  );
  const year = companies.flatMap((people) => [
    ...yearOf(people, (number) => groups.get(number) ?? null, now),
  ]);
  years.set(accounts, year);
  return year;
}

/** The year's meetings as they stand in the lists of those who were there. */
export const pastOfYear = (data: Data): PastMeeting[] =>
  meetingsOfYear(data).map(({ held, agenda, people }) => {
    const { id, subject, access_code, reference_number, host, attended } = held;
    // The host has seat 0 and arrives at the very start.
    const { start_time } = attended[0]!;
    // The latest to leave can be in any seat. ISO times in UTC sort as text in the order of time.
    const end_time = attended
      .map((one) => one.end_time)
      .sort()
      .at(-1)!;
    const meeting = newMeeting(host, {
      id,
      subject,
      agenda,
      access_code,
      reference_number,
      start_time,
      end_time,
      started_at: start_time,
      ended_at: end_time,
      plan: usualPlan(host, id),
      participants: attended.map(({ participant_id, name, ani, ...time }, place) => {
        // Callers lie beyond the end of `people` and so have no account here. With a host, two
        // guests and one caller, places 0 to 2 find one, and place 3 becomes a participant by
        // phone.
        const account = people[place];
        return newParticipant({
          id: participant_id,
          name,
          person_id: account?.person.id ?? participant_id,
          on_call_status: 'left_call',
          last_viewed_call: Date.parse(time.start_time),
          ...(account
            ? {
                account_id: account.id,
                email: account.person.email,
                role: account === host ? 'organizer' : 'participant',
                rsvp: 'attending',
              }
            : {
                is_internet: false,
                phone_number: ani ?? null,
                phone_calls: [{ from: time.start_time, to: time.end_time }],
              }),
        });
      }),
    });
    return { id: meeting.id, access_code: meeting.access_code, meeting };
  });

export function attendancesOfYear(data: Data): Attendance[] {
  // Raised before it is handed out, so the first attendance is 9,700,001.
  let id = FIRST.attendance;
  return pastOfYear(data).flatMap(({ meeting }) =>
    attendancesOf(meeting, () => {
      id += 1;
      return id;
    }),
  );
}

/**
 * The share of speech falls with the place: if they stay 60 minutes, the host has 30, the next 20,
 * the third 15. The participant's id serves as the connection's id too, as there is one connection
 * for each.
 */
export const connectionsOfYear = (data: Data): Connection[] =>
  meetingsOfYear(data).flatMap(({ held: { id: meeting_id, attended } }) =>
    attended.map(({ participant_id, start_time, end_time }, place) => ({
      id: participant_id,
      meeting_id,
      participant_id,
      start_time,
      end_time,
      spoken_ms: Math.round((Date.parse(end_time) - Date.parse(start_time)) / (place + 2)),
    })),
  );
