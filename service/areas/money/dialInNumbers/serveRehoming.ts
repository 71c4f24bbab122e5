import { z } from 'zod';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { isOver } from '../../calls/meetings/Meeting';
import type { Account } from '../../people/accounts/Account';
import { type DialInNumber, isPersonal } from '../../people/accounts/DialInNumber';
import { resellerAdministrator } from '../../people/accounts/rights';
import { numberOf } from './numberOf';
import { offeredTo } from './offeredTo';

const From = z.object({ source_id: z.coerce.number() });
const Move = From.extend({ destination_id: z.coerce.number() });

/** Accounts that were deleted may be restored: they get the new number too, but decide nothing. */
const isThere = ({ deleted_at }: Account) => !deleted_at;

/** Gives everybody who has one dial-in number another one. */
export function serveRehoming(service: Service): void {
  const { http, data } = service;

  /** Who has a number: under a personal one somebody is called themselves, the others lead into meetings. */
  function holdersOf({ id, feature_id }: DialInNumber) {
    const has = ({ dial_in_ids }: { dial_in_ids: readonly number[] }) => dial_in_ids.includes(feature_id);
    return {
      hosts: data.accounts.filter((account) => has(account) || account.call_me_number === id),
      meetings: data.meetings.filter((meeting) => has(meeting) && !isOver(meeting)),
      // their next meetings are made later
      series: data.series.filter(({ meeting }) => has(meeting)),
    };
  }

  /** Leaves the numbers that all of them can use. */
  function canReplace(source: DialInNumber, { hosts, meetings }: ReturnType<typeof holdersOf>) {
    const companies = new Set([...hosts.filter(isThere), ...meetings].map((one) => one.organization_id));
    const offers = [...companies].map((company) => offeredTo(service, company));
    const isCalled = new Set(data.accounts.map(({ call_me_number }) => call_me_number));
    return (number: DialInNumber) =>
      number !== source &&
      number.active !== false &&
      number.display !== false &&
      (number.number_type ?? 0) === (source.number_type ?? 0) &&
      (companies.size > 0 || !number.organization_id) &&
      // A call under a personal number reaches one person.
      !(isPersonal(number) && isCalled.has(number.id)) &&
      offers.every((isOffered) => isOffered(number));
  }

  /** How many it would concern, a series as one meeting, and which numbers could take its place. */
  http.get('/dial_in_numbers/rehome', ({ query, session }) => {
    resellerAdministrator(data, session);
    const source = numberOf(service, From.parse(query).source_id);
    const holders = holdersOf(source);
    const planned = holders.meetings.filter(({ personal }) => !personal);
    return {
      hosts: holders.hosts.filter(isThere).length,
      meetings: new Set([
        ...planned.map(({ id, series_id = id }) => series_id),
        ...holders.series.map(({ id }) => id),
      ]).size,
      destination_ids: data.dialInNumbers.filter(canReplace(source, holders)).map(({ id }) => id),
    };
  });

  http.put('/dial_in_numbers/rehome', ({ body, session }) => {
    resellerAdministrator(data, session);
    const { source_id, destination_id } = Move.parse(body);
    const [source, destination] = [numberOf(service, source_id), numberOf(service, destination_id)];
    const holders = holdersOf(source);
    if (!canReplace(source, holders)(destination))
      throw new Refusal(422, {
        destination: ['Not everyone who has the old number could use this one. Choose another one.'],
      });
    const moved = (ids: readonly number[]) => [
      ...new Set(ids.map((id) => (id === source.feature_id ? destination.feature_id : id))),
    ];
    for (const holder of [...holders.hosts, ...holders.meetings])
      touch(holder).dial_in_ids = moved(holder.dial_in_ids);
    for (const account of holders.hosts)
      if (account.call_me_number === source_id) account.call_me_number = destination_id;
    for (const series of holders.series)
      touch(series).meeting.dial_in_ids = moved(series.meeting.dial_in_ids);
    return {};
  });
}
