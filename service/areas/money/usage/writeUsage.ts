/*
 * Hooks into the end of meetings and stores what each one used. `keepUsage` collects who attended,
 * by computer and by telephone, has `usageOf` price it with the company's rates, and writes calls,
 * charges and summary in one transaction. The charges written here are also what `usedIn` adds up
 * for later meetings, so each one lowers the included minutes that are left in its month.
 */
import type { Service } from '../../../ground/service';
import { meetingEnds } from '../../calls/meetings/attendance';
import { laterReferences } from '../../calls/meetings/conduct';
import type { Meeting } from '../../calls/meetings/Meeting';
import { findAccount, sessionAdministers } from '../../people/accounts/rights';
import { findCompany } from '../../people/organizations/Company';
import { currencyOf } from '../billing/BillingAccount';
import type { Charge } from './Usage';
import { type Attended, usageOf } from './usageOf';
import { ratesOf } from './usageRates';

/** Writes down what each meeting has used when it ends. */
export function writeUsage(service: Service): void {
  const { data, tables } = service;
  meetingEnds.of(service).add((meeting) => keepUsage(service, meeting));
  // Administrators say afterwards for which project a meeting was.
  laterReferences.of(service).add(({ session }, id, reference_number) => {
    // The summary exists only after usage was written. For a meeting without one, or a session
    // that doesn't administer its company, the answer is false and nothing changes.
    const summary = tables.meetingSummaries.get(Number(id));
    if (!summary || !sessionAdministers(data, session, summary.organization_id)) return false;
    tables.meetingSummaries.put({ ...summary, reference_number });
    return true;
  });
}

/**
 * The number from which a company's calls into a country go out: the one chosen for that, its own before everybody's,
 * else the first that people dial there. Another company's own number calls for that company alone.
 */
function callerInto({ dialInNumbers }: Service['data'], company: number, country = '') {
  // A number without `active` counts as active, and one without a company is open to everybody.
  const usable = dialInNumbers.filter(
    ({ active, organization_id }) => active !== false && (organization_id ?? company) === company,
  );
  // For a call to DE, a number that lists DE wins, the company's own first. Failing that, only a
  // number in DE without any list will do: one whose list lacks DE is passed over although it is
  // there.
  const chosen = usable.filter(({ dialout_country_codes }) => dialout_country_codes?.includes(country));
  return (
    chosen.find(({ organization_id }) => organization_id === company) ??
    chosen[0] ??
    usable.find(
      ({ country_code, dialout_country_codes }) => !dialout_country_codes && country_code === country,
    )
  );
}

function attendedIn({ data, tables }: Service, meeting: Meeting): Attended[] {
  const people = new Map(meeting.participants.map((participant) => [participant.id, participant]));
  // One moment for everything still open, so that connections and calls without an end all stop
  // together.
  const now = new Date().toISOString();
  const byComputer = tables.connections.find({ meeting_id: meeting.id }).flatMap((connection): Attended[] => {
    const { participant_id, start_time, end_time, watches } = connection;
    const name = people.get(participant_id)?.name;
    // Connections that only watch, or whose participant isn't in the meeting's list, use no
    // minutes.
    return name === undefined || watches
      ? []
      : [{ participant_id, name, start_time, end_time: end_time ?? now }];
  });
  const byTelephone = meeting.participants.flatMap((participant) =>
    (participant.phone_calls ?? []).map(({ from, to, ...called }): Attended => {
      // they may have been called elsewhere since
      const { id, name, phone_number, country_code } = { ...participant, ...called };
      // Country codes are compared in capitals. Where no number fits, the call is kept with an
      // empty `ani` and no billing group, so `usageOf` finds no rate and its minutes cost nothing.
      const number = callerInto(data, meeting.organization_id, country_code?.toUpperCase());
      return {
        participant_id: id,
        name,
        start_time: from,
        end_time: to ?? now,
        ani: number?.international_format.replace(/[^\d+]/g, '') ?? '',
        dnis: phone_number ?? '',
        grouped_billing_id: number?.grouped_billing_id ?? null,
      };
    }),
  );
  return [...byComputer, ...byTelephone];
}

/** The time in rooms beside a meeting: it lasts on while everybody is there. */
const attendedBeside = (service: Service, { id, access_code }: Meeting) =>
  service.tables.pastMeetings
    .find({ access_code, id: { above: id } })
    .flatMap(({ meeting }) => (meeting.breakout?.primary_id === id ? attendedIn(service, meeting) : []));

function keepUsage(service: Service, meeting: Meeting): void {
  const { data, tables, newId, transaction } = service;
  // The second search goes through the plain list by id alone, for a host whom `findAccount`
  // doesn't return.
  const host =
    findAccount(data, meeting.organizer_id) ?? data.accounts.find(({ id }) => id === meeting.organizer_id);
  // A summary means that this meeting is already written down. Without this check, a second end
  // would charge it again under new ids.
  if (!host || tables.meetingSummaries.get(meeting.id)) return;
  const company = findCompany(service, meeting.organization_id);
  const month = new Date().toISOString().slice(0, 7);
  const { id, subject, access_code, reference_number } = meeting;
  const usage = usageOf(
    {
      id,
      subject,
      access_code,
      reference_number,
      department: data.departments.find(({ id }) => id === host.department_id)?.label ?? '',
      host,
      attended: attendedIn(service, meeting),
      beside: attendedBeside(service, meeting),
    },
    {
      currency: currencyOf(data, company.id),
      rates: ratesOf(service, company),
      // With 500 included and 480 gone, 20 are left, so a call of 30 minutes has 20 free and 10
      // chargeable. This can fall below zero; `usageOf` takes that as none.
      left: ({ free_usage, grouped_billing_id }) =>
        free_usage - usedIn(service, { organization_id: company.id, month, grouped_billing_id }),
    },
    newId,
  );
  if (!usage) return;
  // The summary belongs in the same transaction as the rest, because the check above takes it as
  // the sign that calls and charges are there.
  transaction(() => {
    for (const call of usage.calls) tables.calls.put(call);
    for (const charge of usage.charges) tables.charges.put(charge);
    tables.meetingSummaries.put(usage.summary);
  });
}

/** How many of the included minutes are gone. */
const usedIn = (
  { tables }: Service,
  where: Pick<Charge, 'organization_id' | 'month' | 'grouped_billing_id'>,
): number => tables.charges.totals({ by: ['month'], sum: ['free_minutes'] }, where)[0]?.free_minutes ?? 0;
