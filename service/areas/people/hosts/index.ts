import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { BillingRoleType, UserRole } from '../../../../src/core/constants';
import { plainLine } from '../../../../src/core/validation';
import { defineArea } from '../../../ground/area';
import { touch } from '../../../ground/Memory';
import { paged } from '../../../ground/paged';
import { Refusal } from '../../../ground/Refusal';
import type { Account } from '../accounts/Account';
import { pushAccount } from '../accounts/accountChannel';
import { endAccount } from '../accounts/accountEnds';
import { sendInvitation } from '../accounts/passwords';
import { findAccount, isResellerAdmin } from '../accounts/rights';
import { changingRoom } from '../accounts/roomChanges';
import { administration } from '../console/administration';
import { wantedRows } from '../console/lists';
import { textOfFile } from '../imports/textOfFile';
import { type Company, findCompany } from '../organizations/Company';
import { endSignInAs } from '../signIn/signInAs';
import { backgroundOf, HostRow, hostColumns } from './HostRow';
import { changeHost, given, HostChanges, isTaken, NewHost } from './hostChanges';
import { addHosts, type HostImport, readHosts } from './importHosts';
import { addHost } from './newHost';

/** What only the reseller's people may set. */
const RESELLERS = ['access_code', 'moderator_pin'] as const;

const Flags = z.object({
  admin: z.boolean().optional(),
  disable_velmora_welcome: z.boolean().optional(),
  department: z.coerce.number().nullish(),
});
const Pin = z.object({ number: z.string().optional() }).default({});
/** A host's own record, as the console sends it back: what belongs to the person, to the account, to the company. */
const Held = z.object({
  username: z.string().optional(),
  admin_login: z.boolean().optional(),
  disable_emails: z.object({ conference_summaries: z.boolean().optional() }).default({}),
  account: z
    .object({
      waiting_room_allowed: z.boolean().optional(),
      pin: Pin,
      person: z
        .object({
          name: z.string().optional(),
          email: z.string().optional(),
          pin: Pin,
          phone_numbers: z.object({ number: z.string().optional() }).default({}),
        })
        .prefault({}),
      billing_role: z
        .object({ department_id: z.coerce.number().nullish(), role_type: z.enum(BillingRoleType).optional() })
        .prefault({}),
    })
    .prefault({}),
});

type ById = { Params: { id: string } };

/** A file of hosts that is being worked on. Its id is the company's. */
interface HeldImport {
  id: number;
  account_id: number;
  filename: string;
  hosts: NewHost[];
  known?: number;
}

declare module '../../../ground/area' {
  interface Tables {
    hostImports: HeldImport;
  }
}

