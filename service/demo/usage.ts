/*
 * Works out calls, charges and summaries for the demo's meetings of a year. Generated and listed
 * meetings are put in order of time and priced one after the other, because each uses up free
 * minutes that the next no longer has. Charges of past months get invoice ids, which are then
 * copied to calls and summaries. The result is kept for each `data` object, so later callers share
 * the same arrays.
 */
import { currencyOf } from '../areas/money/billing/BillingAccount';
import type { Call, Charge, MeetingSummary } from '../areas/money/usage/Usage';
import { type Attended, type Held, usageOf } from '../areas/money/usage/usageOf';
import { usualRates } from '../areas/money/usage/usageRates';
import type { Data } from '../ground/area';
import { meetingsOfYear } from './meetingsOfYear';
import { seedPastMeetings } from './pastMeetings';
import { seedConnections } from './recordedMeeting';

/** Ids of the demo's year: far from each other, and from all that is made later on. */
const FIRST = { call: 6_000_000, charge: 7_000_000 };
const INVOICES = 8_000_000;
const TRANSACTIONS = 8_100_000;

/** The past meetings that the demo's people find in their lists, as they were. */
function* listed(data: Data): Iterable<Held> {
  const connections = seedConnections(data);
  for (const { meeting } of seedPastMeetings(data)) {
    const host = data.accounts.find(({ id }) => id === meeting.organizer_id);
    if (!host) continue;
    // A connection counts only if it belongs to this meeting, its participant is known and it has
    // ended. The department stays empty here and is filled in by `usageOfYear`.
    const attended = connections.flatMap(
      ({ meeting_id, participant_id, start_time, end_time }): Attended[] => {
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
 * Held weakly, so a year can go when its `data` is no longer used.
 */
const years = new WeakMap<object, Year>();

/** What the demo's companies have used in the last year. Months that are over stand on an invoice. */
export function usageOfYear(data: Data): Year {
  const held = years.get(data);
  if (held) return held;
  const year: Year = { calls: [], charges: [], meetingSummaries: [] };
  years.set(data, year);
  // Months are texts such as 2026-03, whose alphabetical order is also their order in time.
  const thisMonth = new Date().toISOString().slice(0, 7);
  const ids = { call: FIRST.call, charge: FIRST.charge };
  const used = new Map<string, number>();
  // Meetings that nobody attended have to go first: the sorting and the key below read
  // `attended[0]`.
  const withEnd = [...meetingsOfYear(data).map(({ held }) => held), ...listed(data)].filter(
    ({ attended }) => attended.length > 0,
  );
  // Free minutes go to the earliest meetings of a month, so the order decides which ones cost
  // money.
  withEnd.sort((a, b) => (a.attended[0]!.start_time < b.attended[0]!.start_time ? -1 : 1));
  const departments = new Map(data.departments.map(({ id, label }) => [id, label]));
  for (const { host, ...rest } of withEnd) {
    const meeting = { ...rest, host, department: departments.get(host.department_id ?? 0) ?? '' };
    const { organization_id } = meeting.host;
    const currency = currencyOf(data, organization_id);
    // Free minutes are counted by company, month and group of numbers; the month is that in which
    // the first attendee left.
    const key = (group: number) => `${organization_id} ${meeting.attended[0]!.end_time.slice(0, 7)} ${group}`;
    const usage = usageOf(
      meeting,
      {
        currency,
        rates: usualRates(currency),
        // Read while this meeting is priced, before its own charges are added to `used` below.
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
    // Made after the loop above has put the invoice ids on the charges, so each call can take them
    // from its own charge. In the current month there is nothing to take yet.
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
  // Ids follow from company and month, so all charges of a month meet on one invoice. For company
  // 728 in 2026-03, `place` is 728_000 + 6 * 12 + 3 = 728_075 and the invoice 8_728_075. Its line
  // for group 2 is 8_100_000 + 7_280_750 + 2 = 15_380_752; groups must stay below 10 to keep lines
  // apart.
  const [years = 0, months = 0] = month.split('-').map(Number);
  const place = organization_id * 1_000 + ((years - 2020) * 12 + months);
  return {
    billing_account_invoice_id: INVOICES + place,
    account_transaction_id:
      grouped_billing_id === null ? null : TRANSACTIONS + place * 10 + grouped_billing_id,
  };
}
