import { z } from 'zod';
import type { Data } from '../ground/area';
import { defineArea } from '../ground/area';
import { findAccount, signedIn } from './accounts/rights';
import { commands } from './meetings/commands';
import { contactBooks } from './meetings/invite';

declare module '../ground/area' {
  interface Data {
    contacts: Contact[];
  }
}

interface Contact {
  id: number;
  /** Whose address book it is in. */
  account_id: number;
  name: string;
  email: string | null;
  /** Digits alone. */
  mobile_phone: string | null;
}

const HANNA = 11;
const people: [name: string, email: string | null, mobile_phone: string | null][] = [
  ['Ada Blom', 'ada.blom@papermill.example', '4930555010'],
  ['Elias Stern', 'elias@stern-print.example', null],
  ['Mira Holm', null, '4640555017'],
];

/** The people an account knows: those it has noted, and its colleagues. */
function contactsOf(data: Data, accountId: number) {
  const own = findAccount(data, accountId);
  const noted = data.contacts.filter(({ account_id }) => account_id === accountId);
  const colleagues = data.accounts.filter(
    ({ id, organization_id, deleted_at }) =>
      id !== accountId && organization_id === own?.organization_id && !deleted_at,
  );
  return [
    ...noted.map(({ account_id: _, ...contact }) => ({
      ...contact,
      contact_type: 'account' as const,
      has_account: data.accounts.some(({ person }) => person.email === contact.email),
    })),
    ...colleagues.map(({ id: host_id, person: { id, name, email } }) => ({
      id,
      host_id,
      name,
      email,
      contact_type: 'company_host' as const,
      has_account: true,
    })),
  ];
}

const Naming = z.object({
  phoneNumber: z.string().nullish(),
  contactID: z.number().or(z.literal(false)).nullish(),
});

export default defineArea({
  name: 'contacts',
  seed: () =>
    people.map(([name, email, mobile_phone], place) => ({
      id: 701 + place,
      account_id: HANNA,
      name,
      email,
      mobile_phone,
    })),
  start({ http, data }) {
    http.get('/address_book/', ({ session }) => contactsOf(data, signedIn(data, session).id));

    contactBooks.add((_, accountId, wanted) => {
      const found = data.contacts.find(({ id, account_id }) => id === wanted && account_id === accountId);
      return found && { name: found.name, email: found.email };
    });
  },
});

/** Whoever gives a caller a name in a meeting finds it in their address book. */
const { create_or_update_name_and_contact: rename } = commands;
if (rename)
  commands.create_or_update_name_and_contact = {
    ...rename,
    async run(context) {
      await rename.run(context);
      const { service, self, target, data } = context;
      const { phoneNumber, contactID } = Naming.parse(data);
      const digits = phoneNumber?.replace(/\D/g, '');
      if (!digits || self.account_id === null) return;
      const { contacts } = service.data;
      const held = contacts.find(({ id, account_id }) => id === contactID && account_id === self.account_id);
      if (held) held.mobile_phone = digits;
      else
        contacts.push({
          id: service.newId(),
          account_id: self.account_id,
          name: target.name,
          email: null,
          mobile_phone: digits,
        });
    },
  };
