/*
 * Sums up the ledger's subscription and usage charges by month, plan and currency, and serves the
 * rows as a list and a file. A month's entries are first grouped by company, because only
 * subscription charges tell the plan, and the usage of the same company has to follow it.
 * sumsByMonth calls the summing function for the months it has not kept yet, and serveMonthReport
 * dates the rows and admits only the reseller's administrators.
 */
import { groupBy } from 'es-toolkit';
import { AccountTransactionType } from '../../../../src/core/constants/billing';
import type { Service } from '../../../ground/service';
import { serveMonthReport } from './serveMonthReport';
import { decimal } from './serveReport';
import { sumsByMonth } from './sumsByMonth';

interface PlanSummary {
  id: string;
  plan_name: string;
  month: string;
  organizers: number;
  exempt_organizers: number;
  included_minutes: number;
  chargeable_minutes: number;
  /**
   * Null as long as no such charge was added, which leaves the cell in the file empty; a sum of 0
   * is written as an amount.
   */
  subscription_charges: number | null;
  usage_charges: number | null;
  total_charges: number;
  currency: string;
}

/** What all companies together have used and paid, by plan. */
export function servePlanSummaries(service: Service): void {
  const { data, tables } = service;

  /** What was billed that month: the ledger knows which plan a company had then, and for how many hosts. */
  const planSummaries = sumsByMonth(service, (month): PlanSummary[] => {
    const rows = new Map<string, PlanSummary>();
    // The bounds are compared as text, so no month needs its length: "2026-03-32" comes after
    // every moment of March 31 and before "2026-04-01".
    const created_at = { from: `${month}-01`, below: `${month}-32` };
    const { SUBSCRIPTION_CHARGE, USAGE_CHARGE } = AccountTransactionType;
    const billed = tables.transactions.find({
      transaction_type: [SUBSCRIPTION_CHARGE, USAGE_CHARGE],
      created_at,
    });
    // Object keys are text, hence the String(id) below. Entries without a company gather under
    // "0".
    for (const [organization, entries] of Object.entries(
      groupBy(billed, (entry) => entry.organization_id ?? 0),
    )) {
      const company = data.organizations.find(({ id }) => String(id) === organization);
      const plans = entries.filter(({ transaction_type }) => transaction_type === SUBSCRIPTION_CHARGE);
      // The first subscription charge names the plan for all the company's entries of the month.
      // With usage alone the name is empty, and such companies share a row for each currency.
      const plan_name = plans[0]?.item ?? '';
      for (const entry of entries) {
        const { transaction_type, currency, amount, host_limit, quantity, free_quantity } = entry;
        // An empty plan name drops out, which leaves for instance "2026-03 USD" instead of
        // "2026-03 Pro USD".
        const id = [month, plan_name, currency.toUpperCase()].filter(Boolean).join(' ');
        const row = rows.get(id) ?? {
          id,
          plan_name,
          month,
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
        row.total_charges += amount;
        if (transaction_type === SUBSCRIPTION_CHARGE) {
          const isExempt = company?.exempt_from_per_organizer_minimum_fees;
          row.subscription_charges = (row.subscription_charges ?? 0) + amount;
          // Hosts are taken from the first subscription charge only: a company with two charges
          // for 5 hosts each adds 5, not 10.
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
  serveMonthReport(
    service,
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
      Date: ({ month }) => `${month}-01`,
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
}
