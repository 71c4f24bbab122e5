/** A number, or the `_uuid` of a contact that the service hasn't confirmed yet. */
export type ContactId = number | string;

/** What people enter about somebody. */
export interface ContactDetails {
  readonly name: string;
  readonly email?: string | null;
  /** The service keeps phone numbers as digits alone. */
  readonly business_phone?: string | null;
  readonly mobile_phone?: string | null;
  readonly home_phone?: string | null;
  readonly other_phone?: string | null;
}

/** Noted by the viewer, kept by the company, or a colleague. */
export type ContactType = 'account' | 'organization' | 'company_host';

export interface ReceivedContact extends ContactDetails {
  readonly id: number;
  /** The client's own name of a contact that it has created. */
  readonly _uuid?: string;
  readonly username?: string | null;
  /** Noted by the viewer where it says nothing. */
  readonly contact_type?: ContactType;
  readonly picture_url?: string | null;
  /** A colleague's account. */
  readonly host_id?: number;
  /** Whether the contact can sign in, and so chooses their own name. */
  readonly has_account?: boolean;
}

/** Somebody in the viewer's address book. */
export interface Contact extends Omit<ReceivedContact, 'id'> {
  readonly id: ContactId;
  readonly initials: string;
  readonly colorCode: string;
  readonly type: 'Contact';
}

/** What a name on a list needs. */
export type ListedPerson = Pick<Contact, 'id' | 'name' | 'email' | 'picture_url'>;

/** Why a contact is created: the panel that wants to call somebody goes on when it is there. */
export type CreationMethod = 'DIAL_OUT' | 'EMAIL' | (string & {});

export const PHONES = ['mobile_phone', 'business_phone', 'home_phone', 'other_phone'] as const;

/** The number by which somebody is called. */
export const phoneOf = (contact: ContactDetails): string | undefined =>
  PHONES.map((phone) => contact[phone]).find((number) => number) ?? undefined;
