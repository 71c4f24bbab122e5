import { z } from 'zod';
import { PHONES } from '../../../../src/addressbook/contacts/Contact';
import { Paths } from '../../../../src/core/constants/paths';
import { defineArea } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';
import { namings } from '../../calls/meetings/commands';
import { contactBooks } from '../../calls/meetings/invite';
import type { Participant } from '../../calls/meetings/Participant';
import type { Account } from '../../people/accounts/Account';
import { accountEnds } from '../../people/accounts/accountEnds';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { readCsv } from '../../people/imports/readCsv';
import { readVcards } from '../../people/imports/readVcards';
import { textOfFile } from '../../people/imports/textOfFile';
import { serveCalls } from './callNumber';
import { contactDocuments, contactsOf, findNoted } from './contactsOf';
import { serveGroups } from './groups';
import { importContacts } from './importContacts';
import { serveMeetings } from './meetContact';
import { ContactDetails, isReachable, phonesOf, type StoredContact } from './StoredContact';
import { withWholeNumbers } from './wholeNumbers';

const HANNA = 11;
const people: [name: string, email: string | null, mobile_phone: string | null][] = [
  ['Ada Blom', 'ada.blom@papermill.example', '4930555010'],
  ['Elias Stern', 'elias@stern-print.example', null],
  ['Mira Holm', null, '4640555017'],
  ['Noor Visser', 'noor@brightwater.example', '31205550144'],
  ['Tomas Novak', 'tomas@harbour.example', null],
];
/** Whom the studio keeps for all its hosts: those who call in to its meetings. */
const partners: typeof people = [
  ['Elena Marchetti', 'elena@marchetti-moda.example', '442079460881'],
  ['Grace Adeyemi', 'grace@adeyemi-casting.example', '12025550168'],
  ['Print shop Dorner', 'orders@dorner-print.example', '493023125990'],
  ['Sven Holm', 'sven.holm@holm-frames.example', '14155550177'],
];
const STUDIO = 1;
const FIRST = 701;

const Naming = z.object({
  phoneNumber: z.string().nullish(),
  contactID: z.number().or(z.literal(false)).nullish(),
});
type ById = { Params: { id: string } };

