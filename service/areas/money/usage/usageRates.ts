import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import type { Company } from '../../people/organizations/Company';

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

/** What holds for companies whose plan says nothing. */
export const USUAL_RATES: readonly UsageRate[] = [
  { grouped_billing_id: 1, name: 'local', rate: 1.5, free_usage: 500 },
  { grouped_billing_id: 2, name: 'toll_free', rate: 3.9, free_usage: 0 },
  { grouped_billing_id: 3, name: 'international', rate: 6.5, free_usage: 0 },
];

export function ratesOf(service: Service, company: Company): readonly UsageRate[] {
  const own = [...usageRates.of(service)].flatMap((tell) => tell(company));
  return own.length > 0 ? own : USUAL_RATES;
}

/** What minutes cost, to the tenth of the smallest unit that rates have. Only a bill rounds, in the sum of each line. */
export const costOf = (minutes: number, rate: number) => (minutes * Math.round(rate * 10)) / 10;
