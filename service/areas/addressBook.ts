/*
 * Serves the address book: the contacts an account has noted, together with the colleagues of its
 * company. Noted contacts are stored in the `contacts` table; colleagues are worked out from the
 * accounts at each request and never stored there. Besides its one route, the area hooks into
 * others: it looks up contacts for invitations, notes callers who are named in a meeting, and
 * clears an account's contacts when that account ends.
 */
import { z } from 'zod';
import { defineArea } from '../ground/area';
import type { Service } from '../ground/service';
import { accountEnds } from './accounts/accountEnds';
import { findAccount, signedIn } from './accounts/rights';
import { namings } from './meetings/commands';
import { contactBooks } from './meetings/invite';

/**
 * Adds the table to the shared `Tables` type, so that `service.tables.contacts` is typed wherever
 * a service is used.
 */
declare module '../ground/area' {
  interface Tables {
    contacts: Contact;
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
function contactsOf({ data, tables }: Service, accountId: number) {
  const own = findAccount(data, accountId);
  const noted = tables.contacts.find({ account_id: accountId });
  const known = new Set(data.accounts.map(({ person }) => person.email));
  const colleagues = data.accounts.filter(
    ({ id, organization_id, deleted_at }) =>
      id !== accountId && organization_id === own?.organization_id && !deleted_at,
  );
  // The two kinds differ in their ids: a noted contact has its own, a colleague has the person's
  // as `id` and the account's as `host_id`. The owner's `account_id` is taken out of the answer.
  return [
    ...noted.map(({ account_id: _, ...contact }) => ({
      ...contact,
      contact_type: 'account' as const,
      has_account: known.has(contact.email ?? ''),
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

/**
 * `contactID` may be false as well as missing; both mean that no contact was chosen.
 */
const Naming = z.object({
  phoneNumber: z.string().nullish(),
  contactID: z.number().or(z.literal(false)).nullish(),
});

export default defineArea({
  tables: {
    contacts: {
      by: ['account_id'],
      search: ['name', 'email', 'mobile_phone'],
      // Contacts that are handed in are kept as they are; otherwise the three people above get the
      // ids 701 to 703.
      seed: (_, __, { contacts }) =>
        contacts ??
        people.map(([name, email, mobile_phone], place) => ({
          id: 701 + place,
          account_id: HANNA,
          name,
          email,
          mobile_phone,
        })),
    },
  },
  start(service) {
    const { http, data, newId } = service;
    const { contacts } = service.tables;
    http.get('/address_book/', ({ session }) => contactsOf(service, signedIn(data, session).id));

    contactBooks.of(service).add((accountId, wanted) => {
      // Asks for the owner along with the id, so nobody reaches a contact in another's address
      // book by its number.
      const found = contacts.last({ id: wanted, account_id: accountId });
      return found && { name: found.name, email: found.email };
    });

    // Whoever gives a caller a name in a meeting finds it in their address book.
    namings.of(service).add(({ self, target: { name }, data: sent }) => {
      const { phoneNumber, contactID } = Naming.parse(sent);
      // Leaves digits alone, as the table wants them: "+49 30 555-010" becomes "4930555010".
      const mobile_phone = phoneNumber?.replace(/\D/g, '');
      const { account_id } = self;
      // Nothing is noted without a digit in the number, or for somebody without an account, who
      // has no address book.
      if (!mobile_phone || account_id === null) return;
      const held = contactID ? contacts.last({ id: contactID, account_id }) : undefined;
      // A contact of their own that was chosen keeps its name and e-mail and gets the new number.
      // With no choice, or an id that isn't in their book, a new contact is made under the name
      // given in the meeting.
      contacts.put(
        held ? { ...held, mobile_phone } : { id: newId(), account_id, name, email: null, mobile_phone },
      );
    });

    accountEnds.of(service).add(({ id }) => contacts.remove({ account_id: id }));
  },
});
