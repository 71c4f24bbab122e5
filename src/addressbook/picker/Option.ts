/*
 * Joins people and groups into one list type, told apart by whether `members` is present.
 */
import type { Contact } from '../contacts/Contact';
import type { ContactGroup } from '../groups/ContactGroup';

/** What the list offers. */
export type Option = Contact | ContactGroup;
export const isContact = (option: Option): option is Contact => !('members' in option);
