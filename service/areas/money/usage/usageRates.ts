import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import type { Company } from '../../people/organizations/Company';
import { currencyOf } from '../billing/BillingAccount';

/** What a minute costs by telephone, for each group of dial-in numbers. */
export interface UsageRate {
  grouped_billing_id: number;
  /** "local": people read it as "billing_groups.names.local". */
  name: string;
  /** In the currency's smallest unit, with a tenth; 0 for minutes without end. */
  rate: number;
  /** Minutes a month that the plan includes. */
  free_usage: number;
}

/** Plans add here what their companies pay. */
export const usageRates = new Extensions<(company: Company) => readonly UsageRate[]>();

/** A minute to a local, a toll-free and an international number, by currency. */
const RATES: Readonly<Record<string, readonly [number, number, number]>> = {
  usd: [1.5, 3.9, 6.5],
  eur: [1.4, 3.6, 6],
  gbp: [1.2, 3.1, 5.2],
  cad: [2.1, 5.3, 8.9],
  inr: [125, 325, 540],
  dkk: [10.5, 27, 45],
};

/** What holds for companies whose plan says nothing. */
export function usualRates(currency: string): readonly UsageRate[] {
  const [local, tollFree, international] = RATES[currency] ?? RATES.usd!;
  return [
    { grouped_billing_id: 1, name: 'local', rate: local, free_usage: 500 },
    { grouped_billing_id: 2, name: 'toll_free', rate: tollFree, free_usage: 0 },
    { grouped_billing_id: 3, name: 'international', rate: international, free_usage: 0 },
  ];
}

export function ratesOf(service: Service, company: Company): readonly UsageRate[] {
  const own = [...usageRates.of(service)].flatMap((tell) => tell(company));
  return own.length > 0 ? own : usualRates(currencyOf(service.data, company.id));
}

/** What minutes cost, to the tenth of the smallest unit that rates have. Only a bill rounds, in the sum of each line. */
export const costOf = (minutes: number, rate: number) => (minutes * Math.round(rate * 10)) / 10;
