import type {
  AccountType,
  AdditionalSecurityType,
  ChatMode,
  ConferenceMode,
  EmailKind,
  OtpSetting,
  RecordType,
  TimeDisplay,
  TimeFormatSettings,
  UserRole,
} from '@/core/constants';

export type { TimeFormatSettings };

type AdminRole = Exclude<UserRole, 'organizer'>;

/** One of the numbers by which people dial in to the account's meetings. */
export interface PrimaryDialInNumber {
  /** The number's feature id, by which `changePrimaryDialInNumbers` names it. */
  readonly id?: number;
  readonly phone_number_info_id: number;
  readonly international_format: string;
  readonly formatted_location_and_country: string;
  readonly third_party_rate: string;
}

export interface AccountPerson {
  readonly id: number;
  readonly name: string;
  readonly email: string;
  /** The moderator PIN, a text of digits. */
  readonly pin?: string;
  readonly public_email_address?: string | null;
  readonly website?: string | null;
  readonly date_of_birth?: string | null;
  readonly about?: string | null;
  readonly time_zone?: string;
  readonly picture_url?: string | null;
}

/** The defaults with which the account's meetings start; an absent switch is off. */
export interface ConferenceCallSettings {
  readonly hidden_elements?: readonly number[];
  readonly non_moderator_hidden_elements?: readonly number[];
  readonly left_sidebar_enabled?: boolean;
  readonly entry_chime?: boolean;
  readonly name_announce?: boolean;
  readonly name_announce_on_exit?: boolean;
  readonly name_announce_to_mods_only?: boolean;
  readonly waiting_room_music?: boolean;
  readonly one_time_access_code?: boolean;
  readonly auto_record?: boolean;
  readonly auto_record_type?: RecordType;
  readonly auto_stream?: boolean;
  readonly auto_transcribe?: boolean;
  readonly record_gallery_mode_enabled?: boolean;
  readonly record_speaker_mode_tiles?: boolean;
  readonly record_stage_view?: boolean;
  readonly host_initiated_recording?: boolean;
  readonly recorder_settings?: RecorderSettings;
  readonly chat?: ChatMode;
  readonly dashboard?: 'audio' | 'video' | false;
  readonly disabled_email_types?: { readonly [kind in EmailKind]?: boolean };
  readonly conference_mode?: ConferenceMode;
  readonly auto_mute?: boolean;
  readonly soft_auto_mute?: boolean;
}

/** One place to which meetings can be streamed, with the texts that it needs (a key, an address). */
export interface StreamingTargetSettings {
  readonly target: string;
  readonly enabled: boolean;
  readonly [field: string]: string | boolean;
}

interface RecorderSettings {
  readonly streaming?: readonly StreamingTargetSettings[];
}

/** A key with which a program of the account's owner reaches the service; `client_id` is the name it was given. */
export interface ApiToken {
  readonly id: number;
  readonly client_id: string;
  readonly key: string;
  readonly created_at: string;
  readonly expired_at: string | null;
  readonly latest_session_at: string | null;
}

/** The service's account document. A guest's is empty, and so is that of someone who still owes a code. */
export interface AccountRecord {
  readonly id?: number;
  /** Names the account towards the push channels that belong to it. */
  readonly token?: string;
  readonly organization_id?: number;
  readonly person?: AccountPerson;
  readonly language?: string;
  readonly public_username?: string | null;
  readonly admin_role?: AdminRole | null;
  /** An administrator is signed in as this account. */
  readonly admin_login?: boolean;
  readonly child_domain_admin?: boolean;
  readonly account_type?: AccountType;
  readonly gdpr_consent_date?: string | null;
  readonly logout_on_inactive?: boolean;
  /** The access code of the personal meeting room: digits, perhaps in groups. */
  readonly conference_code?: string;
  readonly conference_security_code?: string | null;
  readonly additional_security_type?: AdditionalSecurityType;
  readonly conference_mode?: ConferenceMode;
  readonly conference_call_settings?: ConferenceCallSettings;
  readonly primary_dialin_numbers?: readonly PrimaryDialInNumber[];
  /** The id of the dial-in number by which the owner can be called. */
  readonly call_me_number?: number | null;
  readonly dialout_country_codes?: readonly string[];
  readonly geoip_country_code?: string;
  readonly sip_uri?: string;
  readonly waiting_room_allowed?: boolean;
  readonly otp_enabled?: boolean;
  readonly organization_otp_setting?: OtpSetting;
  readonly site_otp_setting?: OtpSetting;
  /** The password was right, the mailed code is still to come. */
  readonly otp_required?: boolean;
  readonly subscription_change_allowed?: boolean;
  readonly time_format_settings?: Partial<TimeFormatSettings>;
  readonly time_display?: TimeDisplay;
  readonly calendar_invites?: boolean;
  readonly sms_invites?: boolean;
  readonly notification_paused_until?: string | null;
  readonly api_tokens?: readonly ApiToken[];
  readonly conference_on_demand?: boolean;
  readonly no_login?: boolean;
  readonly selected_hold_music_playlist_id?: number | null;
  readonly active_rss_import?: { readonly status: string; readonly url: string } | null;
}
