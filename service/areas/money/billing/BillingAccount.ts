import type { Data } from '../../../ground/area';
import type { Service } from '../../../ground/service';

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
export const currencyOf = (
  { billingAccounts }: Pick<Data, 'billingAccounts'>,
  organization_id: number,
): string =>
  billingAccounts.find((account) => account.organization_id === organization_id)?.currency ?? 'usd';

/** The moment up to which a company is billed, as a time stamp. A new one owes nothing from before. */
export function billedUntil(
  { billingAccounts }: Pick<Data, 'billingAccounts'>,
  organization_id: number,
): number {
  const held = billingAccounts.find((account) => account.organization_id === organization_id);
  return held?.billed_until ? Date.parse(held.billed_until) : Date.now();
}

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
