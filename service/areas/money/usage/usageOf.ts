/*
 * Turns the attendance of one meeting into records: a charge for each billing group, a call for
 * each stay, and one summary. `usageOf` sorts the stays by the group whose rate applies, splits
 * each group's minutes into free and chargeable ones, and then spreads that split over the group's
 * calls. It stores nothing itself: the ids, the rates and the minutes that are left come from the
 * caller.
 */
import { groupBy, sortBy } from 'es-toolkit';
import type { Account } from '../../people/accounts/Account';
import type { Call, Charge, MeetingSummary } from './Usage';
import { costOf, type UsageRate } from './usageRates';

/** A person's time in a meeting. */
export interface Attended {
  participant_id: number;
  name: string;
  start_time: string;
  end_time: string;
  /** The two numbers of a call by telephone, and the group of the one that was called. */
  ani?: string;
  dnis?: string;
  grouped_billing_id?: number | null;
}

export interface Held {
  id: number;
  subject: string;
  access_code: string;
  reference_number: string | null;
  department: string;
  host: Account;
  attended: readonly Attended[];
  /** In the rooms beside it, which are charged by themselves. */
  beside?: readonly Attended[];
}

export interface Prices {
  currency: string;
  rates: readonly UsageRate[];
  /** How many of a group's minutes the plan still includes this month. */
  left: (rate: UsageRate) => number;
}

interface Usage {
  calls: Call[];
  charges: Charge[];
  summary: MeetingSummary;
}

/** Telephone networks count begun minutes. */
const minutesOf = ({ start_time, end_time }: Pick<Attended, 'start_time' | 'end_time'>) =>
  Math.max(Math.ceil((Date.parse(end_time) - Date.parse(start_time)) / 60_000), 1);

/** How long anybody was there: nothing that lies between a trial and the meeting, or while the service was away. */
function lengthOf(attended: readonly Attended[]) {
  // Overlapping stays count once and gaps not at all. For 10:00–10:10, 10:05–10:20 and 10:30–10:40
  // this adds 10, 10 and 10 minutes, so 30 and not 40. `until` keeps the latest end so far, else a
  // short stay inside a long one would make later minutes count twice.
  let [ms, until] = [0, 0];
  for (const { start_time, end_time } of sortBy(attended, ['start_time'])) {
    const end = Date.parse(end_time);
    ms += Math.max(end - Math.max(Date.parse(start_time), until), 0);
    until = Math.max(end, until);
  }
  return Math.max(Math.ceil(ms / 60_000), 1);
}

/** The most people who were there at the same time. */
function peakOf(attended: readonly Attended[]) {
  const steps = attended.flatMap(({ start_time, end_time }) => [
    { time: start_time, change: 1 },
    { time: end_time, change: -1 },
  ]);
  // At the same moment leaving comes before arriving, so somebody who goes at 10:05 and another
  // who comes at 10:05 don't make two. A stay that ends when it starts therefore never raises the
  // count, which is why the peak begins at 1.
  steps.sort((a, b) => (a.time === b.time ? a.change - b.change : a.time < b.time ? -1 : 1));
  let now = 0;
  return steps.reduce((most, { change }) => {
    now += change;
    return Math.max(most, now);
  }, 1);
}

