/*
 * Turns a fixed list of plans into the finished meetings of the demo, dated backwards from today.
 * The weekly rounds come first and the single meetings after them, and `pastMeetings` makes a
 * meeting, its participants and its polls from each plan whose host has an account. Ids and access
 * codes follow from a plan's position in that joined list, so every run arrives at the same ones.
 * Nothing is stored between calls: each seed function builds the list again, and only the dates
 * move with the clock.
 */
import { type Meeting, newMeeting } from '../areas/calls/meetings/Meeting';
import { newParticipant } from '../areas/calls/meetings/Participant';
import { type Attendance, attendancesOf, type PastMeeting } from '../areas/calls/meetings/PastMeeting';
import type { Launched } from '../areas/calls/polls/heldPolls';
import type { Account } from '../areas/people/accounts/Account';
import { usualPlan } from '../areas/planning/scheduling/usualPlan';
import type { Data } from '../ground/area';

/**
 * `host`, `guests` and `missed` hold account ids and must not overlap, as each entry becomes a
 * participant of its own. `daysAgo` is a wish: a day on a weekend is moved back to the Friday.
 */
interface Plan {
  host: number;
  subject: string;
  agenda: string;
  daysAgo: number;
  hour: number;
  minutes: number;
  guests: number[];
  /** Who was invited and didn't come. */
  missed?: number[];
  isWebinar?: boolean;
  /** What they were asked, and what each guest answered. */
  polls?: (Omit<Launched, 'votes'> & { votes: number[] })[];
}

/**
 * Account ids of those invited to the weekly round. Its host, 11, is left out because the host is
 * added separately and would otherwise be there twice.
 */
export const STUDIO = [12, 14, 15, 16, 17, 18, 19, 20, 21];
/** What the studio does every week: subject, agenda, minutes. */
export const ROUND = [
  'Weekly studio round',
  'What everybody is on, and where somebody is stuck',
  30,
] as const;
/**
 * The past rounds take the first places in the list of meetings, so another number here shifts the
 * ids and access codes of all the single meetings.
 */
export const ROUNDS = 8;

/**
 * `getDay()` gives 0 for Sunday and 6 for Saturday, the two values that 6 divides without
 * remainder. A negative `daysAgo` looks ahead, which `daysToRound` uses.
 */
export function isWeekend(daysAgo: number): boolean {
  const date = new Date();
  date.setDate(date.getDate() - daysAgo);
  return date.getDay() % 6 === 0;
}
/** The next working day from tomorrow on. */
export const daysToRound = (): number => [1, 2, 3].find((days) => !isWeekend(-days))!;
/**
 * Rounds lie whole weeks before the next one. On a Friday the next is in 3 days, so 4, 11 and 18
 * days ago were round days.
 */
export const isRoundDay = (daysAgo: number): boolean => (daysAgo + daysToRound()) % 7 === 0;
/** That day, or the Friday before. */
const workday = (daysAgo: number) =>
  [0, 1, 2].map((more) => daysAgo + more).find((days) => !isWeekend(days))!;

/**
 * Counts back from the coming round, so each past one falls on the same weekday and needs no
 * shift: on a Friday they were 4, 11, 18 days ago. Everybody misses one round in four. In week 0
 * that is 12, 16 and 20, in week 1 it is 15 and 19.
 */
const weekly = (times: number): Plan[] =>
  Array.from({ length: times }, (_, week) => ({
    host: 11,
    subject: ROUND[0],
    agenda: ROUND[1],
    daysAgo: 7 * (week + 1) - daysToRound(),
    hour: 9,
    minutes: ROUND[2],
    guests: STUDIO.filter((id) => (id + week) % 4 !== 0),
    missed: STUDIO.filter((id) => (id + week) % 4 === 0),
  }));

/**
 * The order counts, since ids are given by position: add new plans at the end. Votes in a poll
 * stand in the order of `guests`, so in the last plan 20 and 15 chose 6_003 and 17 chose 6_002.
 */
