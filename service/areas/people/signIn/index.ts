import type { FastifyReply, FastifyRequest } from 'fastify';
import { z } from 'zod';
import { sanitizePin } from '../../../../src/core/validation';
import { pathInside } from '../../../../src/core/validation/pathInside';
import { defineArea } from '../../../ground/area';
import { isEmbedded } from '../../../ground/embedding';
import { isTimeZone } from '../../../ground/isTimeZone';
import { hashPassword, passwordMatches } from '../../../ground/passwords';
import { plainPage } from '../../../ground/plainPage';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { same } from '../../../ground/Tokens';
import { languageOf } from '../../../mails';
import { languageAsked, refusalIn } from '../../../refusals';
import type { Account } from '../accounts/Account';
import { isAccessCode } from '../accounts/accessCodes';
import { pushAccount } from '../accounts/accountChannel';
import { accountDocument } from '../accounts/accountDocument';
import { checkUsername } from '../accounts/checkUsername';
import { findByEmail } from '../accounts/findByEmail';
import { findAccount, isResellerAdmin } from '../accounts/rights';
import { NewPerson, signUpAdministrator } from '../accounts/signUpAdministrator';
import { findCompany, newCompany } from '../organizations/Company';
import { proposeSubdomain } from '../organizations/subdomains';
import { hostOf, splitHost } from '../site/addresses';
import { accountsHere } from './accountsHere';
import { Handovers } from './Handovers';
import { serveIdentityProvider } from './identityProvider';
import { mailCode, needsCode, redeemCode } from './oneTimeCode';
import { openAccount } from './openAccount';
import { countPasswordTry } from './passwordTries';
import { maySignInAs, serveSignInAs } from './signInAs';

declare module '../../../ground/Sessions' {
  interface Session {
    /** Opened through an identity provider, or with an account's API token. */
    sso?: boolean;
    /** An outside application waits for this person to sign in. */
    oauth?: boolean;
    /** Where the page that embeds the client wants people to go after a meeting. */
    afterCallUrl?: string;
    timeZone?: string;
  }
}

const WRONG = 'The email address or password is not correct.';
const SignIn = z.object({
  username: z.string(),
  // Nobody has a longer one: it is as wrong as any other, without the work of reading it all.
  password: z.string().transform((password) => password.slice(0, 201)),
  remember_me: z.boolean().default(false),
});
const Code = z.object({
  otp: z.object({ code: z.string().optional(), generate_new_otp: z.boolean().optional() }),
});
const SignUp = NewPerson.extend({ public_username: z.string().trim().nullish() });
const ByToken = z.object({
  login_token_public_key: z.string().optional(),
  onetime_token: z.string().optional(),
  host_id: z.union([z.string(), z.number()]),
  remember_me: z.union([z.string(), z.number()]).optional(),
  redirect_url: z.string().optional(),
});

