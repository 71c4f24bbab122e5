import type { SubscriptionBillingGroup } from '@/billing/billing-groups';

/** A telephone number by which people reach meetings, as the service sends it. */
export interface ReceivedDialInNumber {
  /** `phone_number_info_id` in an account's primary numbers. */
  readonly id: number;
  /** The id by which an account's primary numbers and scheduled meetings name it. */
  readonly feature_id: number;
  readonly number: string;
  readonly international_format: string;
  readonly formatted_location_and_country: string;
  readonly location: string;
  readonly country_code: string;
  /** A `DialInNumberType`. */
  readonly number_type: number;
  readonly third_party_rate?: string | null;
  readonly grouped_billing_id?: number | null;
  readonly active: boolean;
  /** Listed for users. */
  readonly display: boolean;
  /** In the list of one meeting: its invitation names this number. */
  readonly in_invitation?: boolean;

  /** What only administrators are told. */
  readonly phone_number?: string;
  readonly locale?: string;
  readonly dialout_country_codes?: readonly string[];
  readonly carrier?: string;
  readonly organizations_hidden_from?: readonly number[];
  readonly organization_id?: number | null;
  readonly site_domain_id?: number | null;
  readonly product_ids?: readonly number[];
  readonly billing_code?: string;
  /** What its own company pays for it each month, in the smallest unit of its currency. */
  readonly billing_amount?: number;
}

export interface DialInNumber extends ReceivedDialInNumber {
  /** Whether the number belongs to one company. */
  readonly organizationDedicated?: boolean;
  /** What calls to it are charged by, and what a minute costs; without either the number is free. */
  readonly billingGroup?: SubscriptionBillingGroup | undefined;
  readonly rate?: number | string | null;
}
