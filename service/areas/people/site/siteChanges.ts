/*
 * Two schemas decide which fields of the site and of its info a request may change, and in what
 * form. Both are partial, so a single field can be sent alone. Keys that they don't name are
 * dropped: `id`, `domain` and `webhook_endpoints` can't be set this way. The `known_` lists are no
 * fields of the site; the route takes them out before it stores the rest.
 */
import { z } from 'zod';
import { OtpSetting } from '../../../../src/core/constants/accounts';
import type { SiteInfo } from '../../../../src/session/site/SiteRecord';
import { FrameDomains } from './frameDomain';

/**
 * Trimmed before anything is measured: a `display_name` of blanks alone is empty by then, and
 * fails its `min(1)`.
 */
const text = z.string().trim().max(2000);
/**
 * An empty value passes, so a link can be cleared. "/help" passes as a path of the own site, but
 * "//example.com" doesn't, since browsers take it for another host.
 */
const link = text.refine(
  (value) => value === '' || /^(https?:\/\/|\/(?!\/)|mailto:)/.test(value),
  'This is not a web address.',
);
/** The words with which people recommend the service. */
const share = z.record(text, text);
/** The scheme by which an app is opened. */
const scheme = z.string().regex(/^([a-z][a-z0-9+.-]*)?$/i);
/**
 * `as const` keeps the names for the type of `InfoChanges`, and `satisfies` turns a name that
 * `SiteInfo` lacks into a type error.
 */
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

export const InfoChanges = z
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
/**
 * The discount is a share: 0.1 takes off a tenth, and 10 is refused. Of languages one must remain;
 * "en" and "pt-BR" pass, "EN" doesn't.
 */
export const SiteChanges = z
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
