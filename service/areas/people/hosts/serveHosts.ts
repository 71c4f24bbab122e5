/*
 * Lists a company's hosts, leads administrators into a host's room and sends invitations again.
 * Each route starts from scopeOf, and the latter two find their host through hostOf within that
 * scope. The list filters accounts, turns them into rows and lets wantedRows and paged cut these
 * down to what was asked for.
 */
import { paged } from '../../../ground/paged';
import type { Service } from '../../../ground/service';
import { takeMails } from '../accounts/mailShare';
import { sendInvitation } from '../accounts/passwords';
import { wantedRows } from '../console/lists';
import { findCompany } from '../organizations/Company';
import { backgroundOf, HostRow, hostColumns } from './HostRow';
import { hostOf, scopeOf } from './hostScope';

type ById = { Params: { id: string } };

/** The list of a company's hosts, the way into their rooms, and their invitations. */
export function serveHosts(service: Service): void {
  const { http, data } = service;

  http.get('/organization_accounts', (request, reply) => {
    const { company, isReseller } = scopeOf(service, request);
    const { user_id, page_only } = request.query as Record<string, unknown>;
    // Deleted accounts are kept at first, because the reseller's people see them in the rows. The
    // lists of users and subscriptions further down use the living ones for everybody.
    const all = data.accounts.filter(({ organization_id }) => organization_id === company.id);
    const living = all.filter(({ deleted_at }) => !deleted_at);
    const background = backgroundOf(service, company);
    // Both ids are compared as text, since those of a query arrive as text: '20' finds person 20.
    const rows = (isReseller ? all : living)
      .filter(({ person }) => user_id === undefined || String(person.id) === String(user_id))
      .map((account) => new HostRow(account, background));
    const users = paged(request, reply, wantedRows(request, rows, hostColumns));
    // The query carries text, so the word 'true' is compared. Pages that have the rest already are
    // spared it.
    if (page_only === 'true') return { users };
    return {
      users,
      all_users: living.map(({ person }) => ({ id: person.id, username: person.email.toLowerCase() })),
      all_subscriptions: living.flatMap(({ subscription_ids = [] }) => subscription_ids),
    };
  });

  // Where people have several codes, administrators open the room of each from the list.
  http.get<ById>(
    '/organization_accounts/enter_host_meeting_room/:id',
    { config: { page: true } },
    (request, reply) => {
      const scope = scopeOf(service, request);
      const found = data.accounts.find(({ person }) => String(person.id) === request.params.id);
      // The reseller's people may open a room of another company than the one in scope, so the
      // company follows the host. For an unknown id the scope's own company stays, and hostOf
      // decides.
      const company = scope.isReseller && found ? findCompany(service, found.organization_id) : scope.company;
      const { conference_code } = hostOf(service, { ...scope, company }, request.params.id);
      // After a 303 the browser fetches the room with a GET.
      return reply.redirect(`/conf/call/${conference_code}`, 303);
    },
  );

  http.post<{ Body: { id?: unknown } }>('/organization_accounts/resend_welcome_email', (request) => {
    const scope = scopeOf(service, request);
    const host = hostOf(service, scope, request.body?.id);
    // Taken before the mail is sent, so that a refusal here means no invitation goes out.
    if (!scope.isReseller) takeMails(service, scope.account, 1);
    sendInvitation(service, host);
    return {};
  });
}
