/** Somebody in the viewer's address book. */
export interface Contact {
  readonly id: number;
  readonly name: string;
  readonly email?: string | null;
  /** Phone numbers are digits alone. */
  readonly business_phone?: string | null;
  readonly mobile_phone?: string | null;
  readonly home_phone?: string | null;
  readonly other_phone?: string | null;
  /** Noted by the viewer, kept by the company, or a colleague; noted where it says nothing. */
  readonly contact_type?: 'account' | 'organization' | 'company_host';
  readonly host_id?: number;
  /** They can sign in themselves, and say themselves what they are called. */
  readonly has_account?: boolean;
}
