/*
 * Registers the routes by which a company comes into being: two help to choose a free subdomain,
 * and a POST makes the company with its first administrator. With create_user the sender becomes
 * that administrator; without it they pass the reseller check and may name somebody to invite.
 * Both ways meet at the subdomain check, after which the company is stored and the administrator
 * is signed up with its id.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { askForProof } from '../accounts/askForProof';
import { hasOwner } from '../accounts/findByEmail';
import { sendInvitation } from '../accounts/passwords';
import { proveAddress } from '../accounts/provedAddress';
import { Invited, readNewPerson } from '../accounts/readNewPerson';
import { findAccount, isResellerAdmin, resellerAdministrator } from '../accounts/rights';
import { signUpAdministrator } from '../accounts/signUpAdministrator';
import { splitHost } from '../site/addresses';
import { fullDocument, newCompany } from './Company';
import { CompanyName } from './companyChanges';
import { proposeSubdomain, subdomainFault } from './subdomains';

const NewCompany = z.object({
  name: CompanyName,
  subdomain: z.string(),
  create_user: z.boolean().optional(),
  admin_name: z.string().optional(),
});

/** New companies, and the addresses that are free for them. */
export function serveNewCompanies(service: Service): void {
  const { http, data, sessions, limits, newId } = service;

  http.get<{ Querystring: { organization?: string } }>(
    '/organization/generate_subdomain',
    ({ query, ip }) => {
      // Both address routes count under the same key, so proposals and checks draw on one
      // allowance per IP address.
      limits.count(`company addresses from ${ip}`, 300, 600);
      return { subdomain: proposeSubdomain(data, String(query.organization ?? '')) };
    },
  );
  http.get<{ Querystring: { subdomain?: string } }>(
    '/organization/check_subdomain_validity',
    ({ query, ip }) => {
      limits.count(`company addresses from ${ip}`, 300, 600);
      // A missing subdomain becomes an empty string, which fails the pattern and is answered with
      // a reason instead of an error.
      const fault = subdomainFault(data, String(query.subdomain ?? ''));
      return { subdomain_available: !fault, invalid_reason: fault ?? '' };
    },
  );

  /** The form calls them by what they will be, so that what is wrong stands at the right field. */
  function readInvited(body: unknown) {
    // Read from the raw body, because NewCompany doesn't list admin_email and zod drops unknown
    // keys. Object() turns a missing body into an empty object.
    const { admin_name, admin_email } = Object(body) as Record<string, unknown>;
    // With both fields empty nobody is invited. With only one filled in, the other goes on as an
    // empty string for the schema to judge.
    if (!admin_name && !admin_email) return undefined;
    const read = Invited.safeParse({ name: admin_name ?? '', email: admin_email ?? '' });
    if (read.success) {
      if (!hasOwner(data, read.data.email)) return read.data;
      throw new Refusal(422, { admin_email: ['An account with this email address already exists.'] });
    }
    // Only the first issue is told: a fault at the path "email" is answered under "admin_email".
    const [fault] = read.error.issues;
    throw new Refusal(422, { [`admin_${String(fault?.path[0])}`]: [fault?.message ?? ''] });
  }

  http.post('/organization', async (request, reply) => {
    const body = NewCompany.parse(request.body);
    limits.count(`new companies from ${request.ip}`, 20, 3600);
    if (!body.create_user) resellerAdministrator(data, request.session);
    // In this form "name" is the company's, so the person's must come after the spread to replace
    // it.
    const administrator =
      body.create_user &&
      (await readNewPerson(service, request, { ...Object(request.body), name: body.admin_name }));
    const invited = body.create_user ? undefined : readInvited(request.body);
    // Checked after the await above, and nothing is awaited between here and the push: two
    // requests for one subdomain can't both find it free.
    const fault = subdomainFault(data, body.subdomain);
    if (fault) throw new Refusal(422, { subdomain: [fault] });

    const company = newCompany({ id: newId(), name: body.name, subdomain: body.subdomain });
    data.organizations.push(company);
    if (invited) sendInvitation(service, signUpAdministrator(service, request, company.id, invited));
    if (administrator) {
      const { person, password, isVouchedFor } = administrator;
      const account = signUpAdministrator(service, request, company.id, person, password);
      if (isVouchedFor) proveAddress(service, account, person.email);
      else askForProof(service, account);
      // A reseller's administrator who adds a company goes on as who they are.
      const current = findAccount(data, request.session.accountId);
      // Everybody else, also a visitor without an account, goes on as the new administrator.
      if (!current || !isResellerAdmin(current)) sessions.signIn(request, reply, account.id);
    }
    return fullDocument(service, company, splitHost(data, request.host).base);
  });
}
