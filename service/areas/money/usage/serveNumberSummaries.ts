/*
 * Sums up calls by month, dial-in number, billing group and currency, and serves the rows as a
 * list and a file. Each month's totals come from the table of calls, and what is known of the
 * number itself is looked up among the service's dial-in numbers. sumsByMonth decides which months
 * are summed anew, and serveMonthReport dates the rows and checks who may read them.
 */
import type { Service } from '../../../ground/service';
import { groupName } from '../billing/sheetText';
import { serveMonthReport } from './serveMonthReport';
import { decimal } from './serveReport';
import { sumsByMonth } from './sumsByMonth';

interface NumberSummary {
  id: string;
  country_code: string;
  billing_code: string;
  billing_group: string | null;
  carrier: string;
  month: string;
  phone_number: string;
  included_minutes: number;
  chargeable_minutes: number;
  total_minutes: number;
  usage_charges: number;
  total_charges: number;
  currency: string;
}

/** What all companies together have used, by dial-in number. */
export function serveNumberSummaries(service: Service): void {
  const { data, tables } = service;

  const numberSummaries = sumsByMonth(service, (month): NumberSummary[] => {
    // The keys keep only digits and the plus, so "+49 30 1234" is found as "+49301234", the form
    // in which it is looked up below.
    const numbers = new Map(
      data.dialInNumbers.map((number) => [number.international_format.replace(/[^\d+]/g, ''), number]),
    );
    const rows = new Map<string, NumberSummary>();
    // Calls with an empty dnis, such as those of people who joined without a telephone, are left
    // out. Currencies stay apart, because their amounts cannot be added.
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
      // If both ends are dial-in numbers, the dialled one counts. A number that is no longer in
      // the list still gets its row, with its country, billing code and carrier empty.
      const number = numbers.get(phone_number);
      // This is also the key under which calls from different callers come together, for instance
      // "2026-03 +49301234 local eur". A missing group just drops out of it.
      const id = [month, phone_number, billing_group, currency].filter(Boolean).join(' ');
      const row = rows.get(id) ?? {
        id,
        country_code: number?.country_code ?? '',
        billing_code: number?.billing_code ?? '',
        billing_group,
        carrier: number?.carrier ?? '',
        month,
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
      // Of 10 minutes with 4 chargeable ones, 6 were included, so both columns always add up to
      // the total.
      row.included_minutes += sums.duration_in_minutes - sums.chargeable_minutes;
      // Costs can have a tenth of a cent, for which the file adds a digit: 6.5 cents stand there
      // as "0.065".
      row.usage_charges += sums.cost;
      row.total_charges += sums.cost;
    }
    return [...rows.values()];
  });
  serveMonthReport(
    service,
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
      'Billing group': ({ billing_group }) => billing_group && groupName(billing_group),
      Carrier: ({ carrier }) => carrier,
      Date: ({ month }) => `${month}-01`,
      'Dial-in number': ({ phone_number }) => phone_number,
      'Included minutes': ({ included_minutes }) => included_minutes,
      'Chargeable minutes': ({ chargeable_minutes }) => chargeable_minutes,
      'Total minutes': ({ total_minutes }) => total_minutes,
      'Usage charge': ({ usage_charges, currency }) => decimal(usage_charges, currency, 1),
      'Total charge': ({ total_charges, currency }) => decimal(total_charges, currency, 1),
      Currency: ({ currency }) => currency.toUpperCase(),
    },
  );
}
