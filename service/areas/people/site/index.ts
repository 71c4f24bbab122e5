import { z } from 'zod';
import { OtpSetting } from '../../../../src/core/constants/accounts';
import type { SiteInfo, SiteRecord } from '../../../../src/session/site/SiteRecord';
import { defineArea } from '../../../ground/area';
import { Extensions } from '../../../ground/Extensions';
import { frameAncestors } from '../../../ground/frameAncestors';
import { mergeLists } from '../../../ground/mergeLists';
import { Refusal } from '../../../ground/Refusal';
import { resellerAdministrator } from '../accounts/rights';
import { splitHost } from './addresses';
import { FrameDomains } from './frameDomain';
import { type Endpoint, serveWebhooks, withSigningTokens } from './webhooks';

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

const text = z.string().trim().max(2000);
const link = text.refine(
  (value) => value === '' || /^(https?:\/\/|\/(?!\/)|mailto:)/.test(value),
  'This is not a web address.',
);
/** The words with which people recommend the service. */
const share = z.record(text, text);
/** The scheme by which an app is opened. */
const scheme = z.string().regex(/^([a-z][a-z0-9+.-]*)?$/i);
const links = [
  'privacy_url',
  'terms_url',
  'customer_support_url',
  'admin_support_url',
  'reseller_support_url',
  'participant_guide_url',
  'mac_screen_sharing_support_url',
  'av_error_support_url',
  'status_page_url',
  'slack_integration_support_url',
  'teams_integration_support_url',
  'marketing_url',
  'pricing_url',
  'contact_sales_url',
  'dial_in_rates_url',
  'reactivate_account_url',
  'storage_pricing_url',
  'custom_greeting_marketing_url',
  'custom_hold_music_marketing_url',
  'windows_app_url',
  'mac_app_url',
  'linux_app_url',
  'ios_app_url',
  'android_app_url',
  'outlook_plugin_url',
  'mobile_app_login_redirect_url',
  'desktop_app_login_redirect_url',
  'web_app_login_redirect_url',
] as const satisfies (keyof SiteInfo)[];

const InfoChanges = z
  .object({
    ...(Object.fromEntries(links.map((key) => [key, link])) as Record<(typeof links)[number], typeof link>),
    privacy_link_title: text,
    terms_link_title: text,
    customer_support_title: text,
    mobile_app_name: text,
    contact_display: text,
    partner_copy: z.record(z.string(), text),
    billing_contacts: z.array(z.email()),
    /** The contacts that stood in the form when it was filled in. */
    known_billing_contacts: z.array(z.string()),
    refer_social_media_facebook_url_params: share,
    refer_social_media_twitter_url_params: share,
    refer_social_media_linkedin_url_params: share,
    refer_social_media_email_url_params: share,
    uri_scheme: scheme,
    desktop_app_uri_scheme: scheme,
  })
  .partial();
const SiteChanges = z
  .object({
    display_name: text.min(1),
    hidden_elements: z.array(z.number().int()),
    supported_locales: z.array(z.string().regex(/^[a-z]{2}(-[A-Za-z]+)?$/)).min(1),
    customer_billing: z.boolean(),
    billing_contact_invoicing: z.boolean(),
    reseller_admin_login_as_user: z.boolean(),
    allow_reseller_admin_credit_card_updates: z.boolean(),
    yearly_subscription_discount: z.number().min(0).max(1),
    otp_setting: z.enum(OtpSetting),
    theme_id: z.number().nullable(),
    auto_launch_all: z.boolean(),
    auto_launch_non_chrome: z.boolean(),
    google_analytics_id: text,
    google_analytics_ga4_id: text,
    google_tag_manager_id: text,
    iframe_domains: FrameDomains,
    /** The domains that stood in the form when it was filled in. */
    known_iframe_domains: FrameDomains,
  })
  .partial();

export default defineArea({
  name: 'site',
  seed: () => newSite({ id: 1, domain: 'velmora.example', display_name: 'Velmora' }),

  start(service) {
    const { http, data, newId } = service;
    frameAncestors
      .of(service)
      .add((host) => [
        ...(data.site.iframe_domains ?? []),
        ...(splitHost(data, host).company.iframe_domains ?? []),
      ]);

    /** The domain is the name by which this page reached the brand: companies' addresses are built on it. */
    const document = (host: string) => {
      const { webhook_endpoints: _, ...site } = data.site;
      const facts = [...siteFacts.of(service)].map((tell) => tell());
      return Object.assign({ ...site, domain: splitHost(data, host).base }, ...facts) as typeof site;
    };
    http.get('/site_domain', ({ host }) => document(host));

    http.put<{ Params: { id: string } }>('/site_domain/:id', ({ body, host, params, session }) => {
      resellerAdministrator(data, session);
      if (params.id !== String(data.site.id)) throw new Refusal(404, 'There is no such site.');
      const { known_iframe_domains: known, ...changes } = SiteChanges.parse(body);
      if (changes.iframe_domains && known)
        changes.iframe_domains = mergeLists(data.site.iframe_domains ?? [], changes.iframe_domains, known);
      // The site's info is read by itself, so that the answer names the field that is wrong.
      const { known_billing_contacts, ...info } = InfoChanges.parse(Object(body).site_info ?? {});
      if (info.billing_contacts && known_billing_contacts)
        info.billing_contacts = mergeLists(
          data.site.info.billing_contacts ?? [],
          info.billing_contacts,
          known_billing_contacts,
        );
      Object.assign(data.site, changes);
      Object.assign(data.site.info, info);
      return document(host);
    });

    serveWebhooks(
      http,
      '/site_domain/:id',
      newId,
      ({ params, session }) => {
        resellerAdministrator(data, session);
        if (params.id !== String(data.site.id)) throw new Refusal(404, 'There is no such site.');
        return data.site;
      },
      ({ webhook_endpoints }, { host }) => ({
        ...document(host),
        webhook_endpoints: withSigningTokens(service, webhook_endpoints),
      }),
    );
  },
});
