/*
 * Shows the reseller's administrators the hosts across companies, exports that list, and serves a
 * second, plainer list from which hosts can be deleted. For the first list, hostsFor joins
 * accounts with the names of their companies into flat rows; page and export both take their rows
 * from it and filter them with the same columns, so a file holds what the filter shows. The second
 * list and the deletion go by resellerAdministrator instead and know no companies.
 */
import type { FastifyRequest } from 'fastify';
import { UserRole } from '../../../src/core/constants';
import { defineArea } from '../../ground/area';
import { Refusal } from '../../ground/Refusal';
import type { Account } from './accounts/Account';
import { endAccount } from './accounts/accountEnds';
import { findAccount, resellerAdministrator } from './accounts/rights';
import { administration } from './console/administration';
import { answerRows, type Columns, wantedRows } from './console/lists';
import { serveCsvExport } from './csvExports/serveCsvExport';
import { ROLES } from './hosts/HostRow';

/**
 * The keys are the names that a query uses, the values the fields of a row: people[name]=nova is
 * looked for in name. A field without an entry here can't be asked for by the page.
 */
const listColumns: Columns<ListedHost> = {
  id: 'id',
  created_at: 'created_at',
  'people[email]': 'email',
  'people[name]': 'name',
  'pins[number]': 'access_code',
  'billing_roles[role_type]': 'role_type',
  'organizations[id]': 'organization_id',
  'organizations[name]': 'organization_name',
  deleted_at: 'deleted_at',
};
/**
 * One flat row from account, person and company, so that filters and export columns need no nested
 * fields.
 */
interface ListedHost {
  id: number;
  created_at: string;
  email: string;
  name: string;
  access_code: string;
  role_type: string;
  organization_id: number;
  organization_name: string;
  /**
   * Null as long as the host is there. Deleted hosts stay in this list, unlike in the one of
   * /reseller_hosts.
   */
  deleted_at: string | null;
}

const hostOf = (account: Account) => ({
  id: account.id,
  name: account.person.name,
  username: account.public_username ?? '',
  email: account.person.email,
  admin_login: account.role === UserRole.RESELLER_ADMIN,
});
const hostColumns: Columns<ReturnType<typeof hostOf>> = {
  id: 'id',
  'people[name]': 'name',
  'account_credentials[public_username]': 'username',
  'people[email]': 'email',
};

/** The hosts of all companies, as the reseller's administrators see them. */
export default defineArea({
  start(service) {
    const { http, data, sessions } = service;

    // Where administration gives no company, the hosts of all companies are returned; otherwise
    // those of that one.
    function hostsFor(request: FastifyRequest): ListedHost[] {
      const { company } = administration(service, request);
      // A map made once per request, so that the companies aren't searched again for each account.
      // An account whose company isn't found gets an empty name.
      const names = new Map(data.organizations.map(({ id, name }) => [id, name]));
      return data.accounts
        .filter(({ organization_id }) => !company || organization_id === company.id)
        .map(({ id, created_at, person, conference_code, role, organization_id, deleted_at }) => ({
          id,
          created_at,
          email: person.email,
          name: person.name,
          access_code: conference_code,
          role_type: ROLES[role],
          organization_id,
          organization_name: names.get(organization_id) ?? '',
          deleted_at,
        }));
    }
    http.get('/hosts_list', (request, reply) => answerRows(request, reply, hostsFor(request), listColumns));
    // Rows are worked out by the last function from the request's own query, with the rights
    // checked again by hostsFor.
    serveCsvExport<ListedHost>(
      service,
      '/hosts_list',
      {
        'Host ID': ({ id }) => id,
        'Signup Date': ({ created_at }) => created_at,
        'Host Email': ({ email }) => email,
        'Host Name': ({ name }) => name,
        'Access Code': ({ access_code }) => access_code,
        'Role Type': ({ role_type }) => role_type,
        'Organization ID': ({ organization_id }) => organization_id,
        'Organization Name': ({ organization_name }) => organization_name,
        'Deleted At': ({ deleted_at }) => deleted_at,
      },
      (request) => wantedRows(request, hostsFor(request), listColumns),
    );

    // Sites without companies keep their hosts here.
    http.get('/reseller_hosts', (request, reply) => {
      // Called for its check alone: it has to stand before any account is read.
      resellerAdministrator(data, request.session);
      const hosts = data.accounts.filter(({ deleted_at }) => !deleted_at).map(hostOf);
      return answerRows(request, reply, hosts, hostColumns);
    });
    http.delete<{ Params: { id: string } }>('/reseller_hosts/:id', async ({ params, session }) => {
      const own = resellerAdministrator(data, session);
      const account = findAccount(data, params.id);
      if (!account) throw new Refusal(404, 'There is no such host.');
      // Both come from the same data, so comparing the objects themselves is enough.
      if (account === own) throw new Refusal(422, 'You cannot delete your own account here.');
      // Sessions are ended only once this has succeeded; a failure leaves them as they are.
      await endAccount(service, account);
      sessions.endAll(account.id);
      return hostOf(account);
    });
  },
});