export default defineArea({
  start(service) {
    const { http, data, sessions, limits, newId } = service;
    serveIdentityProvider(service);
    serveSignInAs(service);

    http.addHook('onRequest', async ({ query, session, method, raw }) => {
      if (method !== 'GET' || isEmbedded(raw)) return;
      const { after_call_url: url, events } = query as Record<string, unknown>;
      if (typeof url === 'string' && /^https?:\/\//i.test(url)) session.afterCallUrl = url;
      // The next page that embeds the client may want people nowhere.
      else if (events === 'true') delete session.afterCallUrl;
    });

    http.get('/current_session', ({ session }) => ({
      sso: session.sso ?? false,
      oauth: session.oauth ?? false,
      after_call_url: session.afterCallUrl ?? null,
      administrator: findAccount(data, session.administrator?.accountId)?.person.name ?? null,
    }));

    http.get<{ Querystring: { timezone?: string } }>(
      '/conf/timezone',
      ({ query: { timezone = '' }, session }) => {
        if (!isTimeZone(timezone)) throw new Refusal(422, { timezone: ['There is no such time zone.'] });
        session.timeZone = timezone;
        // An administrator who looks through somebody's account sits elsewhere.
        const account = session.administrator ? undefined : findAccount(data, session.accountId);
        if (account && account.person.time_zone !== timezone) {
          account.person.time_zone = timezone;
          pushAccount(service, account);
        }
        service.save();
        return {};
      },
    );

    http.post('/login/find_account_domains', (request) => {
      const { email } = z.object({ email: z.string() }).parse(request.body);
      limits.count(`companies looked up from ${request.ip}`, 30, 600);
      const known = findByEmail(data, email).map(({ organization_id }) =>
        findCompany(service, organization_id),
      );
      // A stranger gets the answer of somebody who is at home here.
      const companies = known.length > 0 ? known : [splitHost(data, request.host).company];
      return {
        domains: companies.map((company) => ({
          openid_provider: company.openid_provider,
          subdomain: company.subdomain,
          host_url: hostOf(data, company, request),
        })),
      };
    });

    http.put('/login/login_page', async (request, reply) => {
      const { username, password, remember_me } = SignIn.parse(request.body);
      const forgetTries = countPasswordTry(service, request, username);
      const account = await accountOf(accountsHere(data, request, username), password);
      if (!account) throw new Refusal(401, WRONG);
      forgetTries();

      const company = findCompany(service, account.organization_id);
      const here = splitHost(data, request.host);
      if (company.openid_provider) leaveFor(request, company, '/auth/openid_connect?landing_url=%2F');
      if (here.base !== request.host && here.company !== company && !isResellerAdmin(account))
        leaveFor(request, company, '/login/login');

      if (needsCode(service, account)) {
        // Whoever was signed in here before is no longer.
        if (request.session.accountId !== undefined) sessions.signOut(request, reply);
        mailCode(service, request.session, account, remember_me);
        return { otp_required: true };
      }
      return enter(request, reply, account, remember_me);
    });

    const leaveFor = (request: FastifyRequest, company: Parameters<typeof hostOf>[1], path: string) => {
      const address = `${request.protocol}://${hostOf(data, company, request)}${path}`;
      throw new Refusal(302, `Sign in at ${address}`);
    };

    function enter(request: FastifyRequest, reply: FastifyReply, account: Account, remember = false) {
      openAccount(service, request, reply, account, remember);
      return accountDocument(service, account);
    }

    http.put('/login/index', (request, reply) => {
      const { session } = request;
      const { code, generate_new_otp } = Code.parse(request.body).otp;
      if (generate_new_otp) {
        const account = findAccount(data, session.codeOwed?.accountId);
        if (!account || !session.codeOwed) throw new Refusal(401, 'Enter your password first.');
        mailCode(service, session, account, session.codeOwed.remember);
        return { status: 'created' };
      }
      const { accountId, remember } = redeemCode(service, session, code ?? '');
      const account = findAccount(data, accountId);
      if (!account) throw new Refusal(401, WRONG);
      return enter(request, reply, account, remember);
    });

    http.put('/login/verify_pin', ({ body, ip }) => {
      const { pin } = z.object({ pin: z.coerce.string() }).parse(body);
      limits.count(`access codes from ${ip}`, 30, 60);
      if (!isAccessCode(data, sanitizePin(pin)))
        throw new Refusal(404, 'There is no meeting with this access code.');
      return {};
    });

    /** A meeting by its access code, for those who don't know yet at whose address it is. */
    http.post('/calls', (request) => {
      const code = sanitizePin(z.object({ number: z.string() }).parse(request.body).number);
      limits.count(`access codes from ${request.ip}`, 30, 60);
      if (!isAccessCode(data, code)) throw new Refusal(404, 'There is no meeting with this access code.');
      const host = hostOf(data, splitHost(data, request.host).company, request);
      return { id: newId(), in_call_page_url: `${request.protocol}://${host}/conf/call/${code}` };
    });

    const leave = (request: FastifyRequest, reply: FastifyReply) => {
      sessions.checkChange(request);
      sessions.signOut(request, reply);
      service.save();
      return {};
    };
    http.post('/login/logout', leave);
    // The iOS app signs out by GET; it sends the page's token too.
    http.get('/login/logout', leave);

    http.put('/account/alternative_signup', async (request, reply) => {
      limits.count(`new accounts from ${request.ip}`, 20, 3600);
      const { public_username, ...person } = SignUp.parse(request.body);
      const password = await hashPassword(person.password);
      if (findByEmail(data, person.email).length > 0)
        throw new Refusal(422, { email: ['An account with this email address already exists.'] });
      if (public_username) checkUsername(data, public_username);
      const company = newCompany({
        id: newId(),
        name: person.name,
        subdomain: proposeSubdomain(data, person.name),
      });
      data.organizations.push(company);
      const account = signUpAdministrator(service, request, company.id, person, password, {
        public_username: public_username || null,
      });
      return enter(request, reply, account);
    });

    const handovers = new Handovers();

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
      enter(request, reply, host, String(remember_me) === '1');
      request.session.sso = !isOwn;
      // Its own account's too: who has read a token in somebody's page must not come by more of them.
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

    // After the sign-up of a company its first administrator is shown around, at the company's own address.
    http.get('/landing/redirect', { config: { page: true } }, (request, reply) => {
      const start = '/conf/conferences/create?intro=true';
      const account = findAccount(data, request.session.accountId);
      const home = account && hostOf(data, findCompany(service, account.organization_id), request);
      // The brand's own name serves this company as well, for browsers that can't find the other. Whoever only looks
      // through the account stays where that is known.
      if (
        request.session.administrator ||
        request.session.token ||
        !home ||
        home === request.host ||
        !finds(home, request.headers['user-agent'])
      )
        return reply.redirect(start, 303);
      const query = new URLSearchParams({
        onetime_token: handovers.issue(account.id),
        host_id: String(account.id),
        redirect_url: start,
      });
      // Nobody stays signed in where they won't think of signing out.
      sessions.signOut(request, reply);
      service.save();
      return reply.redirect(`${request.protocol}://${home}/auth?${query}`, 303);
    });
  },
});

/** Safari knows no names below "localhost". */
const finds = (host: string, browser = '') =>
  !/\.localhost(:\d+)?$/.test(host) || !/Safari/.test(browser) || /Chrom/.test(browser);

/** The one whose password this is; takes as long for an address that nobody has. */
async function accountOf(candidates: readonly Account[], password: string): Promise<Account | undefined> {
  if (candidates.length === 0) await passwordMatches(password, undefined);
  for (const account of candidates)
    if (await passwordMatches(password, account.password_hash)) return account;
  return undefined;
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
