/*
 * Builds three monthly summaries for the reseller and serves each as a list and as a CSV export.
 * For every summary a function turns one month into finished rows, `sumsByMonth` makes of it the
 * source of rows, and the inner `serve` puts both routes on that source. Plans are summed from the
 * ledger, numbers from the calls, and groups of numbers from the charges. In each case entries are
 * folded into a Map, whose key decides what ends up in the same row.
 */
import { groupBy } from 'es-toolkit';
import type { FastifyRequest } from 'fastify';
import { AccountTransactionType } from '../../../../src/core/constants/billing';
import type { Service } from '../../../ground/service';
import { resellerAdministrator } from '../../people/accounts/rights';
import { answerRows, type Columns, wantedRows } from '../../people/console/lists';
import { type ExportColumns, serveCsvExport } from '../../people/csvExports/serveCsvExport';
import { decimal } from './serveReport';
import { sumsByMonth } from './sumsByMonth';

interface PlanSummary {
  id: string;
  plan_name: string;
  date: string;
  organizers: number;
  exempt_organizers: number;
  included_minutes: number;
  chargeable_minutes: number;
  /**
   * Null means that no such charge was billed, which differs from charges that add up to 0. The
   * same goes for the usage charges.
   */
  subscription_charges: number | null;
  usage_charges: number | null;
  total_charges: number;
  currency: string;
}
interface NumberSummary {
  id: string;
  country_code: string;
  billing_code: string;
  billing_group: string | null;
  carrier: string;
  date: string;
  phone_number: string;
  included_minutes: number;
  chargeable_minutes: number;
  total_minutes: number;
  usage_charges: number;
  total_charges: number;
  currency: string;
}
/**
 * A host is unlimited where the minutes have no rate, and usage based where they have one.
 * Somebody with both kinds in a month counts on both sides.
 */
interface GroupSummary {
  id: string;
  billing_group: string;
  date: string;
  unlimited_organizers: number;
  unlimited_minutes: number;
  usage_based_organizers: number;
  included_minutes: number;
  chargeable_minutes: number;
}

/** At noon, so that it is the first of the month in every time zone. */
const dateOf = (month: string) => `${month}-01T12:00:00.000Z`;

