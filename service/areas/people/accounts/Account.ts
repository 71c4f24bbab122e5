import {
  AdditionalSecurityType,
  type TimeDisplay,
  type TimeFormatSettings,
  type UserRole,
  usualTimeFormat,
} from '../../../../src/core/constants';
import type { ConferenceCallSettings } from '../../../../src/session/account/AccountRecord';

declare module '../../../ground/area' {
  interface Data {
    accounts: Account[];
  }
}

interface ApiTokenRecord {
  id: number;
  client_id: string;
  created_at: string;
  expired_at: string | null;
  latest_session_at: string | null;
}

/** An account as it is kept. Secrets and keys of files leave the service only through `accountDocument`. */
export interface Account {
  id: number;
  organization_id: number;
  role: UserRole;
  /** Absent until a mailed link was used, and for people who only come through an identity provider. */
  password_hash?: string;
  /** Whether it still has the password that the demo gave it. */
  has_demo_password?: boolean;
  /** Set when the account is gone; its recordings and bills still name it. */
  deleted_at: string | null;
  created_at: string;
  person: {
    id: number;
    name: string;
    email: string;
    pin: string;
    public_email_address: string | null;
    website: string | null;
    date_of_birth: string | null;
    about: string | null;
    time_zone: string;
    /** Where the company's administrators reach them: "+" and digits. */
    phone_number?: string;
  };
  /** The key of the uploaded file. */
  picture: string | null;
  public_username: string | null;
  language: string;
  country: string;
  conference_code: string;
  conference_security_code: string | null;
  additional_security_type: AdditionalSecurityType;
  conference_call_settings: ConferenceCallSettings;
  /** Feature ids, the first one first. */
  dial_in_ids: number[];
  call_me_number: number | null;
  waiting_room_allowed: boolean;
  /** Whoever leaves the client alone for long is signed out. */
  logout_on_inactive?: boolean;
  otp_enabled: boolean;
  gdpr_consent_date: string | null;
  time_display: TimeDisplay;
  time_format: Omit<TimeFormatSettings, 'time_24hr'>;
  calendar_invites: boolean;
  sms_invites: boolean;
  notification_paused_until: string | null;
  conference_on_demand: boolean;
  selected_hold_music_playlist_id: number | null;
  api_tokens: ApiTokenRecord[];
  /** Absent: none. */
  department_id?: number | null;
  /** The company's subscriptions that this host has: a plan, and what was added to it. */
  subscription_ids?: number[];
  /** Whether its meetings can be given a number of the company's own books. */
  request_reference_number?: boolean;
  /** The administrator of the brand above to whom this account belongs. They can only come from there. */
  parent_account_id?: number;
}

export type AccountSeed = Pick<Account, 'id' | 'organization_id' | 'role' | 'conference_code'> &
  Partial<Omit<Account, 'person'>> & {
    person: Partial<Account['person']> & { id: number; name: string; email: string };
  };

/** An account with everything that its owner hasn't chosen yet. */
export function newAccount({ person, ...account }: AccountSeed): Account {
  const { time_24hr, ...time_format } = usualTimeFormat(account.language);
  return {
    deleted_at: null,
    created_at: new Date().toISOString(),
    picture: null,
    public_username: null,
    language: 'en',
    country: 'US',
    conference_security_code: null,
    additional_security_type: AdditionalSecurityType.NONE,
    conference_call_settings: {
      entry_chime: true,
      chat: 'open',
      auto_record_type: 'audio',
      dashboard: 'video',
    },
    dial_in_ids: [],
    call_me_number: null,
    waiting_room_allowed: false,
    otp_enabled: false,
    gdpr_consent_date: null,
    time_display: time_24hr ? '24hr' : '12hr',
    time_format,
    calendar_invites: true,
    sms_invites: false,
    notification_paused_until: null,
    conference_on_demand: false,
    selected_hold_music_playlist_id: null,
    api_tokens: [],
    proved_address: null,
    ...account,
    person: {
      pin: '',
      public_email_address: null,
      website: null,
      date_of_birth: null,
      about: null,
      time_zone: 'UTC',
      ...person,
    },
  };
}