const plans: Plan[] = [
  {
    host: 15,
    subject: 'Design review: checkout',
    agenda: 'The short form against the old one, with figures of two weeks',
    daysAgo: 1,
    hour: 11,
    minutes: 50,
    guests: [11, 17, 20],
  },
  {
    host: 11,
    subject: 'Offer for Harbour Clinic',
    agenda: 'Portraits of 40 people in two days: what it takes, what it costs',
    daysAgo: 3,
    hour: 14,
    minutes: 45,
    guests: [12, 22],
  },
  {
    host: 12,
    subject: 'Budget for the first quarter',
    agenda: 'Rent, lights, and whether we buy the second camera',
    daysAgo: 9,
    hour: 10,
    minutes: 90,
    guests: [11, 13],
  },
  {
    host: 11,
    subject: 'What customers say when they pay',
    agenda: 'Twelve calls with people who left at the checkout',
    daysAgo: 17,
    hour: 14,
    minutes: 60,
    guests: [15, 17, 18, 20],
    missed: [21],
  },
  {
    host: 11,
    subject: 'Light and skin: an introduction',
    agenda: 'An hour for everybody who takes portraits at home',
    daysAgo: 24,
    hour: 17,
    minutes: 60,
    guests: [14, 19],
    isWebinar: true,
  },
  {
    host: 20,
    subject: 'Moving to Lisbon',
    agenda: 'Who goes when, and what stays here',
    daysAgo: 31,
    hour: 16,
    minutes: 40,
    guests: [11, 12, 15],
  },
  {
    host: 11,
    subject: 'Winter catalogue: last proofs',
    agenda: 'Colours of pages 4 and 17, then print',
    daysAgo: 44,
    hour: 15,
    minutes: 35,
    guests: [14, 17, 21],
  },
  {
    host: 11,
    subject: 'First talk with Yuki Tanabe',
    agenda: 'Her portfolio, our plans',
    daysAgo: 73,
    hour: 11,
    minutes: 55,
    guests: [12, 21],
  },
  {
    host: 11,
    subject: 'Product weekly',
    agenda: 'What people ask us when they pay, and who does what until Tuesday',
    daysAgo: 1,
    hour: 9,
    minutes: 3,
    guests: [20, 15, 17],
    missed: [21],
    polls: [
      {
        id: 6_001,
        question: 'The shorter checkout for everybody on the first of March?',
        answers: [
          { id: 6_002, answer: 'Yes' },
          { id: 6_003, answer: 'Only after support has tried it' },
        ],
        active: false,
        show_everyone_results: true,
        anonymous_voting: false,
        votes: [6_003, 6_003, 6_002],
      },
    ],
  },
];

/** Who has a meeting of their own that day, beside the round. */
export const busyOn = (daysAgo: number): ReadonlySet<number> =>
  new Set(
    plans
      .filter((plan) => workday(plan.daysAgo) === daysAgo)
      .flatMap(({ host, guests }) => [host, ...guests]),
  );

const FIRST_MEETING = 301;
const FIRST_PARTICIPANT = 401;
/**
 * Participant ids set aside for each meeting. It must not be smaller than the largest meeting, or
 * ids run into those of the next; a round has 10 people with its host.
 */
const PEOPLE = 12;

/**
 * Somebody who stayed away gets no call status and no `last_viewed_call` here, because spreading
 * `false` adds nothing. `seedConnections` tells by that field who was in the call.
 */
function came(account: Account, id: number, isOrganizer: boolean, isThere: boolean, at: number) {
  return newParticipant({
    id,
    account_id: account.id,
    person_id: account.person.id,
    name: account.person.name,
    email: account.person.email,
    role: isOrganizer ? 'organizer' : 'participant',
    rsvp: isThere ? 'attending' : 'not_attending',
    ...(isThere && { on_call_status: 'left_call', last_viewed_call: at }),
  });
}

/** What the people of the demo have behind them. */
function pastMeetings({ accounts }: Data): Meeting[] {
  const byId = new Map(accounts.map((account) => [account.id, account]));
  // `index` counts plans, not meetings made, so a plan that is dropped for want of a host leaves a
  // gap and the later ids stay as they are.
  return [...weekly(ROUNDS), ...plans].flatMap((plan, index) => {
    const { host, guests, missed = [], daysAgo, hour, minutes, isWebinar = false, subject, agenda } = plan;
    // Place 0 is the host, then come the guests, then those who missed it. That is why votes begin
    // at place 1: for index 16 the host is 401 + 12 * 16 = 593, and the first vote belongs to 594.
    const participantId = (place: number) => FIRST_PARTICIPANT + PEOPLE * index + place;
    const owner = byId.get(host);
    if (!owner) return [];
    const begun = new Date();
    // Day and hour are set in the server's local time; the stored times are the same moments in
    // UTC.
    begun.setDate(begun.getDate() - workday(daysAgo));
    begun.setHours(hour, 0, 0, 0);
    const [start, end] = [begun, new Date(begun.getTime() + minutes * 60_000)].map((time) =>
      time.toISOString(),
    );
    // Ids without an account fall out here, and the people after them move up a place.
    const people = [host, ...guests, ...missed].flatMap((id) => byId.get(id) ?? []);
    return newMeeting(owner, {
      id: FIRST_MEETING + index,
      subject,
      agenda,
      is_webinar: isWebinar,
      access_code: String(5_120_447_913 + 31_415_927 * index),
      start_time: start!,
      end_time: end!,
      started_at: start!,
      ended_at: end!,
      plan: usualPlan(owner, FIRST_MEETING + index),
      polls: plan.polls?.map(({ votes, ...poll }) => ({
        ...poll,
        votes: Object.fromEntries(votes.map((answer, place) => [participantId(place + 1), answer])),
      })),
      participants: people.map((account, place) =>
        came(account, participantId(place), account === owner, !missed.includes(account.id), begun.getTime()),
      ),
    });
  });
}

/**
 * Builds new meetings at each call. Callers can still join their results by id, since these don't
 * depend on when the call is made.
 */
export const seedPastMeetings = (data: Data): PastMeeting[] =>
  pastMeetings(data).map((meeting) => ({ id: meeting.id, access_code: meeting.access_code, meeting }));

/**
 * One counter runs through all the meetings, so attendance ids begin at 1 and don't start again
 * with the next meeting.
 */
export function seedAttendances(data: Data): Attendance[] {
  let id = 0;
  return pastMeetings(data).flatMap((meeting) =>
    attendancesOf(meeting, () => {
      id += 1;
      return id;
    }),
  );
}
