import type { OtpSetting } from '@/core/constants';

/** The query parameters of a share link. */
type ShareParameters = Readonly<Record<string, string>>;

/** A brand's links and settings. Texts, unless the type says otherwise; what is absent isn't offered. */
export interface SiteInfo {
  readonly id?: number;

  readonly privacy_url?: string;
  readonly privacy_link_title?: string;
  readonly terms_url?: string;
  readonly terms_link_title?: string;

  readonly customer_support_url?: string;
  /** Where meetings are edited that are kept in that calendar. */
  readonly google_calendar_url?: string;
  readonly customer_support_title?: string;
  readonly admin_support_url?: string;
  readonly reseller_support_url?: string;
  readonly participant_guide_url?: string;
  readonly mac_screen_sharing_support_url?: string;
  readonly av_error_support_url?: string;
  readonly status_page_url?: string;
  readonly slack_integration_support_url?: string;
  readonly teams_integration_support_url?: string;

  readonly marketing_url?: string;
  readonly pricing_url?: string;
  readonly contact_sales_url?: string;
  readonly dial_in_rates_url?: string;
  readonly reactivate_account_url?: string;
  readonly storage_pricing_url?: string;
  readonly custom_greeting_marketing_url?: string;
  readonly custom_hold_music_marketing_url?: string;

  readonly windows_app_url?: string;
  readonly mac_app_url?: string;
  readonly linux_app_url?: string;
  readonly ios_app_url?: string;
  readonly android_app_url?: string;
  readonly outlook_plugin_url?: string;
  /** The phone app's link scheme; when set, the join page may offer to open the app. */
  readonly uri_scheme?: string;
  /** Takes the place of "https" in a meeting's address to open it in the desktop app. */
  readonly desktop_app_uri_scheme?: string;
  readonly mobile_app_name?: string;

  /** Where each kind of client starts a single sign-on. */
  readonly mobile_app_login_redirect_url?: string;
  readonly desktop_app_login_redirect_url?: string;
  readonly web_app_login_redirect_url?: string;

  readonly refer_social_media_facebook_url_params?: ShareParameters;
  readonly refer_social_media_twitter_url_params?: ShareParameters;
  readonly refer_social_media_linkedin_url_params?: ShareParameters;
  readonly refer_social_media_email_url_params?: ShareParameters;

  readonly fresh_desk_token?: string;
  readonly fresh_desk_widget_background_color?: string;

  /** The brand's own texts by message id. */
  readonly partner_copy?: Readonly<Record<string, string>>;
  readonly contact_display?: string;
  readonly billing_contacts?: readonly string[];
}

/** An address that the service calls when something happens; signed with the token. */
export interface WebhookEndpoint {
  readonly id: number;
  readonly url: string;
  readonly enabled: boolean;
  readonly subscriptions: readonly string[];
  readonly signing_token: string;
  readonly last_event_at: string | null;
}

export interface WebhookEvent {
  readonly id: number;
  readonly event: string;
  readonly created_at: string;
  readonly response_status: number | null;
}

/** The white-label brand that the page serves. */
export interface SiteRecord {
  readonly id?: number;
  /** The brand's host name. */
  readonly domain?: string;
  readonly display_name?: string;
  readonly image_logo?: string;
  readonly image_logo_2x?: string;
  readonly image_icon?: string;
  readonly image_icon_2x?: string;
  /** Numbers of the parts of the interface that the whole brand goes without. */
  readonly hidden_elements?: readonly number[];
  readonly supported_locales?: readonly string[];
  readonly no_desktop_login?: boolean;
  readonly customer_billing?: boolean;
  readonly billing_contact_invoicing?: boolean;
  /** The discount for paying by the year, as a fraction of 1. */
  readonly yearly_subscription_discount?: number;
  readonly reseller_admin_login_as_user?: boolean;
  readonly allow_reseller_admin_credit_card_updates?: boolean;
  /** Sign-up creates companies here. */
  readonly has_organizations?: boolean;
  readonly child_domain_count?: number;
  readonly otp_setting?: OtpSetting;
  readonly theme_id?: number | null;
  readonly auth_google?: boolean;
  readonly auth_facebook?: boolean;
  readonly auto_launch_all?: boolean;
  readonly auto_launch_non_chrome?: boolean;
  readonly google_analytics_id?: string;
  readonly google_analytics_ga4_id?: string;
  readonly google_tag_manager_id?: string;
  /** Whose pages may show the client in a frame: "https://www.example.com". */
  readonly iframe_domains?: readonly string[];
  readonly info?: SiteInfo;
  readonly webhook_endpoints?: readonly WebhookEndpoint[];
}
