import { demoPlan } from '../../../demo/demoPlans';
import type { Data } from '../../../ground/area';
import type { Service } from '../../../ground/service';
import type { Company } from '../../people/organizations/Company';

declare module '../../../ground/area' {
  interface Data {
    billingAccounts: KeptBillingAccount[];
  }
}

/** How a company pays. What it owes is the sum of its ledger, and kept nowhere else. */
export interface KeptBillingAccount {
  /** The company's id. */
  id: number;
  organization_id: number;
  currency: string;
  automatic_billing: boolean;
  /** All months before this moment are billed. */
  billed_until?: string;
  /** What stands for the card at the card company, and what may be shown of it. */
  card: { token: string; last4: string; exp_month: number; exp_year: number } | null;
}

export const newBillingAccount = (organization_id: number): KeptBillingAccount => ({
  id: organization_id,
  organization_id,
  currency: 'usd',
  automatic_billing: false,
  card: null,
});

/** The currency in which a company is billed. */
export function currencyOf(data: Data, organization_id: number): string {
  const held = data.billingAccounts?.find((account) => account.organization_id === organization_id);
  if (held) return held.currency;
  const company = data.organizations.find(({ id }) => id === organization_id);
  return company && isOfDemo(company) ? demoPlan(company).currency : 'usd';
}

/** Companies that came with the demo's data, as against those that people have made since. */
export const isOfDemo = ({ id }: Pick<Company, 'id'>) => id < 1000;

export function billingAccountOf(
  { data }: Pick<Service, 'data'>,
  organization_id: number,
): KeptBillingAccount {
  const held = data.billingAccounts.find((account) => account.organization_id === organization_id);
  if (held) return held;
  const made = newBillingAccount(organization_id);
  data.billingAccounts.push(made);
  return made;
}
