/*
 * Takes a name and an address, makes a contact of them and invites it in the same step. The fields
 * are plain local state until save runs, which either returns the id of a message or goes through
 * and returns undefined.
 */
import { useState } from 'react';
import { ContactActions, ContactStore } from '@/addressbook';
import { peopleByAddress } from '@/addressbook/picker';
import { Platform } from '@/core/platform';
import { TextField } from '@/ui/form/TextField';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { SettingPanel } from '../../wizard/SettingPanel';
import { invite } from './guests';

/** A new contact, by name and address. They come to the meeting as well. */
export function AddContact({ close }: { close: () => void }) {
  const say = useMessage();
  const [name, setName] = useState('');
  const [address, setAddress] = useState('');
  const save = () => {
    // The name is checked before the address, so with both empty only the missing name is
    // reported. Spaces alone count as empty.
    if (!name.trim()) return 'validations.contacts.no_name';
    if (!address.trim()) return 'validations.users.email_blank';
    const { people, fault } = peopleByAddress([{ name: name.trim(), address: address.trim() }]);
    if (fault) return fault;
    // Doesn't wait for the service: the contact is invited at once, and the success message
    // follows later.
    invite(people);
    // The promise isn't awaited, so save can give its result right away. Looking the address up
    // afterwards tells whether the contact is really there.
    void ContactActions.whenCreated().then(() => {
      // The service may have refused them.
      if (ContactStore.findByEmail(address.trim()))
        Toasts.success(<Text id="schedule.add_contact.create_success" />);
    });
    return undefined;
  };
  return (
    <SettingPanel title="schedule.add_contact.title" close={close} onSave={save}>
      <TextField
        id="contact_name"
        label={<Text id="schedule.add_contact.name" />}
        placeholder={say('schedule.add_contact.name.placeholder')}
        autoFocus={Platform.isAutoFocusAllowed()}
        className="fs-exclude"
        value={name}
        onChange={({ target }) => setName(target.value)}
      />
      <TextField
        id="contact_email"
        type="email"
        label={<Text id="schedule.add_contact.email" />}
        placeholder={say('schedule.add_contact.email.placeholder')}
        className="fs-exclude"
        value={address}
        onChange={({ target }) => setAddress(target.value)}
      />
    </SettingPanel>
  );
}
