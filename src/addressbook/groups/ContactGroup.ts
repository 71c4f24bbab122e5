import type { ContactId } from '../contacts/Contact';

/** Contacts who are invited together. */
export interface ContactGroup {
  readonly id: number;
  readonly name: string;
  /** Ids of contacts. */
  readonly members: readonly number[];
}

/** The service may send whole contacts. */
export interface ReceivedGroup extends Omit<ContactGroup, 'members'> {
  readonly members?: readonly (number | { readonly id: number })[];
}

export interface GroupDetails {
  readonly name: string;
  readonly members: readonly ContactId[];
}
