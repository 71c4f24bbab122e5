/*
 * Declares the actions that carry contacts between the code that talks to the service and the
 * stores. Each request has an action for success and one for failure, and creation has one more
 * beforehand, so that the contact can be shown while the service works.
 */
import type { ContactDetails, CreationMethod, ReceivedContact } from './Contact';

export type ContactRequest = 'getAll' | 'create' | 'update' | 'delete';
/** What somebody new is called until the service has given them a number. */
export type NewContact = ContactDetails & { readonly _uuid: string };

/**
 * Merges into the dispatcher's own interface, so `dispatch` and the stores' handlers are checked
 * against these shapes.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_CONTACTS: { contacts: readonly ReceivedContact[] };
    RECEIVE_CONTACTS_ERROR: { error: unknown };
    BEFORE_CREATE_CONTACT: { contact: NewContact };
    CREATE_CONTACT: { contact: ReceivedContact; method?: CreationMethod | undefined };
    /** Without a contact it never went to the service. */
    CREATE_CONTACT_ERROR: { error: unknown; contact?: NewContact };
    UPDATE_CONTACT: { contact: ReceivedContact };
    UPDATE_CONTACT_ERROR: { error: unknown };
    /**
     * A number, so only a confirmed contact can be deleted this way. The groups listen to this one
     * too.
     */
    DELETE_CONTACT: { contactId: number };
    DELETE_CONTACT_ERROR: { error: unknown };
    IMPORT_CSV_CONTACTS: { contacts: readonly ReceivedContact[]; left_out: readonly string[] };
    IMPORT_CSV_CONTACTS_ERROR: { error: unknown };
    IMPORT_VCARD_CONTACTS: { contacts: readonly ReceivedContact[]; left_out: readonly string[] };
    IMPORT_VCARD_CONTACTS_ERROR: { error: unknown };
    CONTACT_API_REQUEST_STARTING: { requestType: ContactRequest };
    CONTACT_API_REQUEST_DONE: { requestType: ContactRequest };
  }
}
