import type { AddressInfo } from 'node:net';
import { z } from 'zod';
import type { PlainArea } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { type Account, newAccount } from '../accounts/Account';
import { newAccessCode, newModeratorPin } from '../accounts/accessCodes';
import { findAccount, isResellerAdmin } from '../accounts/rights';
import type { Handovers } from '../signIn/Handovers';

declare module '../../../ground/Sessions' {
  interface Session {
    /** The session at the brand above this one from which its administrator has come. */
    visit?: { readonly key: string; readonly accountId: number };
  }
}

/** A visitor's own pages. Meetings and summaries open to guests too. */
const OWN_PAGES = /^\/(admin|conf(?!\/(call|summary|apps)))(?![\w-])/;

const Arrival = z.object({ ticket: z.string().default('') });

export const portOf = ({ http }: Pick<Service, 'http'>) => (http.server.address() as AddressInfo).port;

/** In a child domain: administrators of the parent come with a ticket, and stay as long as they are signed in there. */
export const visits = (parent: Service, tickets: Handovers): PlainArea => ({
  start(service) {
    const { http, data, sessions } = service;

    const isGood = ({ key, accountId }: NonNullable<Session['visit']>) => {
      const account = findAccount(parent.data, accountId);
      return (
        account !== undefined &&
        isResellerAdmin(account) &&
        Object.values(parent.data.sessions).some(
          (one) => one.key === key && (one.administrator?.accountId ?? one.accountId) === accountId,
        )
      );
    };
    /** A visitor's account opens by no other way: a password chosen here would outlast their right to be here. */
    const mayGoOn = ({ accountId, administrator, token, visit }: Session) => {
      const actor = findAccount(data, (administrator ?? token)?.accountId ?? accountId);
      return actor?.parent_account_id === undefined || (visit !== undefined && isGood(visit));
    };
    // After the parent has changed the session that this is about.
    parent.sessions.onEnd(() => setImmediate(() => sessions.endWhere((session) => !mayGoOn(session))));

    /** Remembers a visit that has ended: here the visitor's own password opens nothing, at the parent it does. */
    const visited = sessions.cookieName('velmora_visited');
    http.addHook('onRequest', async (request, reply) => {
      const { session, routeOptions, method, url, headers, cookies } = request;
      if (!mayGoOn(session)) sessions.signOut(request, reply);
      else if (session.visit && routeOptions.url?.startsWith('/accounts/api_tokens'))
        throw new Refusal(403, 'Only the owner of this account can do that.');
      const isPage = method === 'GET' && headers.accept?.includes('text/html') && OWN_PAGES.test(url);
      if (isPage && cookies[visited] && !request.session.accountId)
        return reply.redirect(parentSignIn(request.hostname), 303);
      return undefined;
    });
    // Whoever signs out here, or is signed out because they have left, means all of it.
    http.addHook('preHandler', async ({ routeOptions, session: { visit } }, reply) => {
      if (!visit || routeOptions.url !== '/login/logout') return;
      reply.clearCookie(visited, { path: '/' });
      reply.raw.once('finish', () => {
        if (reply.statusCode !== 200) return;
        parent.sessions.endWhere(({ key }) => key === visit.key);
        parent.save();
      });
    });

    const parentPage = (name: string) => `http://${name}:${portOf(parent)}/admin/domains`;
    /** Says why, and leads on to the list. */
    const parentSignIn = (name: string) =>
      `http://${name}:${portOf(parent)}/login/login?visitEnded=true&redirectTo=%2Fadmin%2Fdomains`;

    http.get('/login/child_domain', { config: { page: true } }, (request, reply) => {
      const accountId = tickets.redeem(Arrival.parse(request.query).ticket);
      const account = findAccount(parent.data, accountId);
      // The browser sends what it has for the parent too, which lies at the same name: a ticket alone opens nothing.
      const { key, accountId: signedIn } = parent.sessions.find(request.cookies);
      if (!account || account.id !== signedIn)
        return reply.redirect(`${parentPage(request.hostname)}?refused=true`, 303);
      sessions.signIn(request, reply, visitorFor(service, account).id);
      request.session.visit = { key, accountId: account.id };
      reply.setCookie(visited, '1', { path: '/', httpOnly: true, sameSite: 'lax' });
      return reply.redirect('/admin', 303);
    });

    http.get('/login/child_domain_logout', { config: { page: true } }, (request, reply) => {
      if (request.session.visit) sessions.signOut(request, reply);
      reply.clearCookie(visited, { path: '/' });
      return reply.redirect(parentPage(request.hostname), 303);
    });
  },
});

/** The account by which an administrator of the parent is known here: what they do stays under their name. */
function visitorFor({ data, newId }: Service, from: Account): Account {
  const known = data.accounts.find(
    ({ parent_account_id, deleted_at }) => parent_account_id === from.id && !deleted_at,
  );
  const account =
    known ??
    newAccount({
      id: newId(),
      parent_account_id: from.id,
      organization_id: data.organizations[0]!.id,
      role: from.role,
      conference_code: newAccessCode(data),
      person: { ...from.person, id: newId(), pin: newModeratorPin() },
      dial_in_ids: data.dialInNumbers.slice(0, 1).map(({ feature_id }) => feature_id),
    });
  if (!known) data.accounts.push(account);
  // As they are by now, at the parent.
  const { role, language, time_display, time_format, gdpr_consent_date, logout_on_inactive = false } = from;
  const { proved_address } = from;
  const { name, email, time_zone } = from.person;
  Object.assign(account.person, { name, email, time_zone });
  return Object.assign(account, {
    role,
    language,
    time_display,
    time_format,
    gdpr_consent_date,
    logout_on_inactive,
    proved_address,
  });
}
