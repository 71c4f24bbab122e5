/*
 * Signs people in by password, followed by a mailed code where the account needs one, and signs
 * them out. Both ways of signing in end in enter, which opens the account and answers with its
 * document. Between password and code the session holds what is owed, so the second request names
 * no account. Another route tells the client at which companies an address can sign in.
 */
import type { FastifyReply, FastifyRequest } from 'fastify';
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { accountDocument } from '../accounts/accountDocument';
import { findByEmail, likelyOwners } from '../accounts/findByEmail';
import { proveAddress, proveByEarlierLink } from '../accounts/provedAddress';
import { findAccount } from '../accounts/rights';
import { findCompany } from '../organizations/Company';
import { hostOf, splitHost } from '../site/addresses';
import { accountOf, accountsHere } from './accountsHere';
import { elsewhere } from './elsewhere';
import { mailCode, needsCode, redeemCode } from './oneTimeCode';
import { openAccount } from './openAccount';
import { countPasswordTry } from './passwordTries';

/**
 * An unknown address and a wrong password get the same words, so the answer doesn't tell which it
 * was.
 */
const WRONG = 'The email address or password is not correct.';
const SignIn = z.object({
  username: z.string(),
  // A longer password is as wrong as any other, without the work of reading it all.
  password: z.string().transform((password) => password.slice(0, 201)),
  remember_me: z.boolean().default(false),
});
const Code = z.object({
  otp: z.object({ code: z.string().optional(), generate_new_otp: z.boolean().optional() }),
});

/** Signing in by password and security code, and signing out. */
export function serveLogin(service: Service): void {
  const { http, data, sessions, limits } = service;

  http.post('/login/find_account_domains', (request) => {
    const { email } = z.object({ email: z.string() }).parse(request.body);
    // Counted before the search, so unknown addresses use up the allowance too.
    limits.count(`companies looked up from ${request.ip}`, 300, 600);
    const known = likelyOwners(findByEmail(data, email)).map(({ organization_id }) =>
      findCompany(service, organization_id),
    );
    const { company, isEntrance } = splitHost(data, request.host);
    // A stranger gets the answer of somebody who is at home here. At the brand's entrance nobody is.
    const companies = known.length > 0 || isEntrance ? known : [company];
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
    // The try is counted before the password is compared, and a wrong one stays counted. A right
    // one clears the count for this address and place, but not the one for the IP address.
    const forgetTries = countPasswordTry(service, request, username);
    const account = await accountOf(accountsHere(data, request, username), password);
    if (!account) throw new Refusal(401, WRONG);
    forgetTries();

    // Settled before any code is mailed: an account that signs in elsewhere gets that address in
    // the refusal, and nobody is signed in here.
    const form = elsewhere(service, request, account);
    if (form) throw new Refusal(302, `Sign in at ${form}`);

    if (needsCode(service, account)) {
      // Whoever was signed in here before is no longer.
      if (request.session.accountId !== undefined) sessions.signOut(request, reply);
      // The session is read from the request after signOut, so the code is noted in the one that
      // is valid by then. The client goes on with PUT /login/index.
      mailCode(service, request.session, account, remember_me);
      return { otp_required: true };
    }
    return enter(request, reply, account, remember_me);
  });

  function enter(request: FastifyRequest, reply: FastifyReply, account: Account, remember = false) {
    // This drops codeOwed from the session, so whatever is needed from the code has to be read
    // before. The proof by an earlier link follows once the account is open.
    openAccount(service, request, reply, account, remember);
    proveByEarlierLink(service, request.session, account);
    return accountDocument(service, account);
  }

  http.put('/login/index', (request, reply) => {
    const { session } = request;
    const { code, generate_new_otp } = Code.parse(request.body).otp;
    if (generate_new_otp) {
      const account = findAccount(data, session.codeOwed?.accountId);
      // Without a password step before it there is nothing owed, and no code is mailed.
      if (!account || !session.codeOwed) throw new Refusal(401, 'Enter your password first.');
      // The choice to be remembered, made with the password, is carried over to the new code.
      mailCode(service, session, account, session.codeOwed.remember);
      return { status: 'created' };
    }
    const { accountId, remember, email } = redeemCode(service, session, code ?? '');
    const account = findAccount(data, accountId);
    if (!account) throw new Refusal(401, WRONG);
    // The code came by mail to this address, so typing it proves the address as well.
    if (email) proveAddress(service, account, email);
    return enter(request, reply, account, remember);
  });

  const leave = (request: FastifyRequest, reply: FastifyReply) => {
    // Called in the handler that both routes share, so it covers the GET too, and before the
    // session ends.
    sessions.checkChange(request);
    sessions.signOut(request, reply);
    service.save();
    return {};
  };
  http.post('/login/logout', leave);
  // The iOS app signs out by GET; it sends the page's token too.
  http.get('/login/logout', leave);
}
