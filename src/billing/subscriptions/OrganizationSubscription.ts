import type { BillingPeriod, CatalogProduct } from '../products/CatalogProduct';

export type SubscriptionStatus = 'Active' | 'Suspended' | 'Grace Period' | 'Cancelled';

/** What a company has of one product. Amounts are in the smallest unit of the company's currency. */
export interface OrganizationSubscription {
  readonly id: number;
  readonly organization_id: number;
  readonly product_id: number;
  readonly product_name: string;
  /** True for a plan, false for an add-on. */
  readonly plan: boolean;
  readonly status: SubscriptionStatus;
  /** Whether a cancelled subscription is still in force, until it is settled. */
  readonly expired?: boolean;
  readonly free: boolean;
  /** What a billing period costs in all. */
  readonly billing_amount: number;
  readonly per_user_amount?: number | null;
  readonly host_limit: number;
  readonly billing_period: BillingPeriod;
  readonly next_billing_date: string;
  /** With which it came; none where the code was withdrawn since. */
  readonly promo_code?: CatalogProduct['promo_code'] | null;
  /** The months that are paid and begin later, and what is credited for them if it ends; null where nothing is paid. */
  readonly paid_ahead?: { readonly months: number; readonly amount: number } | null;
  /** Gigabytes for each host. */
  readonly storage_included?: number | null;
}

/** Whether a company has it now. */
export const isCurrent = ({ status, expired }: Pick<OrganizationSubscription, 'status' | 'expired'>) =>
  status === 'Active' ||
  status === 'Suspended' ||
  status === 'Grace Period' ||
  (status === 'Cancelled' && expired === true);
