import type { UserRole } from '@/core/constants';

/** A primary dial-in number of a host. */
export interface HostDialIn {
  readonly id: number;
  /** The id by which accounts name the number; entries of the list of numbers may lack it. */
  readonly feature_id?: number;
  readonly location: string;
  readonly country_code: string;
  readonly international_format?: string;
  readonly phone_number?: string;
}

/** A host as the service lists one. */
export interface ReceivedUser {
  /** The account: for links to what the host has done, and to sign in as them. */
  readonly id: number;
  /** The id of the host in every request about them. Deleted hosts have none. */
  readonly account_credentials_id: number | null;
  readonly name: string;
  readonly email: string;
  readonly admin_login: boolean;
  readonly admin: boolean;
  readonly department_id?: number | null;
  readonly department?: number | null;
  readonly access_code?: string;
  readonly moderator_pin?: string;
  readonly first_primary_dialin_number?: string;
  readonly primary_dialins?: readonly HostDialIn[];
  readonly product_plans?: string;
  readonly product_add_ons?: string;
  readonly subscription_ids?: readonly number[];
  readonly deleted_at?: string | null;
  /** In a meeting of their own right now. */
  readonly active_calls?: boolean;
  readonly phone_number?: readonly { readonly number: string }[];
  readonly country_code?: string | null;
  readonly disabled_email_types?: readonly string[];
  readonly entry_chime?: boolean;
  readonly name_announce?: boolean;
  readonly name_announce_on_exit?: boolean;
  readonly name_announce_to_mods_only?: boolean;
  readonly waiting_room_allowed?: boolean;
  readonly request_reference_number?: boolean;
}

export interface OrganizationUser extends ReceivedUser {
  readonly role: UserRole;
}

/** What tells whether an address is taken. */
export interface UserName {
  /** The host's `account_credentials_id`. */
  readonly id: number;
  /** The address, in small letters. */
  readonly username: string;
}

export interface OrganizationUsersResponse {
  readonly users: readonly ReceivedUser[];
  /** Every host of the company, and each subscription once for every host that has it. Absent where a page was enough. */
  readonly all_users?: readonly UserName[];
  readonly all_subscriptions?: readonly number[];
}

/** What the forms set. Whatever is absent stays as it is. */
export interface UserAttributes {
  readonly id?: number | string | undefined;
  readonly name?: string;
  readonly email?: string;
  readonly password?: string;
  readonly department?: number | null;
  readonly admin?: boolean;
  readonly admin_login?: boolean;
  readonly access_code?: string | undefined;
  readonly moderator_pin?: string | undefined;
  readonly phone_number?: string;
  readonly country_code?: string;
  readonly locale?: string;
  readonly time_zone?: string;
  readonly dialin_number_ids?: readonly number[];
  readonly subscription_ids?: readonly number[];
  /** The administrator was asked, and more places may be paid for. */
  readonly raises_host_limits?: boolean;
  readonly entry_chime?: boolean;
  readonly name_announce?: boolean;
  readonly name_announce_on_exit?: boolean;
  readonly name_announce_to_mods_only?: boolean;
  readonly waiting_room_allowed?: boolean;
  readonly request_reference_number?: boolean;
  /** True: summary e-mails are off. */
  readonly conference_summaries?: boolean;
  readonly disable_velmora_welcome?: boolean;
}
