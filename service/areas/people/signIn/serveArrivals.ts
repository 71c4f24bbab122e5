import type { FastifyReply, FastifyRequest } from 'fastify';
import { z } from 'zod';
import { pathInside } from '../../../../src/core/validation/pathInside';
import { plainPage } from '../../../ground/plainPage';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { same } from '../../../ground/Tokens';
import { languageOf } from '../../../mails';
import { languageAsked, refusalIn } from '../../../refusals';
import { findAccount } from '../accounts/rights';
import type { Handovers } from './Handovers';
import { openAccount } from './openAccount';
import { maySignInAs } from './signInAs';

const ByToken = z.object({
  login_token_public_key: z.string().optional(),
  onetime_token: z.string().optional(),
  host_id: z.union([z.string(), z.number()]),
  remember_me: z.union([z.string(), z.number()]).optional(),
  redirect_url: z.string().optional(),
});

/** People whom an embedding page, an app or another program sends here. */
export function serveArrivals(service: Service, handovers: Handovers): void {
  const { http, data, sessions, limits } = service;

  /**
   * An embedding page, or the phone app, comes with an API token of the account or of its administrator; whoever
   * moves from one host to another, with a token that is good once.
   */
  function enterByToken(request: FastifyRequest, reply: FastifyReply, body: unknown) {
    const { login_token_public_key: key, onetime_token, host_id, remember_me } = ByToken.parse(body);
    limits.count(`sign-in tokens from ${request.ip}`, 30, 600);
    const host = findAccount(data, host_id);
    const { owner, token } = (key && ownerOfKey(service, key)) || {};
    const isOwn = onetime_token !== undefined && handovers.redeem(onetime_token) === host?.id;
    const isRepresented = host && owner && (owner === host || maySignInAs(service, owner, host));
    if (!host || !(isOwn || isRepresented)) throw new Refusal(401, 'The sign-in token is not valid.');
    openAccount(service, request, reply, host, String(remember_me) === '1');
    request.session.sso = !isOwn;
    // The token is noted for its own account too: people who read one in a page must not come by more of them.
    if (!isOwn && owner && token) request.session.token = { id: token.id, accountId: owner.id };
  }
  http.post('/auth/ajax', (request, reply) => {
    enterByToken(request, reply, request.body);
    return {};
  });
  http.get<{ Querystring: { redirect_url?: string } }>(
    '/auth',
    { config: { page: true } },
    (request, reply) => {
      try {
        enterByToken(request, reply, request.query);
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        const why = refusalIn(data, languageAsked(data, request), error.message);
        // Whoever signs in by hand goes on to where they were meant to go.
        const redirectTo = pathInside(request.query.redirect_url);
        const query = new URLSearchParams({ errors: why, ...(redirectTo && { redirectTo }) });
        return reply.redirect(`/login/login?${query}`, 303);
      }
      service.save();
      return reply.redirect(pathInside(request.query.redirect_url) ?? '/', 303);
    },
  );

  http.get('/oauth/authorize', { config: { page: true } }, (request, reply) => {
    sessions.open(request, reply);
    const isSignedIn = findAccount(data, request.session.accountId) !== undefined;
    request.session.oauth = !isSignedIn;
    service.save();
    if (isSignedIn) {
      const language = languageOf(service, languageAsked(data, request));
      const [title, why, home] = [
        'This application is not known here',
        'Nothing was shared with it.',
        'Go to your meetings',
      ].map((text) => refusalIn(data, language, text));
      return plainPage(reply, title!, `    <p>${why} <a href="/conf">${home}</a></p>`, { language });
    }
    const query = new URLSearchParams(request.url.split('?')[1]);
    query.set('oauth', '1');
    return reply.redirect(`/login/login?${query}`, 303);
  });
}

function ownerOfKey({ data, tokens }: Service, key: string) {
  for (const account of data.accounts) {
    if (account.deleted_at) continue;
    const token = account.api_tokens.find(
      ({ id, expired_at }) => !expired_at && same(key, tokens.mac('api token', String(id))),
    );
    if (!token) continue;
    token.latest_session_at = new Date().toISOString();
    return { owner: account, token };
  }
  return undefined;
}
