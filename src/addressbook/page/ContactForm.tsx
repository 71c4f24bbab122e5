/*
 * Shows one form both for somebody new and for changing a contact. The fields are uncontrolled: on
 * saving, their values are read from the form's entries and, for a known contact, compared with
 * what the form held when it mounted, so that only real edits are sent. A contact just created is
 * kept in a ref until onSaved hands it to the caller.
 */
import { useRef, useState } from 'react';
import { Platform } from '@/core/platform';
import { changesIn } from '@/core/records';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';
import { type Contact, type ContactDetails, PHONES, type ReceivedContact } from '../contacts/Contact';
import { ContactActions } from '../contacts/ContactActions';

type Props = {
  /** Without one somebody new is created. */
  contact?: Contact;
  onCancel: () => void;
  onSaved: (contact?: ReceivedContact) => void;
};

const FIELDS = ['name', 'email', ...PHONES] as const;

/** Who somebody is and how they are reached. People with an account say themselves what they are called. */
export function ContactForm({ contact, onCancel, onSaved }: Props) {
  const saving = useSaving();
  // Filled in save and read in onSaved, with no render needed in between. It stays undefined after
  // an update, so the caller gets a contact only when one was created.
  const created = useRef<ReceivedContact>(undefined);
  const isSynced = contact?.has_account ?? false;
  // What the fields began with: they stay so when the contact becomes another one meanwhile.
  const [held] = useState<Partial<ContactDetails>>(() =>
    Object.fromEntries(FIELDS.map((field) => [field, contact?.[field] ?? ''])),
  );
  async function save(entries: FormData) {
    const typed: Partial<ContactDetails> = Object.fromEntries(
      // what can't be changed here isn't among the entries
      FIELDS.filter((field) => entries.has(field)).map((field) => [field, String(entries.get(field)).trim()]),
    );
    if (contact) {
      // Compared with `held` and not with `contact`, which may have moved on. If only the name was
      // edited, `changes` is { name: 'Ada Blom' }, and a phone number that came in meanwhile
      // survives in the spread below.
      const changes = changesIn(held, typed);
      return ContactActions.update({ ...(contact as ReceivedContact), ...changes }, changes);
    }
    // The empty name is only a default that the typed one replaces. Fields left blank go along as
    // empty strings.
    const outcome = await ContactActions.add({ name: '', ...typed });
    created.current = outcome.data;
    return outcome;
  }
  return (
    <SavingForm
      saving={saving}
      onSave={save}
      onSaved={() => onSaved(created.current)}
      back={onCancel}
      backText="buttons.cancel"
    >
      {isSynced && (
        <p className="small quiet">
          <Text id="address_book.edit_contact.has_account" />
        </p>
      )}
      {FIELDS.map((field) => (
        <TextField
          key={field}
          id={field}
          name={field}
          type={field === 'name' ? 'text' : field === 'email' ? 'email' : 'tel'}
          label={<Text id={`address_book.add_contact.${field}`} />}
          className="fs-exclude"
          autoComplete="off"
          autoFocus={field === 'name' && Platform.isAutoFocusAllowed()}
          defaultValue={held[field] ?? ''}
          disabled={isSynced && (field === 'name' || field === 'email')}
        />
      ))}
    </SavingForm>
  );
}
