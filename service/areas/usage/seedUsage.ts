/*
 * Makes up a year of meetings for the demo's companies and turns them into calls, charges and
 * summaries. Meetings come from two generators, one computed from numbers and one joined from the
 * seeded past meetings, and demoYear sorts them by start before it passes them to usageOf one at a
 * time. That order matters, because each meeting uses up free minutes that later ones in the same
 * month no longer have. Charges of past months then get invoice ids, which are copied to the calls
 * and the summary. The result is kept for each data object.
 */
import { groupBy } from 'es-toolkit';
import type { Data } from '../../ground/area';
import type { Account } from '../accounts/Account';
import { currencyOf } from '../billing/BillingAccount';
import { seedConnections } from '../callSummary/demo';
import { seedPastMeetings } from '../meetings/seedPastMeetings';
import type { Call, Charge, MeetingSummary } from './Usage';
import { type Attended, type Held, usageOf } from './usageOf';
import { USUAL_RATES } from './usageRates';

/** Ids of the demo's year: far from each other, and from all that is made later on. */
const FIRST = { call: 6_000_000, charge: 7_000_000, meeting: 9_000_000, participant: 9_500_000 };
const INVOICES = 8_000_000;
const TRANSACTIONS = 8_100_000;

const DAY_MS = 24 * 3600_000;
const SUBJECTS = [
  'Stand-up',
  'Selection of the week',
  'Call with the printer',
  'Proofs',
  'Light plan',
  'Casting',
  'Contact sheet',
  'Quarterly figures',
  'Retouching: open points',
  'Portraits: appointments',
  'Delivery',
];
/** Who calls in from outside, from where, to which number, and the group of that number. */
const CALLERS: readonly [name: string, ani: string, dnis: string, group: number][] = [
  ['Sven Holm', '+14155550177', '+14155550118', 1],
  ['Print shop Dorner', '+493023125990', '+493023125142', 3],
  ['Grace Adeyemi', '+12025550168', '+12025550143', 1],
  ['(604) 555-0121', '+16045550121', '+14165550176', 1],
  ['Elena Marchetti', '+442079460881', '+442079460142', 3],
  ['(312) 555-0190', '+13125550190', '+18885550119', 2],
];

const isoDay = (time: number) => new Date(time).toISOString().slice(0, 10);
/** The same number each time for the same place: a year that repeats nowhere, and needs no list. */
const chance = (place: number, below: number) => {
  // Math.imul keeps the product within 32 bits, and the unsigned shift on the next line makes the
  // result non-negative. Without that shift the remainder could be negative and would be useless
  // as an index. The result runs from 0 to below - 1.
  const mixed = Math.imul(place ^ (place >>> 15), 0x2c1b3c6d);
  return ((mixed ^ (mixed >>> 12)) >>> 0) % below;
};

/** A year of meetings up to yesterday, which nobody has to write down one by one. */
function* yearOf(hosts: readonly Account[], now: number): Iterable<Held> {
  // Expects at least one host, all of the same company; the groups that demoYear makes fulfil
  // both.
  const { organization_id } = hosts[0]!;
  for (let ago = 365; ago > 0; ago--) {
    const day = isoDay(now - ago * DAY_MS);
    const weekday = new Date(day).getUTCDay();
    const isBusy = weekday > 0 && weekday < 6;
    // A company with more than two hosts holds one to three meetings on a weekday, and one on
    // roughly every third day of a weekend. A smaller one holds a single meeting, on the days that
    // the next line lets through.
    const many = hosts.length > 2 ? (isBusy ? 1 + chance(ago * 7, 3) : Number(chance(ago, 3) === 0)) : 1;
    // Every fourth day remains, shifted by the company's id: company 2 meets when ago is 2, 6, 10
    // and so on.
    if (hosts.length <= 2 && (ago + organization_id) % 4) continue;
    for (let turn = 0; turn < many; turn++) {
      // A number of its own for each meeting, from which its ids and its chances follow. It stays
      // unique because ago is below 400 and turn below 4: company 1, ten days ago, third turn
      // gives (400 + 10) * 4 + 2 = 1642.
      const place = (organization_id * 400 + ago) * 4 + turn;
      const host = hosts[chance(place, hosts.length)]!;
      // The first turn starts between 8 and 10 o'clock UTC, the second between 11 and 13, the
      // third between 14 and 16. The hour is padded because the ISO form needs two digits.
      const start = Date.parse(`${day}T${String(8 + 3 * turn + chance(place, 3)).padStart(2, '0')}:00:00Z`);
      const minutes = 15 + 5 * chance(place + 9, 12);
      const guests = hosts.filter((one) => one !== host && chance(place * 31 + one.id, 3) === 0);
      const callers = CALLERS.filter((_, index) => chance(place * 17 + index, 5) === 0);
      // Seats come in 20 seconds apart and leave up to 270 seconds before the end. Even in the
      // shortest meeting of 15 minutes, a caller in seat 15 comes after 300 seconds and leaves
      // after 630 at the earliest, so the end stays behind the start.
      const time = (seat: number) => ({
        participant_id: FIRST.participant + place * 20 + seat,
        start_time: new Date(start + seat * 20_000).toISOString(),
        end_time: new Date(start + minutes * 60_000 - chance(place + seat, 4) * 90_000).toISOString(),
      });
      // The host must stay first: demoYear takes the meeting's start and its month from the first
      // entry. Callers count from seat 10 so that their participant ids don't meet those of the
      // host and guests.
      const attended: Attended[] = [
        ...[host, ...guests].map(({ person }, seat) => ({ ...time(seat), name: person.name })),
        ...callers.map(([name, ani, dnis, grouped_billing_id], seat) => ({
          ...time(seat + 10),
          name,
          ani,
          dnis,
          grouped_billing_id,
        })),
      ];
      // About one meeting in six carries a reference number, from 2000 to 2039. The department
      // stays empty here, as demoYear fills it in from the host.
      yield {
        id: FIRST.meeting + place,
        subject: SUBJECTS[chance(place + 3, SUBJECTS.length)]!,
        access_code: host.conference_code,
        reference_number: chance(place, 6) ? null : String(2_000 + chance(place, 40)),
        department: '',
        host,
        attended,
      };
    }
  }
}

