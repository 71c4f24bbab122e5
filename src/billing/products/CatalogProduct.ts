/** A plan or an add-on that companies can be subscribed to. Amounts are in the currency's smallest unit. */
export interface CatalogProduct {
  readonly id: number;
  /** What it is called among those who sell it; `display_name` is for everybody. */
  readonly name: string;
  readonly display_name: string;
  /** The product's part of the console's addresses. */
  readonly slug: string;
  /** True for a plan, false for an add-on. */
  readonly plan: boolean;
  /** For each billing period; for each host too, where `per_user_pricing`. */
  readonly billing_amount: number;
  /** What a month costs before discounts. */
  readonly initial_amount: number;
  /** Minutes by telephone are charged besides. */
  readonly has_usage_charge: boolean;
  readonly per_user_pricing: boolean;
  readonly billing_period: BillingPeriod;
  readonly currency: string;
  readonly one_time_charge: boolean;
  /** Where people go on when they have subscribed; empty, or it begins with "https" or "/". */
  readonly post_subscribe_url: string | null;
  /** The description as HTML. */
  readonly display_description: string;
  /** What minutes by telephone cost those who subscribe from now on. */
  readonly billing_groups?: readonly BillingGroupTerms[];
  /** The discount that the code of the request gives on it. */
  readonly promo_code?: { readonly code: string; readonly percentage_discount: number };
}

export type BillingPeriod = 'Monthly' | 'Yearly';

/** What the minutes of one group of dial-in numbers cost, and how many are included. */
export interface BillingGroupTerms {
  readonly grouped_billing_id: number | null;
  /** "billing_groups.names.local" */
  readonly description?: string;
  /** In the currency's smallest unit, with a fraction. */
  readonly rate: number | string | null;
  readonly free_usage: number;
}
