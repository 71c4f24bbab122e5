import type { FastifyReply, FastifyRequest } from 'fastify';
import { z } from 'zod';
import { pathInside } from '../../../../src/core/validation/pathInside';
import { readState, signState, takePlainForms } from '../../../ground/plainForms';
import { escaped, plainPage } from '../../../ground/plainPage';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { same } from '../../../ground/Tokens';
import { languageOf } from '../../../mails';
import { languageAsked, refusalIn } from '../../../refusals';
import type { Account } from '../accounts/Account';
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

/** Whose account a token opens. */
interface Arrival {
  readonly accountId: number;
  readonly remember: boolean;
  /** The API token; absent where it was good for this once. */
  readonly token?: { readonly id: number; readonly accountId: number };
}
const QUESTION = 'another account';

/** People whom an embedding page, an app or another program sends here. */
export function serveArrivals(service: Service, handovers: Handovers): void {
  const { http, data, sessions, limits } = service;

  /**
   * An embedding page, or the phone app, comes with an API token of the account or of its administrator; whoever
   * moves from one host to another, with a token that is good once.
   */
  function readToken(request: FastifyRequest, body: unknown): Arrival {
    const { login_token_public_key: key, onetime_token, host_id, remember_me } = ByToken.parse(body);
    limits.count(`sign-in tokens from ${request.ip}`, 300, 600);
    const host = findAccount(data, host_id);
    const { owner, token } = (key && ownerOfKey(service, key)) || {};
    const isOwn = onetime_token !== undefined && handovers.redeem(onetime_token) === host?.id;
    const isRepresented = host && owner && (owner === host || maySignInAs(service, owner, host));
    if (!host || !(isOwn || isRepresented)) throw new Refusal(401, 'The sign-in token is not valid.');
    return {
      accountId: host.id,
      remember: String(remember_me) === '1',
      // It is noted for its own account too: people who read one in a page must not come by more of them.
      ...(!isOwn && owner && token && { token: { id: token.id, accountId: owner.id } }),
    };
  }
  function enter(request: FastifyRequest, reply: FastifyReply, { accountId, remember, token }: Arrival) {
    const account = findAccount(data, accountId);
    if (!account) throw new Refusal(401, 'The sign-in token is not valid.');
    openAccount(service, request, reply, account, remember);
    request.session.sso = token !== undefined;
    request.session.wasLed = true;
    if (token) request.session.token = token;
  }
  http.post('/auth/ajax', (request, reply) => {
    enter(request, reply, readToken(request, request.body));
    return {};
  });

  /**
   * Whoever works in an account of their own must not find themselves in another one after a click: what they write there
   * is read by others. In a frame the site around it says who they are there.
   */
  function askFirst(request: FastifyRequest, reply: FastifyReply, arrival: Arrival, path: string) {
    const own = findAccount(data, request.session.accountId);
    const other = findAccount(data, arrival.accountId);
    if (!own || !other || own === other || sessions.isFramed(request)) return undefined;
    const language = languageOf(service, own.language);
    const state = signState(service, request, QUESTION, { arrival, path }, 600);
    const whose = ({ person }: Account) => `${person.name} (${person.email})`;
    const [before, after, stay, change] = [
      `You are signed in as ${whose(own)}.`,
      `This link opens the account of ${whose(other)}.`,
      'Stay in my account',
      'Switch account',
    ].map((text) => escaped(refusalIn(data, language, text)));
    return plainPage(
      reply,
      refusalIn(data, language, 'Switch to another account?'),
      `    <p>${before}</p>
    <p>${after}</p>
    <form method="get" action="/"><p><button>${stay}</button></p></form>
    <form method="post" action="/auth">
      <input type="hidden" name="state" value="${escaped(state)}" />
      <p><button class="other">${change}</button></p>
    </form>`,
      { language },
    );
  }
  takePlainForms(http, (scope) => {
    scope.post('/auth', { config: { csrf: false } }, (request, reply) => {
      const asked = readState<{ arrival: Arrival; path: string }>(service, request, QUESTION);
      enter(request, reply, asked.arrival);
      return reply.redirect(asked.path, 303);
    });
  });
  http.get<{ Querystring: { redirect_url?: string } }>(
    '/auth',
    { config: { page: true } },
    (request, reply) => {
      const path = pathInside(request.query.redirect_url) ?? '/';
      try {
        const arrival = readToken(request, request.query);
        const question = askFirst(request, reply, arrival, path);
        if (question) return question;
        enter(request, reply, arrival);
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        const why = refusalIn(data, languageAsked(data, request), error.message);
        // Whoever signs in by hand goes on to where they were meant to go.
        const redirectTo = pathInside(request.query.redirect_url);
        const query = new URLSearchParams({ errors: why, ...(redirectTo && { redirectTo }) });
        return reply.redirect(`/login/login?${query}`, 303);
      }
      service.save();
      return reply.redirect(path, 303);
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