/** The past meetings that the demo's people find in their lists, as they were. */
function* listed(data: Data): Iterable<Held> {
  const connections = seedConnections(data);
  for (const { meeting } of seedPastMeetings(data)) {
    const host = data.accounts.find(({ id }) => id === meeting.organizer_id);
    if (!host) continue;
    const attended = connections.flatMap(
      ({ meeting_id, participant_id, start_time, end_time }): Attended[] => {
        // Only connections of this meeting count, and only those with a known participant and an
        // end. A meeting that keeps none is dropped by demoYear.
        const who = meeting.participants.find(({ id }) => id === participant_id);
        if (meeting_id !== meeting.id || !who || !end_time) return [];
        return [{ participant_id, name: who.name, start_time, end_time }];
      },
    );
    const { id, subject, access_code, reference_number } = meeting;
    yield { id, subject, access_code, reference_number, department: '', host, attended };
  }
}

export interface Year {
  calls: Call[];
  charges: Charge[];
  meetingSummaries: MeetingSummary[];
}
/**
 * Keyed weakly, so a year can go when its data object goes.
 */
const years = new WeakMap<object, Year>();

/** What the demo's companies have used in the last year. Months that are over stand on an invoice. */
export function demoYear(data: Data): Year {
  const held = years.get(data);
  if (held) return held;
  const year: Year = { calls: [], charges: [], meetingSummaries: [] };
  // Stored before it is filled: a call for the same data in the meantime gets this object and
  // doesn't start another year.
  years.set(data, year);
  const now = Date.now();
  const thisMonth = isoDay(now).slice(0, 7);
  const companies = groupBy(data.accounts, ({ organization_id }) => organization_id);
  const meetings = Object.values(companies).flatMap((hosts) => [...yearOf(hosts, now)]);
  const ids = { call: FIRST.call, charge: FIRST.charge };
  const used = new Map<string, number>();
  // What follows reads the first entry of attended without asking, so meetings with nobody in them
  // have to go first.
  const withEnd = [...meetings, ...listed(data)].filter(({ attended }) => attended.length > 0);
  withEnd.sort((a, b) => (a.attended[0]!.start_time < b.attended[0]!.start_time ? -1 : 1));
  const departments = new Map(data.departments.map(({ id, label }) => [id, label]));
  for (const { host, ...rest } of withEnd) {
    const meeting = { ...rest, host, department: departments.get(host.department_id ?? 0) ?? '' };
    const { organization_id } = meeting.host;
    // Free minutes are counted by company, month and group, as in "1 2027-01 3". The month is the
    // one in which the first participant left.
    const key = (group: number) => `${organization_id} ${meeting.attended[0]!.end_time.slice(0, 7)} ${group}`;
    const usage = usageOf(
      meeting,
      {
        currency: currencyOf(data, organization_id),
        rates: USUAL_RATES,
        // What earlier meetings of the month have left over. The count is raised only after
        // usageOf has returned.
        left: (rate) => rate.free_usage - (used.get(key(rate.grouped_billing_id)) ?? 0),
      },
      (kind) => {
        ids[kind] += 1;
        return ids[kind];
      },
    )!;
    for (const charge of usage.charges) {
      const place = key(charge.grouped_billing_id ?? 0);
      used.set(place, (used.get(place) ?? 0) + charge.free_minutes);
      if (charge.month < thisMonth) Object.assign(charge, billOf(charge));
    }
    // Built after the charges have their invoice ids, so that each call can take over those of the
    // charge it belongs to. In the running month there are none to take over.
    const bills = new Map(usage.charges.map((charge) => [charge.id, charge]));
    for (const call of usage.calls) {
      const { billing_account_invoice_id, account_transaction_id } = bills.get(call.minute_usage_id)!;
      Object.assign(call, { billing_account_invoice_id, account_transaction_id });
    }
    usage.summary.billing_account_invoice_id = usage.charges[0]!.billing_account_invoice_id;
    year.calls.push(...usage.calls);
    year.charges.push(...usage.charges);
    year.meetingSummaries.push(usage.summary);
  }
  return year;
}

/** The invoice of a company's month, and the line on it for a group of numbers. What was free has no line. */
function billOf({ organization_id, month, grouped_billing_id }: Charge) {
  // Here years is a number and hides the map above. Company 2 in "2027-03" gives place 2000 + 7 *
  // 12 + 3 = 2087, so invoice 8002087, and for group 3 transaction 8120873. Groups need to stay
  // below 10, or they would run into the next month's ids.
  const [years = 0, months = 0] = month.split('-').map(Number);
  const place = organization_id * 1_000 + ((years - 2020) * 12 + months);
  return {
    billing_account_invoice_id: INVOICES + place,
    account_transaction_id:
      grouped_billing_id === null ? null : TRANSACTIONS + place * 10 + grouped_billing_id,
  };
}