/** What a meeting has used, and what it costs; nothing where nobody came. */
export function usageOf(
  { host, attended, beside = [], id: conference_call_id, ...meeting }: Held,
  { currency, rates, left }: Prices,
  newId: (kind: 'call' | 'charge') => number,
): Usage | undefined {
  if (attended.length === 0) return undefined;
  // Rooms beside the meeting stretch its start, end and length, but their minutes are in none of
  // its charges or calls.
  const all = [...attended, ...beside];
  // Times are sorted as text, which is their order in time only while all of them are written in
  // the same ISO form.
  const start_time = all.map((one) => one.start_time).sort()[0]!;
  const end_time = all
    .map((one) => one.end_time)
    .sort()
    .at(-1)!;
  // The end decides the month: a meeting from 23:50 on 31 January to 00:10 on 1 February belongs
  // to February.
  const month = end_time.slice(0, 7);
  const { id: organizer_id, organization_id, person } = host;
  const billed = { billing_account_invoice_id: null, account_transaction_id: null };
  const calls: Call[] = [];
  const charges: Charge[] = [];
  const priced = ({ grouped_billing_id }: Attended) =>
    rates.find((rate) => rate.grouped_billing_id === grouped_billing_id);

  // Whoever has no rate, such as people without a billing group, lands under 0. Their charge has
  // no group, rate or cost, and all its minutes are free.
  for (const group of Object.values(groupBy(attended, (one) => priced(one)?.grouped_billing_id ?? 0))) {
    const rate = priced(group[0]!);
    const minutes = group.reduce((sum, one) => sum + minutesOf(one), 0);
    // `left` may be below zero once the included minutes are used up, hence the inner `Math.max`.
    // With 7 minutes, 5 left and a rate of 1.5, 5 are free and 2 cost 3.
    const free = !rate || rate.rate === 0 ? minutes : Math.min(minutes, Math.max(left(rate), 0));
    const charge: Charge = {
      id: newId('charge'),
      organization_id,
      ...billed,
      conference_call_id,
      account_id: organizer_id,
      name: person.name,
      email: person.email,
      conference_call_end_time: end_time,
      month,
      grouped_billing_id: rate?.grouped_billing_id ?? null,
      billing_group: rate?.name ?? null,
      minutes,
      free_minutes: free,
      chargeable_minutes: minutes - free,
      rate: rate?.rate ?? null,
      cost: rate ? costOf(minutes - free, rate.rate) : null,
      currency,
    };
    charges.push(charge);
    // Calls use up the free minutes in their order. With 5 free, calls of 4 and 3 minutes have 0
    // and 2 chargeable ones, which together are the charge's 2.
    let counted = 0;
    for (const one of group) {
      // The first minutes are the free ones.
      const duration_in_minutes = minutesOf(one);
      const before = Math.max(counted - free, 0);
      counted += duration_in_minutes;
      const chargeable_minutes = Math.max(counted - free, 0) - before;
      calls.push({
        id: newId('call'),
        organization_id,
        ...billed,
        conference_call_id,
        minute_usage_id: charge.id,
        organizer_id,
        organizer_name: person.name,
        organizer_email: person.email,
        participant_id: one.participant_id,
        name_of_attendee: one.name,
        start_time: one.start_time,
        end_time: one.end_time,
        month,
        ani: one.ani ?? '',
        dnis: one.dnis ?? '',
        grouped_billing_id: charge.grouped_billing_id,
        billing_group: charge.billing_group,
        duration_in_minutes,
        chargeable_minutes,
        cost: costOf(chargeable_minutes, rate?.rate ?? 0),
        currency,
      });
    }
  }

  // The id is the meeting's own, so there is one summary for each meeting. Charges without a cost
  // count as 0, and the sum is rounded to tenths again because adding decimals can leave a tiny
  // remainder.
  const summary: MeetingSummary = {
    id: conference_call_id,
    access_code: meeting.access_code,
    subject: meeting.subject,
    organization_id,
    billing_account_invoice_id: null,
    account_id: organizer_id,
    name: person.name,
    email: person.email,
    department: meeting.department,
    reference_number: meeting.reference_number,
    participant_attended: new Set(attended.map(({ participant_id }) => participant_id)).size,
    peak_participants: peakOf(attended),
    start_time,
    end_time,
    duration_in_minutes: lengthOf(all),
    total_minutes: charges.reduce((sum, { minutes }) => sum + minutes, 0),
    chargeable_minutes: charges.reduce((sum, { chargeable_minutes }) => sum + chargeable_minutes, 0),
    cost: Math.round(charges.reduce((sum, { cost }) => sum + (cost ?? 0), 0) * 10) / 10,
    currency,
  };
  return { calls, charges, summary };
}