/** Whom people know: those they have noted, those their company keeps, their colleagues, and their groups of them. */
export default defineArea({
  tables: {
    contacts: {
      by: ['account_id', 'organization_id'],
      search: ['name', 'email', 'mobile_phone'],
      seed: (_, __, { contacts }) =>
        contacts ??
        [...people, ...partners].map(([name, email, mobile_phone], place) => ({
          id: FIRST + place,
          ...(place < people.length ? { account_id: HANNA } : { account_id: null, organization_id: STUDIO }),
          name,
          email,
          mobile_phone,
        })),
    },
    contact_groups: {
      by: ['account_id'],
      seed: () => [{ id: 711, account_id: HANNA, name: 'Printers', members: [FIRST, FIRST + 1] }],
    },
  },
  start(service) {
    const { http, data, newId, limits, tables, transaction } = service;
    const { contacts, contact_groups: groups } = tables;

    /** A contact that its owner may change: neither one that the company keeps, nor a colleague. */
    function own({ id: account_id }: Account, id: unknown): StoredContact {
      const contact = contacts.last({ id: Number(id), account_id });
      if (!contact) throw new Refusal(404, 'This contact is not in your address book.');
      return contact;
    }
    function checked(body: unknown): ContactDetails {
      const details = ContactDetails.parse(body);
      if (!isReachable(details))
        throw new Refusal(422, { email: ['Enter an email address or a phone number.'] });
      return details;
    }
    function refuseSecond(account: Account, { email }: ContactDetails, except?: number) {
      const wanted = email?.toLowerCase();
      if (!wanted) return;
      const noted = contacts.find({ account_id: account.id });
      if (noted.some((one) => one.id !== except && one.email?.toLowerCase() === wanted))
        throw new Refusal(409, 'A contact with this email already exists.');
    }

    http.get('/address_book/', ({ session }) => contactsOf(service, signedIn(data, session)));

    http.post('/address_book/', ({ session, body }) => {
      const account = signedIn(data, session);
      // What comes back says who has an account, and under which name.
      limits.count(`new contacts of ${account.id}`, 2000, 600);
      const details = checked(withWholeNumbers(body, account.country));
      refuseSecond(account, details);
      return contactDocuments(service, [contacts.put({ id: newId(), account_id: account.id, ...details })]);
    });
    http.put<ById>('/address_book/:id', ({ session, body, params }) => {
      const account = signedIn(data, session);
      const contact = own(account, params.id);
      const details = checked({ ...contact, ...withWholeNumbers(body, account.country, contact) });
      refuseSecond(account, details, contact.id);
      return contactDocuments(service, [contacts.put({ ...contact, ...details })]);
    });
    http.delete<ById>('/address_book/:id', ({ session, params }) => {
      const account = signedIn(data, session);
      const { id } = own(account, params.id);
      transaction(() => {
        contacts.remove({ id });
        for (const group of groups.find({ account_id: account.id }))
          if (group.members.includes(id))
            groups.put({ ...group, members: group.members.filter((member) => member !== id) });
      });
      return {};
    });

    for (const [path, field, read] of [
      ['csv_file_upload', 'csv_file', readCsv],
      ['vcard_file_upload', 'vcard', readVcards],
    ] as const)
      http.post(`/address_book/${path}`, async (request) => {
        const account = signedIn(data, request.session);
        limits.count(`imported files of ${account.id}`, 20, 600);
        const found = read((await textOfFile(request.parts(), field)).text);
        const answer = importContacts(
          service,
          { account_id: account.id },
          contactsOf(service, account),
          found,
          account.country,
        );
        return 'error' in answer ? answer : contactDocuments(service, answer);
      });

    // No outside address book is connected: people read it where they came from.
    for (const provider of ['outlook', 'gmail'])
      http.get(`/contacts/${provider}`, { config: { page: true } }, (_, reply) =>
        reply.redirect(`${Paths.ADDRESS_BOOK}/contacts/import?import_failed=not_connected`),
      );

    serveGroups(service);
    serveMeetings(service);
    serveCalls(service);

    contactBooks.of(service).add((accountId, wanted) => {
      const account = findAccount(data, accountId);
      const found = account && findNoted(service, account, wanted);
      // By this the meeting's people are found again in the address book.
      return found && { name: found.name, email: found.email, person_id: found.id };
    });

    /** The contact that a caller's name became. */
    const noted = new WeakMap<Participant, number>();
    // Whoever gives a caller a name in a meeting finds it in their address book.
    namings.of(service).add(({ self, target, data: sent }, name) => {
      const { phoneNumber, contactID } = Naming.parse(sent);
      const number = phoneNumber?.replace(/\D/g, '');
      const { account_id } = self;
      if (!number || account_id === null) return;
      const chosen = contactID ? contacts.last({ id: contactID, account_id }) : undefined;
      // Colleagues call from one number: only together with a name it says who is noted already.
      const callers = contacts.find({ account_id }).filter((one) => phonesOf(one).includes(number));
      const held = chosen ?? callers.find((one) => one.name === name);
      if (!held) {
        // Their name is put right. Whom somebody knew before stays: another one may have taken the call.
        const slip = callers.find((one) => one.name === target.name && one.id === noted.get(target));
        const caller = slip ?? { id: newId(), account_id, email: null, mobile_phone: number };
        noted.set(target, contacts.put({ ...caller, name }).id);
      }
      // beside the numbers that they have
      else if (!phonesOf(held).includes(number))
        contacts.put({ ...held, [PHONES.find((phone) => !held[phone]) ?? 'other_phone']: number });
    });

    accountEnds.of(service).add(({ id: account_id }) => {
      contacts.remove({ account_id });
      groups.remove({ account_id });
    });
  },
});
