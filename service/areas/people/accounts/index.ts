import { defineArea } from '../../../ground/area';
import { hashPasswordNow } from '../../../ground/passwords';
import type { Account } from './Account';
import { openAccountChannel, pushAccount } from './accountChannel';
import { accountDocument } from './accountDocument';
import { servePasswords } from './passwords';
import { proved, watchMailedLinks } from './provedAddress';
import { serveAccount } from './serveAccount';
import { serveApiTokens } from './serveApiTokens';
import { serveDialIns } from './serveDialIns';

export default defineArea({
  name: 'accounts',
  byRecord: true,
  seed: () => [],
  // Whoever starts the service with another password for the demo wants the one before to be good no more.
  upgrade: (old, _, { demoPassword }) => {
    const accounts = old as Account[];
    const demoAccounts = accounts.filter(({ has_demo_password }) => has_demo_password);
    const before = demoAccounts[0]?.password_hash ?? '';
    const password_hash = hashPasswordNow(demoPassword, Buffer.from(before.slice(0, 32), 'hex'));
    for (const account of demoAccounts) account.password_hash = password_hash;
    // An older release asked nobody for a proof. Their companies go on knowing them; all others wait until they have shown it.
    for (const account of accounts)
      if (account.proved_address === undefined)
        account.proved_address = proved(account.person.email, account.has_demo_password ? 'mail' : 'company');
    return accounts;
  },

  start(service) {
    openAccountChannel(service);
    servePasswords(service);
    watchMailedLinks(service);

    /** What a change answers and what the owner's other pages hear. */
    const changed = (account: Account) => {
      pushAccount(service, account);
      return accountDocument(service, account);
    };

    serveAccount(service, changed);
    serveDialIns(service, changed);
    serveApiTokens(service);
  },
});