/** The hosts of one company, as its administrators keep them. */
export default defineArea({
  tables: { hostImports: {} },
  start(service) {
    const { http, data, tables, sessions } = service;
    /** The last file of each company, for whoever watches it. */
    const imports = new Map<number, HostImport>();

    /** Adds those of a file who aren't there yet. */
    function work({ id, account_id, filename, hosts, known = 0 }: HeldImport): HostImport | undefined {
      const by = findAccount(data, account_id);
      // whoever brought the file has left since
      if (!by) {
        tables.hostImports.remove({ id });
        return undefined;
      }
      const company = findCompany(service, id);
      const rest = hosts.filter(({ email }) => !isTaken(service, company, email));
      const done = hosts.length - rest.length;
      const job: HostImport = { filename, total: hosts.length, known, done, added: done, isDone: false };
      imports.set(id, job);
      addHosts(service, company, by, rest, job)
        .catch((error) => {
          job.isDone = true;
          console.error('Hosts of a file:', error);
        })
        .then(() => tables.hostImports.remove({ id }))
        .catch(console.error);
      return job;
    }
    // What a restart has cut off goes on, once the service has an address that invitations can name.
    http.server.once('listening', () => tables.hostImports.find().forEach(work));

    /** Everything here is about one company: the one that is named, or the administrator's own. */
    function scopeOf(request: FastifyRequest, named?: unknown) {
      const { account, isReseller, company } = administration(service, request, named);
      return { account, isReseller, company: company ?? findCompany(service, account.organization_id) };
    }

    /** Whom the console names by the id of their credentials. Whoever may do more than the company's people isn't theirs. */
    function hostOf({ company, isReseller }: ReturnType<typeof scopeOf>, id: unknown): Account {
      const found = data.accounts.find(
        (account) =>
          String(account.person.id) === String(id) &&
          account.organization_id === company.id &&
          !account.deleted_at,
      );
      if (!found) throw new Refusal(404, 'There is no such host.');
      if (isResellerAdmin(found) && !isReseller)
        throw new Refusal(403, 'Only a reseller administrator can do that.');
      return touch(found);
    }
    const document = (company: Company, account: Account) =>
      new HostRow(account, backgroundOf(service, company)).toJSON();

    http.get('/organization_accounts', (request, reply) => {
      const { company, isReseller } = scopeOf(request);
      const { user_id, page_only } = request.query as Record<string, unknown>;
      const all = data.accounts.filter(({ organization_id }) => organization_id === company.id);
      const living = all.filter(({ deleted_at }) => !deleted_at);
      const background = backgroundOf(service, company);
      const rows = (isReseller ? all : living)
        .filter(({ person }) => user_id === undefined || String(person.id) === String(user_id))
        .map((account) => new HostRow(account, background));
      const users = paged(request, reply, wantedRows(request, rows, hostColumns));
      if (page_only === 'true') return { users };
      return {
        users,
        all_users: living.map(({ person }) => ({ id: person.id, username: person.email.toLowerCase() })),
        all_subscriptions: living.flatMap(({ subscription_ids = [] }) => subscription_ids),
      };
    });

    http.post('/organization_accounts', (request) => {
      const { company, account: by, isReseller } = scopeOf(request);
      const { admin, disable_velmora_welcome, department } = Flags.parse(request.body);
      const changes = NewHost.parse(withoutBlanks(request.body));
      keepToRights(changes, company, isReseller);
      const host = addHost(service, company, by, {
        ...changes,
        role: admin ? UserRole.ORGANIZATION_ADMIN : UserRole.ORGANIZER,
        department_id: department ?? null,
      });
      if (!(isReseller && disable_velmora_welcome)) sendInvitation(service, host);
      return document(company, host);
    });

    http.put<ById>('/organization_accounts/:id', (request) => {
      const scope = scopeOf(request);
      const { company, account: by, isReseller } = scope;
      const host = hostOf(scope, request.params.id);
      const { admin_login, username, disable_emails, account } = Held.parse(request.body);
      const { person, billing_role } = account;
      const role = roleOf(host, isReseller ? admin_login : undefined, billing_role.role_type);
      if (host === by && role !== host.role)
        throw new Refusal(422, { role: ['Another administrator has to change your own role.'] });
      const changes = HostChanges.parse({
        ...Object(request.body),
        ...given({
          role,
          name: person.name,
          email: person.email ?? username,
          phone_number: person.phone_numbers.number,
          access_code: isReseller ? account.pin.number : undefined,
          moderator_pin: isReseller ? person.pin.number : undefined,
          department_id: billing_role.department_id,
          waiting_room_allowed: account.waiting_room_allowed,
          conference_summaries: disable_emails.conference_summaries,
        }),
      });
      keepToRights(changes, company, isReseller);
      // There the current password is asked for, which this page doesn't know.
      if (host === by && changes.email !== undefined && changes.email !== host.person.email)
        throw new Refusal(422, { email: ['Change your own email address in your settings.'] });
      const { role: before } = host;
      changingRoom(service, host, () => changeHost(service, company, host, changes));
      if (role !== before) endSignInAs(service);
      pushAccount(service, host);
      return document(company, host);
    });

    http.delete<ById>('/organization_accounts/:id', async (request) => {
      const scope = scopeOf(request);
      const host = hostOf(scope, request.params.id);
      if (host === scope.account) throw new Refusal(422, 'You cannot delete your own account here.');
      const gone = document(scope.company, host);
      await endAccount(service, host);
      sessions.endAll(host.id);
      return gone;
    });

    // Where people have several codes, administrators open the room of each from the list.
    http.get<ById>(
      '/organization_accounts/enter_host_meeting_room/:id',
      { config: { page: true } },
      (request, reply) => {
        const scope = scopeOf(request);
        const found = data.accounts.find(({ person }) => String(person.id) === request.params.id);
        const company =
          scope.isReseller && found ? findCompany(service, found.organization_id) : scope.company;
        const { conference_code } = hostOf({ ...scope, company }, request.params.id);
        return reply.redirect(`/conf/call/${conference_code}`, 303);
      },
    );

    http.post<{ Body: { id?: unknown } }>('/organization_accounts/resend_welcome_email', (request) => {
      const host = hostOf(scopeOf(request), request.body?.id);
      sendInvitation(service, host);
      return {};
    });

    http.post('/organization_accounts/upload_csv', async (request) => {
      // Before anything is read: the company is named by the form itself.
      scopeOf(request);
      const { text, filename, fields } = await textOfFile(request.parts(), 'uploaded_file');
      const { company, account, isReseller } = scopeOf(request, fields.organization_id ?? '');
      if (imports.get(company.id)?.isDone === false)
        throw new Refusal(409, 'Another file is being processed. Wait until it is done.');
      return work(
        tables.hostImports.put({
          id: company.id,
          account_id: account.id,
          filename: plainLine(filename) || 'people.csv',
          ...readHosts(service, company, text, isReseller),
        }),
      );
    });
    http.get(
      '/organization_accounts/upload_csv',
      (request) => imports.get(scopeOf(request).company.id) ?? {},
    );
  },
});

/** Leaves out what a company's own administrator may not set. */
function keepToRights(changes: HostChanges, { organizer_limit_locked }: Company, isReseller: boolean): void {
  if (isReseller) return;
  for (const key of RESELLERS) delete changes[key];
  // A locked subscription has the places that it has.
  if (organizer_limit_locked) delete changes.raises_host_limits;
}

function roleOf(
  { role }: Account,
  isReseller: boolean | undefined,
  type: BillingRoleType | undefined,
): UserRole {
  if (isReseller) return UserRole.RESELLER_ADMIN;
  if (type === undefined)
    return isReseller === false && role === UserRole.RESELLER_ADMIN ? UserRole.ORGANIZER : role;
  return type === BillingRoleType.ADMIN ? UserRole.ORGANIZATION_ADMIN : UserRole.ORGANIZER;
}

/** A field that was left empty says nothing. */
const withoutBlanks = (body: unknown) =>
  Object.fromEntries(
    Object.entries(Object(body) as object).filter(([, value]) => value !== '' && value !== null),
  );