/** What all companies together have used, month by month: by plan, by dial-in number, by group of numbers. */
export function serveMonthReports(service: Service): void {
  const { http, data, tables } = service;

  // List and export share the rows and the columns, so a condition in the query has the same
  // meaning for both.
  function serve<R extends { id: string }>(
    path: string,
    rows: () => Promise<R[]>,
    columns: Columns<R>,
    file: ExportColumns<R>,
  ) {
    http.get(path, async (request, reply) => {
      resellerAdministrator(data, request.session);
      return answerRows(request, reply, await rows(), columns);
    });
    // The rights are checked outside the generator on purpose. The body of a generator runs only
    // when its first row is asked for, so a check inside it would refuse too late, after the
    // export had begun to read.
    const wanted = (request: FastifyRequest) => {
      resellerAdministrator(data, request.session);
      return (async function* () {
        yield* wantedRows(request, await rows(), columns);
      })();
    };
    serveCsvExport(service, path, file, wanted, { isAboutAll: true });
  }

  /** What was billed that month: the ledger knows which plan a company had then, and for how many hosts. */
  const planSummaries = sumsByMonth(service, (month): PlanSummary[] => {
    const rows = new Map<string, PlanSummary>();
    // These are compared as text, so the 32nd need not exist: "2027-01-31T23:59:59.999Z" sorts
    // before "2027-01-32", and "2027-02-01" after it. This holds for months of any length.
    const created_at = { from: `${month}-01`, below: `${month}-32` };
    const { SUBSCRIPTION_CHARGE, USAGE_CHARGE } = AccountTransactionType;
    const billed = tables.transactions.find({
      transaction_type: [SUBSCRIPTION_CHARGE, USAGE_CHARGE],
      created_at,
    });
    // The company's entries are needed together, because the plan's name stands only on its
    // subscription charge. Entries without a company are gathered under 0.
    for (const [organization, entries] of Object.entries(
      groupBy(billed, (entry) => entry.organization_id ?? 0),
    )) {
      // The keys of the grouped object are text, hence the comparison as text.
      const company = data.organizations.find(({ id }) => String(id) === organization);
      const plans = entries.filter(({ transaction_type }) => transaction_type === SUBSCRIPTION_CHARGE);
      // A company billed for usage alone has no plan here, and its row goes without a name.
      const plan_name = plans[0]?.item ?? '';
      for (const entry of entries) {
        const { transaction_type, currency, amount, host_limit, quantity, free_quantity } = entry;
        // Companies with the same plan and currency share a row, such as "2027-01 Basic USD". An
        // empty plan name is left out, which gives "2027-01 USD".
        const id = [month, plan_name, currency.toUpperCase()].filter(Boolean).join(' ');
        const row = rows.get(id) ?? {
          id,
          plan_name,
          date: dateOf(month),
          organizers: 0,
          exempt_organizers: 0,
          included_minutes: 0,
          chargeable_minutes: 0,
          subscription_charges: null,
          usage_charges: null,
          total_charges: 0,
          currency,
        };
        rows.set(id, row);
        // A subscription charge of 5000 and a usage charge of 1200 in one row make a total of
        // 6200, and the branches below split the same amounts by type.
        row.total_charges += amount;
        if (transaction_type === SUBSCRIPTION_CHARGE) {
          const isExempt = company?.exempt_from_per_organizer_minimum_fees;
          row.subscription_charges = (row.subscription_charges ?? 0) + amount;
          // The host limit is taken from the first subscription charge only. A company with two
          // charges for 10 hosts in the month adds 10 hosts, not 20, though both amounts count.
          if (entry === plans[0]) row[isExempt ? 'exempt_organizers' : 'organizers'] += host_limit ?? 0;
        } else {
          row.usage_charges = (row.usage_charges ?? 0) + amount;
          row.included_minutes += free_quantity ?? 0;
          row.chargeable_minutes += quantity ?? 0;
        }
      }
    }
    return [...rows.values()];
  });
  serve(
    '/plan_summaries',
    planSummaries,
    {
      id: 'id',
      plan_name: 'plan_name',
      date: 'date',
      organizers: { whole: 'organizers' },
      exempt_organizers: { whole: 'exempt_organizers' },
      included_minutes: { whole: 'included_minutes' },
      chargeable_minutes: { whole: 'chargeable_minutes' },
      subscription_charges: { whole: 'subscription_charges' },
      usage_charges: { whole: 'usage_charges' },
      total_charges: { whole: 'total_charges' },
    },
    {
      'Plan Summary ID': ({ id }) => id,
      'Plan Name': ({ plan_name }) => plan_name,
      Date: ({ date }) => date.slice(0, 10),
      Hosts: ({ organizers }) => organizers,
      'Exempt hosts': ({ exempt_organizers }) => exempt_organizers,
      'Included minutes': ({ included_minutes }) => included_minutes,
      'Chargeable minutes': ({ chargeable_minutes }) => chargeable_minutes,
      'Subscription charges': ({ subscription_charges, currency }) => decimal(subscription_charges, currency),
      'Usage charges': ({ usage_charges, currency }) => decimal(usage_charges, currency),
      'Total charges': ({ total_charges, currency }) => decimal(total_charges, currency),
      Currency: ({ currency }) => currency.toUpperCase(),
    },
  );

  const numberSummaries = sumsByMonth(service, (month): NumberSummary[] => {
    // Keys keep only digits and the plus sign, so "+1 555-0100" is found as "+15550100". The
    // telephones of the calls are looked up in this form.
    const numbers = new Map(
      data.dialInNumbers.map((number) => [number.international_format.replace(/[^\d+]/g, ''), number]),
    );
    const rows = new Map<string, NumberSummary>();
    // The table does the first summing, so the loop meets one entry for each combination of these
    // four fields and not one for each call.
    const used = tables.calls.totals(
      {
        by: ['ani', 'dnis', 'billing_group', 'currency'],
        sum: ['duration_in_minutes', 'chargeable_minutes', 'cost'],
      },
      { month, dnis: { above: '' } },
    );
    for (const { ani, dnis, billing_group, currency, ...sums } of used) {
      // Whoever was called was called from one of the numbers; else they have dialled it.
      const phone_number = numbers.has(ani) && !numbers.has(dnis) ? ani : dnis;
      // A number that is not in the list still gets its row, with country, billing code and
      // carrier left empty.
      const number = numbers.get(phone_number);
      // The other party's telephone is not part of the id, so all who used one number in the same
      // group and currency fall into one row. A missing group is left out of the id.
      const id = [month, phone_number, billing_group, currency].filter(Boolean).join(' ');
      const row = rows.get(id) ?? {
        id,
        country_code: number?.country_code ?? '',
        billing_code: number?.billing_code ?? '',
        billing_group,
        carrier: number?.carrier ?? '',
        date: dateOf(month),
        phone_number,
        included_minutes: 0,
        chargeable_minutes: 0,
        total_minutes: 0,
        usage_charges: 0,
        total_charges: 0,
        currency,
      };
      rows.set(id, row);
      row.total_minutes += sums.duration_in_minutes;
      row.chargeable_minutes += sums.chargeable_minutes;
      // Whatever was not charged counts as included: 60 minutes of which 45 are chargeable add 15
      // here, so that both parts make up the total.
      row.included_minutes += sums.duration_in_minutes - sums.chargeable_minutes;
      row.usage_charges += sums.cost;
      // Numbers bring no charges besides usage, so the total equals the usage charges.
      row.total_charges += sums.cost;
    }
    return [...rows.values()];
  });
  serve(
    '/dial_in_number_summaries',
    numberSummaries,
    {
      id: 'id',
      country_code: 'country_code',
      billing_code: 'billing_code',
      billing_group: 'billing_group',
      carrier: 'carrier',
      date: 'date',
      billing_date: 'date',
      phone_number: 'phone_number',
      included_minutes: { whole: 'included_minutes' },
      chargeable_minutes: { whole: 'chargeable_minutes' },
      total_minutes: { whole: 'total_minutes' },
      usage_charges: { whole: 'usage_charges' },
      total_charges: { whole: 'total_charges' },
    },
    {
      'Dial-in Number Summary ID': ({ id }) => id,
      'Country Code': ({ country_code }) => country_code,
      'Billing code': ({ billing_code }) => billing_code,
      'Billing group': ({ billing_group }) => billing_group,
      Carrier: ({ carrier }) => carrier,
      Date: ({ date }) => date.slice(0, 10),
      'Dial-in number': ({ phone_number }) => phone_number,
      'Included minutes': ({ included_minutes }) => included_minutes,
      'Chargeable minutes': ({ chargeable_minutes }) => chargeable_minutes,
      'Total minutes': ({ total_minutes }) => total_minutes,
      'Usage charge': ({ usage_charges, currency }) => decimal(usage_charges, currency),
      'Total charge': ({ total_charges, currency }) => decimal(total_charges, currency),
      Currency: ({ currency }) => currency.toUpperCase(),
    },
  );

  const groupSummaries = sumsByMonth(service, (month): GroupSummary[] => {
    // The sets hold account ids while the rows are being built. One account can turn up several
    // times in a group, once for each rate, and must count as one host.
    const rows = new Map<string, GroupSummary & { unlimited: Set<number>; paying: Set<number> }>();
    // Charges without a group, which come from computers, are left out, and that is why the group
    // can be taken as present below.
    const used = tables.charges.totals(
      { by: ['billing_group', 'account_id', 'rate'], sum: ['free_minutes', 'chargeable_minutes'] },
      { month, billing_group: { not: null } },
    );
    for (const { billing_group, account_id, rate, free_minutes, chargeable_minutes } of used) {
      const row = rows.get(billing_group!) ?? {
        id: `${month} ${billing_group}`,
        billing_group: `billing_groups.names.${billing_group}`,
        date: dateOf(month),
        unlimited_organizers: 0,
        unlimited_minutes: 0,
        usage_based_organizers: 0,
        included_minutes: 0,
        chargeable_minutes: 0,
        unlimited: new Set(),
        paying: new Set(),
      };
      rows.set(billing_group!, row);
      // A rate of null and a rate of 0 both count as unlimited.
      row[rate ? 'paying' : 'unlimited'].add(account_id);
      // Free minutes are included minutes for those who pay a rate, and unlimited minutes for the
      // others. With 100 free minutes at a rate and 40 without one, the row shows 100 included and
      // 40 unlimited.
      row[rate ? 'included_minutes' : 'unlimited_minutes'] += free_minutes;
      row.chargeable_minutes += chargeable_minutes;
    }
    // The sets are taken out and only their sizes go into the answer, in place of the zeros the
    // row began with.
    return [...rows.values()].map(({ unlimited, paying, ...row }) => ({
      ...row,
      unlimited_organizers: unlimited.size,
      usage_based_organizers: paying.size,
    }));
  });
  // `date` and `billing_date` are two names for the same field. The rows carry the group as a text
  // key, and the export cuts its prefix off to show the bare group.
  serve(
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
      'Billing group': ({ billing_group }) => billing_group.replace('billing_groups.names.', ''),
      // Noon of the first is cut down to the day, such as "2027-01-01".
      Date: ({ date }) => date.slice(0, 10),
      'Unlimited hosts': ({ unlimited_organizers }) => unlimited_organizers,
      'Unlimited minutes': ({ unlimited_minutes }) => unlimited_minutes,
      'Usage based hosts': ({ usage_based_organizers }) => usage_based_organizers,
      'Included minutes': ({ included_minutes }) => included_minutes,
      'Chargeable minutes': ({ chargeable_minutes }) => chargeable_minutes,
    },
  );
}
