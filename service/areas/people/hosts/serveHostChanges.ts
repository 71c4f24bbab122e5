/*
 * Adds, changes and deletes the hosts of a company over three routes. Each route first asks
 * scopeOf which company is meant and whether the caller is one of the reseller's people; that
 * answer decides which fields count and whether mails are taken from the caller's share. The body
 * is parsed by local schemas and by those for changes, and then cut down in place by keepToRights,
 * so this has to come before the changes are used. The answers are rows built by document: after
 * an addition or a change, but before a deletion.
 */
import { z } from 'zod';
import { BillingRoleType, UserRole } from '../../../../src/core/constants';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { pushAccount } from '../accounts/accountChannel';
import { endAccount } from '../accounts/accountEnds';
import { takeMails } from '../accounts/mailShare';
import { sendInvitation } from '../accounts/passwords';
import { changingRoom } from '../accounts/roomChanges';
import type { Company } from '../organizations/Company';
import { endSignInAs } from '../signIn/signInAs';
import { backgroundOf, HostRow } from './HostRow';
import { changeHost, given, HostChanges, NewHost } from './hostChanges';
import { hostOf, scopeOf } from './hostScope';
import { addHost } from './newHost';

/** What only the reseller's people may set. */
const RESELLERS = ['access_code', 'moderator_pin'] as const;

/**
 * These are read apart from NewHost because the route turns them into something else: admin
 * chooses the role, department becomes department_id. As nullish stands around the coercion, null
 * stays null instead of becoming 0, while '3' becomes 3.
 */
const Flags = z.object({
  admin: z.boolean().optional(),
  disable_velmora_welcome: z.boolean().optional(),
  department: z.coerce.number().nullish(),
});
/**
 * The default lets a record without a pin be read as {}, so that pin.number is undefined and not
 * an error. Undefined means that this field isn't to be changed.
 */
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

/** Hosts as administrators add, change and delete them. */
export function serveHostChanges(service: Service): void {
  const { http, sessions } = service;

  // The background is worked out anew at each call, so the moment of the call decides what the row
  // shows.
  const document = (company: Company, account: Account) =>
    new HostRow(account, backgroundOf(service, company)).toJSON();

  http.post('/organization_accounts', (request) => {
    const { company, account: by, isReseller } = scopeOf(service, request);
    const { admin, disable_velmora_welcome, department } = Flags.parse(request.body);
    // Blanks go before the schema sees them: { name: 'Ada', access_code: '' } is parsed as { name:
    // 'Ada' }. False and 0 are kept.
    const changes = NewHost.parse(withoutBlanks(request.body));
    keepToRights(changes, company, isReseller);
    // Stands before addHost, so that a refusal here leaves no host behind. The reseller's people
    // aren't counted.
    if (!isReseller) takeMails(service, by, 1);
    // Role and department come after the spread and so win over fields of the same name in the
    // changes.
    const host = addHost(service, company, by, {
      ...changes,
      role: admin ? UserRole.ORGANIZATION_ADMIN : UserRole.ORGANIZER,
      department_id: department ?? null,
    });
    // The invitation is left out only when both hold: a reseller's caller and the flag. From a
    // company's own administrator the flag has no effect, and the mail goes out.
    if (!(isReseller && disable_velmora_welcome)) sendInvitation(service, host);
    return document(company, host);
  });

  http.put<ById>('/organization_accounts/:id', (request) => {
    const scope = scopeOf(service, request);
    const { company, account: by, isReseller } = scope;
    const host = hostOf(service, scope, request.params.id);
    const { admin_login, username, disable_emails, account } = Held.parse(request.body);
    const { person, billing_role } = account;
    // admin_login is passed on for the reseller's people alone. For others it is undefined, which
    // roleOf reads as "not said", so a company's administrator can't make anyone a reseller's
    // administrator this way.
    const role = roleOf(host, isReseller ? admin_login : undefined, billing_role.role_type);
    // Compares with the role worked out above, so sending one's own record back with the same role
    // is no refusal.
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
    // Still needed although both pins were withheld above: the whole body was spread into the
    // parse, so an access_code at its top level can have come through.
    keepToRights(changes, company, isReseller);
    // There the current password is asked for, which this page doesn't know.
    if (host === by && changes.email !== undefined && changes.email !== host.person.email)
      throw new Refusal(422, { email: ['Change your own email address in your settings.'] });
    // Taken before the change, because afterwards the host may already carry the new role and a
    // comparison with it would find no difference.
    const { role: before } = host;
    changingRoom(service, host, () => changeHost(service, company, host, changes));
    if (role !== before) endSignInAs(service);
    // Comes after the change, so that what is pushed is the new state.
    pushAccount(service, host);
    return document(company, host);
  });

  http.delete<ById>('/organization_accounts/:id', async (request) => {
    const scope = scopeOf(service, request);
    const host = hostOf(service, scope, request.params.id);
    if (host === scope.account) throw new Refusal(422, 'You cannot delete your own account here.');
    // The row is built while the account still stands; after endAccount it could show something
    // else.
    const gone = document(scope.company, host);
    // Awaited before the sessions are ended: if this fails, the request fails too and the host
    // stays signed in.
    await endAccount(service, host);
    sessions.endAll(host.id);
    return gone;
  });
}

/** Leaves out what a company's own administrator may not set. */
function keepToRights(changes: HostChanges, { organizer_limit_locked }: Company, isReseller: boolean): void {
  // For the others the keys are deleted from the object itself; nothing is returned, and the
  // caller goes on with the same changes.
  if (isReseller) return;
  for (const key of RESELLERS) delete changes[key];
  // A locked subscription has the places that it has.
  if (organizer_limit_locked) delete changes.raises_host_limits;
}

/**
 * Here isReseller is the wish of the record (its admin_login), not the standing of the caller.
 * True wins over the billing role type.
 */
function roleOf(
  { role }: Account,
  isReseller: boolean | undefined,
  type: BillingRoleType | undefined,
): UserRole {
  if (isReseller) return UserRole.RESELLER_ADMIN;
  // Without a type the role stays, except that an explicit false takes RESELLER_ADMIN down to
  // ORGANIZER. Undefined takes nothing away, hence the comparison with false.
  if (type === undefined)
    return isReseller === false && role === UserRole.RESELLER_ADMIN ? UserRole.ORGANIZER : role;
  return type === BillingRoleType.ADMIN ? UserRole.ORGANIZATION_ADMIN : UserRole.ORGANIZER;
}

/** A field that was left empty says nothing. */
const withoutBlanks = (body: unknown) =>
  Object.fromEntries(
    Object.entries(Object(body) as object).filter(([, value]) => value !== '' && value !== null),
  );
