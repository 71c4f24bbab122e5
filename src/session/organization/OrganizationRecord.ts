import type { OtpSetting } from '@/core/constants';
import type { WebhookEndpoint } from '@/session/site';

/** A company: the customer inside a brand, at its own address. The administration console reads the later keys. */
export interface OrganizationRecord {
  readonly id?: number;
  readonly name?: string;
  /** The first label of the company's address; absent where all runs on one host. */
  readonly subdomain?: string;
  /** The brand's domain, under which the subdomain lies. */
  readonly domain?: string;
  readonly has_logo?: boolean;
  readonly has_icon?: boolean;
  readonly logo?: string;
  readonly logo_2x?: string;
  readonly icon?: string;
  readonly icon_2x?: string;
  /** Set when the company's users sign in through an identity provider. */
  readonly openid_provider?: string | null;
  /** Null: the brand's colours. */
  readonly primary_color?: string | null;
  readonly accent_color?: string | null;
  readonly theme_id?: number | null;

  readonly customer_id?: string;
  readonly package_code?: string;
  readonly exempt_from_per_organizer_minimum_fees?: boolean;
  /** How many hosts the company pays for; null is no limit. Locked, it can't have more. */
  readonly organizer_limit?: number | null;
  readonly organizer_limit_locked?: boolean;
  readonly cc_company_admins_on_summaries?: boolean;
  readonly otp_setting?: OtpSetting;
  readonly billing_contacts?: readonly string[];
  /** Whose pages may show the client at the company's address in a frame, beside those that the site allows. */
  readonly iframe_domains?: readonly string[];
  readonly webhook_endpoints?: readonly WebhookEndpoint[];

  readonly legacy_account_number?: string;
  readonly accounting_id?: string;
  readonly created_at?: string | null;
  readonly deleted_at?: string | null;
  /** The state of its subscriptions: "Grace Period" while a payment is due, then "Suspended". */
  readonly status?: 'Active' | 'Grace Period' | 'Suspended' | 'Cancelled' | null;
  readonly product_name?: string | null;
  /** What it owes in each currency, in the currency's smallest unit. */
  readonly balance?: readonly { readonly amount: number; readonly currency_total: string }[];
}
