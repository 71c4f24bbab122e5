import { defineArea } from '../../../ground/area';
import { contactBooks } from '../../calls/meetings/invite';
import { accountEnds } from '../../people/accounts/accountEnds';
import { findAccount } from '../../people/accounts/rights';
import { findNoted, knownAccounts } from './contactsOf';
import { serveMeetings } from './meetContact';
import { noteCallers } from './noteCallers';
import { serveCalls } from './serveCalls';
import { serveContacts } from './serveContacts';
import { serveGroups } from './serveGroups';
import { serveImports } from './serveImports';

/** The people whom an account knows: noted by itself or by its company, its colleagues, and its groups of them. */
export default defineArea({
  tables: {
    contacts: {
      by: ['account_id', 'organization_id', 'email'],
      search: ['name', 'email', 'mobile_phone'],
      takeOver: ({ contacts }) => contacts,
    },
    contact_groups: { by: ['account_id'] },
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
      if (!found) return undefined;
      const [known] = knownAccounts(service, account, [found]).values();
      // The id by which the meeting's people are found again in the address book.
      return { name: found.name, email: found.email, person_id: found.id, account_id: known?.id ?? null };
    });

    accountEnds.of(service).add(({ id: account_id }) => {
      contacts.remove({ account_id });
      groups.remove({ account_id });
    });
  },
});
