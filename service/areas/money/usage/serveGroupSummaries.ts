/*
 * Turns charges into one row for each month and billing group, and serves the rows as a list and a
 * file. The summing function is handed to sumsByMonth, which calls it for a month at a time and
 * keeps what finished months came to. While a month is added up, its rows also carry sets of
 * accounts, which become the numbers of hosts at the end. serveMonthReport then adds the date and
 * lets in only the reseller's administrators.
 */
import type { Service } from '../../../ground/service';
import { groupName } from '../billing/sheetText';
import { serveMonthReport } from './serveMonthReport';
import { sumsByMonth } from './sumsByMonth';

interface GroupSummary {
  id: string;
  /**
   * A key such as "billing_groups.names.local"; the file cuts the prefix off again before it looks
   * up the name.
   */
  billing_group: string;
  month: string;
  unlimited_organizers: number;
  unlimited_minutes: number;
  usage_based_organizers: number;
  included_minutes: number;
  chargeable_minutes: number;
}

/** What all companies together have used, by group of dial-in numbers. */
export function serveGroupSummaries(service: Service): void {
  const { tables } = service;

  const groupSummaries = sumsByMonth(service, (month): GroupSummary[] => {
    const rows = new Map<string, GroupSummary & { unlimited: Set<number>; paying: Set<number> }>();
    // Totals are split by account as well, since hosts are counted from them. Charges without a
    // group are left out.
    const used = tables.charges.totals(
      { by: ['billing_group', 'account_id', 'rate'], sum: ['free_minutes', 'chargeable_minutes'] },
      { month, billing_group: { not: null } },
    );
    for (const { billing_group, account_id, rate, free_minutes, chargeable_minutes } of used) {
      const row = rows.get(billing_group!) ?? {
        id: `${month} ${billing_group}`,
        billing_group: `billing_groups.names.${billing_group}`,
        month,
        unlimited_organizers: 0,
        unlimited_minutes: 0,
        usage_based_organizers: 0,
        included_minutes: 0,
        chargeable_minutes: 0,
        unlimited: new Set(),
        paying: new Set(),
      };
      rows.set(billing_group!, row);
      // A set counts an account once even if it comes back with a second rate. Whoever has charges
      // both with a rate and without one in a month counts on both sides.
      row[rate ? 'paying' : 'unlimited'].add(account_id);
      row[rate ? 'included_minutes' : 'unlimited_minutes'] += free_minutes;
      row.chargeable_minutes += chargeable_minutes;
    }
    // The sets give way to their sizes here, so that neither the kept months nor the answers
    // contain them.
    return [...rows.values()].map(({ unlimited, paying, ...row }) => ({
      ...row,
      unlimited_organizers: unlimited.size,
      usage_based_organizers: paying.size,
    }));
  });
  serveMonthReport(
    service,
    '/dial_in_number_group_summaries',
    groupSummaries,
    {
      id: 'id',
      billing_group: 'billing_group',
      date: 'date',
      billing_date: 'date',
      unlimited_organizers: { whole: 'unlimited_organizers' },
      unlimited_minutes: { whole: 'unlimited_minutes' },
      usage_based_organizers: { whole: 'usage_based_organizers' },
      included_minutes: { whole: 'included_minutes' },
      chargeable_minutes: { whole: 'chargeable_minutes' },
    },
    {
      'Dial-in Number Group Summary ID': ({ id }) => id,
      'Billing group': ({ billing_group }) => groupName(billing_group.replace('billing_groups.names.', '')),
      Date: ({ month }) => `${month}-01`,
      'Unlimited hosts': ({ unlimited_organizers }) => unlimited_organizers,
      'Unlimited minutes': ({ unlimited_minutes }) => unlimited_minutes,
      'Usage based hosts': ({ usage_based_organizers }) => usage_based_organizers,
      'Included minutes': ({ included_minutes }) => included_minutes,
      'Chargeable minutes': ({ chargeable_minutes }) => chargeable_minutes,
    },
  );
}
