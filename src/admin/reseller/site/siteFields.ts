/*
 * Describes as data which site settings the form shows, in what order and under which headings. A
 * field carries either an `info` key or a `site` key, and whoever reads the list tells the two
 * apart by the property that is present. The small helpers build a field and its label from one
 * key.
 */
import type { MessageEnding, MessageId } from '@/locales';
import type { SiteInfo, SiteRecord } from '@/session/site';

type InfoKey = {
  /**
   * A key stays only if any string fits its type, so numbers, booleans and fixed choices drop out.
   * Removing the optional mark keeps undefined out of the resulting union.
   */
  [K in keyof SiteInfo]-?: string extends SiteInfo[K] ? K : never;
}[keyof SiteInfo];

/** An address or a name that the client shows its people, kept in the site's `info`; or what can only be read here. */
export type SiteField =
  | { readonly info: InfoKey; readonly label: MessageId; readonly isFixed?: true }
  | { readonly site: keyof SiteRecord; readonly label: MessageId };

type Name = MessageEnding<'reseller.general.'>;
/**
 * The key 'pricing_url' gives the label 'reseller.general.pricing_url'. A field whose label ends
 * differently, such as privacy_url with privacy_title, has to be written out.
 */
const info = (key: InfoKey & Name): SiteField => ({ info: key, label: `reseller.general.${key}` });
/**
 * The mark makes the form print the value instead of offering an input.
 */
const fixed = (key: InfoKey & Name): SiteField => ({ ...info(key), isFixed: true });
/**
 * These need no such mark, because the form never offers an input for a `site` key.
 */
const site = (key: keyof SiteRecord & Name): SiteField => ({ site: key, label: `reseller.general.${key}` });

export interface SiteSection {
  /**
   * A section without a title gets no heading and the React key 'first', so only one section may
   * go without.
   */
  readonly title?: MessageId;
  readonly fields: readonly SiteField[];
}

/** The form's sections, in its order. */
export const siteSections: readonly SiteSection[] = [
  {
    fields: [
      { info: 'privacy_url', label: 'reseller.general.privacy_title' },
      { info: 'terms_url', label: 'reseller.general.terms_title' },
    ],
  },
  {
    title: 'reseller.general.help_links',
    fields: [
      info('customer_support_url'),
      info('admin_support_url'),
      info('reseller_support_url'),
      info('participant_guide_url'),
      info('mac_screen_sharing_support_url'),
    ],
  },
  {
    title: 'reseller.general.pricing_urls',
    fields: [
      info('contact_sales_url'),
      info('dial_in_rates_url'),
      info('pricing_url'),
      info('reactivate_account_url'),
      info('storage_pricing_url'),
    ],
  },
  {
    title: 'reseller.general.mobile_apps_urls',
    fields: [info('ios_app_url'), info('android_app_url'), info('uri_scheme'), info('mobile_app_name')],
  },
  {
    title: 'reseller.general.desktop_apps_urls',
    fields: [
      site('auto_launch_all'),
      site('auto_launch_non_chrome'),
      fixed('windows_app_url'),
      fixed('mac_app_url'),
      fixed('linux_app_url'),
      fixed('outlook_plugin_url'),
      info('desktop_app_uri_scheme'),
    ],
  },
  {
    title: 'reseller.general.other_urls',
    fields: [info('status_page_url'), info('marketing_url'), info('custom_greeting_marketing_url')],
  },
  {
    title: 'reseller.general.google_ids',
    fields: [site('google_analytics_id'), site('google_analytics_ga4_id'), site('google_tag_manager_id')],
  },
  {
    title: 'reseller.general.third_party_authentication_authority',
    fields: [
      info('mobile_app_login_redirect_url'),
      info('desktop_app_login_redirect_url'),
      info('web_app_login_redirect_url'),
    ],
  },
];
