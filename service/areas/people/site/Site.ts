import { OtpSetting } from '../../../../src/core/constants/accounts';
import type { SiteInfo, SiteRecord } from '../../../../src/session/site/SiteRecord';
import { Extensions } from '../../../ground/Extensions';
import type { Endpoint } from './webhooks';

declare module '../../../ground/area' {
  interface Data {
    /** The one brand that this service runs under. */
    site: Site;
  }
}

export interface Site {
  id: number;
  domain: string;
  display_name: string;
  hidden_elements: number[];
  supported_locales: string[];
  has_organizations: boolean;
  customer_billing: boolean;
  /** Invoices also go to the billing contacts. */
  billing_contact_invoicing?: boolean;
  reseller_admin_login_as_user: boolean;
  allow_reseller_admin_credit_card_updates: boolean;
  yearly_subscription_discount: number;
  otp_setting: OtpSetting;
  theme_id: number | null;
  auto_launch_all: boolean;
  auto_launch_non_chrome: boolean;
  google_analytics_id: string;
  google_analytics_ga4_id: string;
  google_tag_manager_id: string;
  /** Whose pages may show the client in a frame; sites of older releases have none. */
  iframe_domains?: string[];
  info: SiteInfo;
  webhook_endpoints: Endpoint[];
}

/** What clients are told of the site and other areas know. */
export const siteFacts = new Extensions<() => Partial<SiteRecord>>();

/** A brand that has set nothing yet. */
export const newSite = (brand: Pick<Site, 'id' | 'domain' | 'display_name'> & Partial<Site>): Site => ({
  hidden_elements: [],
  supported_locales: ['en', 'fr', 'es', 'de'],
  has_organizations: true,
  customer_billing: true,
  billing_contact_invoicing: true,
  reseller_admin_login_as_user: true,
  allow_reseller_admin_credit_card_updates: false,
  yearly_subscription_discount: 0.1,
  otp_setting: OtpSetting.OPTIONAL,
  theme_id: null,
  auto_launch_all: false,
  auto_launch_non_chrome: false,
  google_analytics_id: '',
  google_analytics_ga4_id: '',
  google_tag_manager_id: '',
  info: {
    id: brand.id,
    customer_support_title: `${brand.display_name} help`,
    billing_contacts: [],
    refer_social_media_email_url_params: {
      subject: `Let’s meet on ${brand.display_name}`,
      body: 'All you need is a browser.',
    },
  },
  webhook_endpoints: [],
  ...brand,
});
