import { z } from 'zod';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { administers, findAccount, isResellerAdmin, ownerOf } from '../accounts/rights';
import { mayHave } from '../features';

const Wish = z.object({ account_id: z.coerce.number() });

/**
 * A right of its own, beside that of administering: the site gives it to the reseller's people, a company's features to
 * its administrators. Nobody comes by more than they have themselves.
 */
export function maySignInAs(service: Service, administrator: Account, account: Account): boolean {
  if (administrator === account || !administers(administrator, account.organization_id)) return false;
  // Administrators of the brand above only come from there, with a session of their own.
  if (account.parent_account_id !== undefined) return false;
  if (isResellerAdmin(administrator)) return service.data.site.reseller_admin_login_as_user;
  return (
    mayHave(service, administrator, FeatureType.COMPANY_ADMIN_LOGIN_AS_USER) && !isResellerAdmin(account)
  );
}

/**
 * Ends what administrators, and pages with their API tokens, do through others' accounts, where they may no longer:
 * after a change of somebody's role, or the end of a token.
 */
export function endSignInAs(service: Service): void {
  service.sessions.endWhere((session) => !mayGoOn(service, session));
}

function mayGoOn(service: Service, { accountId, administrator, token }: Session): boolean {
  if (!administrator && !token) return true;
  const by = findAccount(service.data, (administrator ?? token)?.accountId);
  const account = findAccount(service.data, accountId);
  if (!by || !account || (by !== account && !maySignInAs(service, by, account))) return false;
  return !token || by.api_tokens.some(({ id, expired_at }) => id === token.id && !expired_at);
}

/** Administrators look through a host's account for a while, and go back to their own. */
export function serveSignInAs(service: Service): void {
  const { http, data, sessions } = service;

  // The right can go by many ways, and the host may come by more than the administrator has.
  http.addHook('onRequest', async (request, reply) => {
    if (!mayGoOn(service, request.session)) sessions.signOut(request, reply);
  });

  http.post('/login/company_admin_login', (request, reply) => {
    const { session, body } = request;
    if (session.administrator) throw new Refusal(403, 'Go back to your own account first.');
    const administrator = ownerOf(data, session);
    const account = findAccount(data, Wish.parse(body).account_id);
    // Accounts that this administrator doesn't look after might as well not be there.
    if (!account || !administers(administrator, account.organization_id))
      throw new Refusal(404, 'There is no such host.');
    if (!maySignInAs(service, administrator, account))
      throw new Refusal(403, 'You cannot sign in as this host.');
    sessions.signIn(request, reply, account.id, false, {
      accountId: administrator.id,
      remember: session.remember ?? false,
    });
    return {};
  });

  http.post('/login/end_admin_login', (request, reply) => {
    const { administrator } = request.session;
    if (!administrator) throw new Refusal(403, 'This is your own account.');
    if (findAccount(data, administrator.accountId))
      sessions.signIn(request, reply, administrator.accountId, administrator.remember);
    else sessions.signOut(request, reply);
    return {};
  });
}
