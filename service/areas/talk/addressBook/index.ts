import { defineArea } from '../../../ground/area';
import { contactBooks } from '../../calls/meetings/invite';
import { accountEnds } from '../../people/accounts/accountEnds';
import { findAccount } from '../../people/accounts/rights';
import { serveCalls } from './callNumber';
import { findNoted } from './contactsOf';
import { serveGroups } from './groups';
import { serveMeetings } from './meetContact';
import { noteCallers } from './noteCallers';
import { serveContacts } from './serveContacts';
import { serveImports } from './serveImports';

const HANNA = 11;
const people: [name: string, email: string | null, mobile_phone: string | null][] = [
  ['Ada Blom', 'ada.blom@papermill.example', '4930555010'],
  ['Elias Stern', 'elias@stern-print.example', null],
  ['Mira Holm', null, '4640555017'],
  ['Noor Visser', 'noor@brightwater.example', '31205550144'],
  ['Tomas Novak', 'tomas@harbour.example', null],
];
/** People whom the studio keeps for all its hosts: those who call in to its meetings. */
const partners: typeof people = [
  ['Elena Marchetti', 'elena@marchetti-moda.example', '442079460881'],
  ['Grace Adeyemi', 'grace@adeyemi-casting.example', '12025550168'],
  ['Print shop Dorner', 'orders@dorner-print.example', '493023125990'],
  ['Sven Holm', 'sven.holm@holm-frames.example', '14155550177'],
];
const STUDIO = 1;
const FIRST = 701;

/** The people whom an account knows: noted by itself or by its company, its colleagues, and its groups of them. */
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
    const { data, tables } = service;
    const { contacts, contact_groups: groups } = tables;

    serveContacts(service);
    serveImports(service);
    serveGroups(service);
    serveMeetings(service);
    serveCalls(service);
    noteCallers(service);

    contactBooks.of(service).add((accountId, wanted) => {
      const account = findAccount(data, accountId);
      const found = account && findNoted(service, account, wanted);
      // The id by which the meeting's people are found again in the address book.
      return found && { name: found.name, email: found.email, person_id: found.id };
    });

    accountEnds.of(service).add(({ id: account_id }) => {
      contacts.remove({ account_id });
      groups.remove({ account_id });
    });
  },
});
