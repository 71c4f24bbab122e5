import { dispatch } from '@/core/dispatcher';
import type { Outcome } from '@/core/requests';
import type { MessageId } from '@/locales';
import type { ContactDetails, CreationMethod, ReceivedContact } from './Contact';
import { ContactAPI, type Imported } from './ContactAPI';
import type { NewContact } from './contactPayloads';
import { validateContact, validateNewContact } from './validateContact';

/** Creations that the service hasn't answered yet. */
const running = new Set<Promise<unknown>>();

interface Creation {
  /** Nothing when it was refused. */
  readonly created?: NewContact;
  readonly outcome: Promise<Outcome<ReceivedContact>>;
  /** Why it was refused before anybody was asked. */
  readonly fault?: MessageId;
}

function begin(contact: ContactDetails, method?: CreationMethod): Creation {
  const fault = method === 'DIAL_OUT' ? undefined : validateNewContact(contact);
  if (fault) {
    dispatch({ type: 'CREATE_CONTACT_ERROR', error: fault });
    return { fault, outcome: Promise.resolve({ error: fault }) };
  }
  const created: NewContact = { ...contact, _uuid: crypto.randomUUID() };
  dispatch({ type: 'BEFORE_CREATE_CONTACT', contact: created });
  const outcome = ContactAPI.create(created, method);
  running.add(outcome);
  void outcome.finally(() => running.delete(outcome));
  return { created, outcome };
}

/** What people may upload, by how its name ends. */
function isOfKind(file: File, kind: string): boolean {
  return file.name.split('.').pop()?.toLowerCase() === kind;
}
const WRONG_KIND: MessageId = 'validations.contacts.invalid_file_format';

export const ContactActions = {
  getAll: ContactAPI.getAll,

  /** The contact stands in the address book at once, under its `_uuid`; `outcome` is what the service says. */
  begin,
  create: (contact: ContactDetails, method?: CreationMethod): NewContact | undefined =>
    begin(contact, method).created,
  /** The same for a form, which waits for what the service says. */
  add: (contact: ContactDetails): Promise<Outcome<ReceivedContact>> => begin(contact).outcome,
  /** Waits until each contact that was created before has its number, or has failed. */
  async whenCreated(): Promise<void> {
    await Promise.all(running);
  },

  /** `changes`: what is new about them. Only that is sent, since the rest may have been changed elsewhere. */
  async update(contact: ReceivedContact, changes: Partial<ContactDetails> = contact): Promise<Outcome> {
    const error = validateContact(contact);
    if (!error) return ContactAPI.update(contact.id, changes);
    dispatch({ type: 'UPDATE_CONTACT_ERROR', error });
    return { error };
  },
  delete: ContactAPI.delete,

  async importCsv(file: File): Promise<Outcome<Imported>> {
    if (isOfKind(file, 'csv')) return ContactAPI.importCsv(file);
    dispatch({ type: 'IMPORT_CSV_CONTACTS_ERROR', error: WRONG_KIND });
    return { error: WRONG_KIND };
  },
  async importVcard(file: File): Promise<Outcome<Imported>> {
    if (isOfKind(file, 'vcf')) return ContactAPI.importVcard(file);
    dispatch({ type: 'IMPORT_VCARD_CONTACTS_ERROR', error: WRONG_KIND });
    return { error: WRONG_KIND };
  },

  inviteToMeeting: ContactAPI.inviteToMeeting,
};
