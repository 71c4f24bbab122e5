import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { accountDocument } from '../accounts/accountDocument';
import { askForProof } from '../accounts/askForProof';
import { checkUsername } from '../accounts/checkUsername';
import { hasOwner } from '../accounts/findByEmail';
import { ownsAddress, proveAddress, proveByEarlierLink } from '../accounts/provedAddress';
import { readNewPerson } from '../accounts/readNewPerson';
import { findAccount } from '../accounts/rights';
import { signUpAdministrator } from '../accounts/signUpAdministrator';
import { findCompany, newCompany } from '../organizations/Company';
import { proposeSubdomain } from '../organizations/subdomains';
import { hostOf } from '../site/addresses';
import { accountOf, accountsHere } from './accountsHere';
import type { Handovers } from './Handovers';
import { openAccount } from './openAccount';
import { isKnownHere } from './passwordTries';

const Username = z.object({ public_username: z.string().trim().nullish() });

/** New companies, and the way of their first administrators to their own address. */
export function serveSignUp(service: Service, handovers: Handovers): void {
  const { http, data, sessions, limits, newId } = service;

  /**
   * Whether somebody has an account with this address and has forgotten it: they signed in here before, or type the same
   * password again. Anybody else may have only typed the address, and keeps its owner from nothing.
   */
  async function isForgetful(request: FastifyRequest, email: string): Promise<boolean> {
    const accounts = accountsHere(data, request, email);
    if (accounts.length === 0 || isKnownHere(service, request, email)) return accounts.length > 0;
    const { password } = Object(request.body) as { password?: unknown };
    // So that nobody finds a password by signing up.
    const mayTry = limits.take(`passwords at sign-up of ${email.toLowerCase()}`, 1, 10, 3600);
    return mayTry && typeof password === 'string' && (await accountOf(accounts, password)) !== undefined;
  }

  http.put('/account/alternative_signup', async (request, reply) => {
    limits.count(`new accounts from ${request.ip}`, 20, 3600);
    const { public_username } = Username.parse(request.body);
    const { person, password, isVouchedFor } = await readNewPerson(service, request);
    const hasForgotten = await isForgetful(request, person.email);
    if (hasForgotten || hasOwner(data, person.email))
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
    openAccount(service, request, reply, account);
    if (isVouchedFor) proveAddress(service, account, person.email);
    proveByEarlierLink(service, request.session, account);
    if (!ownsAddress(account)) askForProof(service, account);
    return accountDocument(service, account);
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
    // People are signed out where they wouldn't think of it themselves.
    sessions.signOut(request, reply);
    service.save();
    return reply.redirect(`${request.protocol}://${home}/auth?${query}`, 303);
  });
}

/** Safari knows no names below "localhost". */
const finds = (host: string, browser = '') =>
  !/\.localhost(:\d+)?$/.test(host) || !/Safari/.test(browser) || /Chrom/.test(browser);
