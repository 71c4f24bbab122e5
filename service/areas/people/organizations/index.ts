import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { OtpSetting } from '../../../../src/core/constants';
import { plainLine, validateCompanyName } from '../../../../src/core/validation';
import { COMPANY_THEMES } from '../../../../src/session/organization/companyLook';
import demo from '../../../demo/seed.json';
import { seedCompanies, sinceBeginning } from '../../../demo/seedCompanies';
import { defineArea } from '../../../ground/area';
import { touch } from '../../../ground/Memory';
import { mergeLists } from '../../../ground/mergeLists';
import { hashPassword } from '../../../ground/passwords';
import { Refusal } from '../../../ground/Refusal';
import { findByEmail } from '../accounts/findByEmail';
import { sendInvitation } from '../accounts/passwords';
import { keepPicture, removePicture } from '../accounts/pictures';
import { companyAdministrator, findAccount, isResellerAdmin, signedIn } from '../accounts/rights';
import { NewPerson, signUpAdministrator } from '../accounts/signUpAdministrator';
import { administration } from '../console/administration';
import { splitHost } from '../site/addresses';
import { FrameDomains } from '../site/frameDomain';
import { serveWebhooks } from '../site/webhooks';
import { type Company, findCompany, fullDocument, newCompany, publicDocument } from './Company';
import { companiesPage } from './companiesPage';
import { currentCompany } from './currentCompany';
import { proposeSubdomain, subdomainFault } from './subdomains';

const Name = z
  .string()
  .transform(plainLine)
  .refine(
    (name) => !validateCompanyName(name),
    'The company name is empty, too long or contains special characters.',
  );
const Color = z
  .string()
  .regex(/^#[0-9a-f]{6}$/i, 'Enter the color like this: #3355aa.')
  .nullable();
const NewCompany = z.object({
  name: Name,
  subdomain: z.string(),
  create_user: z.boolean().optional(),
  admin_name: z.string().optional(),
});
/** Whom a reseller's administrator puts in charge of a new company: a mail asks them to choose a password. */
const Invited = NewPerson.pick({ name: true, email: true });
const CompanyChanges = z
  .object({
    name: Name,
    subdomain: z.string(),
    primary_color: Color,
    accent_color: Color,
    theme_id: z
      .number()
      .refine((id) => COMPANY_THEMES.some((theme) => theme.id === id), 'There is no such theme.')
      .nullable(),
    cc_company_admins_on_summaries: z.boolean(),
    otp_setting: z.enum(OtpSetting),
    billing_contacts: z.array(z.email()).max(50),
    iframe_domains: FrameDomains,
    /** Those that stood in the form when it was filled in. */
    known_billing_contacts: z.array(z.string()),
    known_iframe_domains: FrameDomains,
    image_logo: z.null(),
    image_icon: z.null(),
  })
  .partial();
/** What the brand's own people alone may set. */
const ResellerChanges = z
  .object({
    customer_id: z.string().max(100),
    package_code: z.string().max(100),
    exempt_from_per_organizer_minimum_fees: z.boolean(),
    organizer_limit: z.number().int().min(0).nullable(),
    organizer_limit_locked: z.boolean(),
  })
  .partial();
const PICTURES = { image_logo_file: 'logo', image_icon_file: 'icon' } as const;

type ById = { Params: { id: string } };

export default defineArea({
  name: 'organizations',
  byRecord: true,
  seed: () => [...demo.companies.map(sinceBeginning), ...seedCompanies].map(newCompany),
  // The first releases knew nothing of when a company came.
  upgrade: (old) => (old as Company[]).map(newCompany),

  start(service) {
    const { http, data, sessions, limits, newId } = service;
    const domainOf = ({ host }: FastifyRequest) => splitHost(data, host).base;

    /**
     * The client leaves for "subdomain.domain" when the first label of its own host is another one. On a name that
     * isn't made that way ("localhost") there is no domain, and so nowhere to go; at an entrance no subdomain either.
     */
    const currentDocument = (request: FastifyRequest, company: Company) => {
      const { base, isEntrance } = splitHost(data, request.host);
      const subdomain = isEntrance ? undefined : request.hostname.split('.')[0];
      const domain = `${subdomain}.${base}` === request.host ? base : undefined;
      return { ...publicDocument(service, company, base), subdomain, domain };
    };

    http.get('/current_organization', (request) =>
      currentDocument(request, currentCompany(service, request)),
    );
    http.get<ById>('/current_organization/:id', (request) => {
      companyAdministrator(data, request.session, request.params.id);
      return currentDocument(request, findCompany(service, request.params.id));
    });
    http.put('/current_organization', (request) => {
      const company = currentCompany(service, request);
      companyAdministrator(data, request.session, company.id);
      const { primary_color, accent_color } = CompanyChanges.parse(request.body);
      if (primary_color !== undefined) company.primary_color = primary_color;
      if (accent_color !== undefined) company.accent_color = accent_color;
      return currentDocument(request, company);
    });
    http.put('/current_organization/upload_image', async (request) => {
      const company = currentCompany(service, request);
      companyAdministrator(data, request.session, company.id);
      await takePicture(request, company);
      return currentDocument(request, company);
    });

    async function takePicture(request: FastifyRequest, company: Company) {
      for await (const part of request.parts()) {
        const kind = PICTURES[part.fieldname as keyof typeof PICTURES];
        if (!kind || part.type !== 'file') continue;
        const key = await keepPicture(service, await part.toBuffer());
        if (!key) throw new Refusal(422, { [part.fieldname]: ['Choose a PNG, JPEG or GIF picture.'] });
        const old = company[kind];
        touch(company)[kind] = key;
        await removePicture(service, old);
      }
    }

    http.get<{ Querystring: { search?: string } }>('/organization', (request, reply) => {
      const { account, isReseller } = administration(service, request);
      const search = String(request.query.search ?? '').toLowerCase();
      const mine = data.organizations.filter(
        (company) =>
          (isReseller || company.id === account.organization_id) &&
          (!search || `${company.name} ${company.subdomain}`.toLowerCase().includes(search)),
      );
      return companiesPage(service, request, reply, mine).map(({ figures, company }) => ({
        ...fullDocument(service, company, domainOf(request)),
        ...figures,
      }));
    });

    http.get<{ Querystring: { organization?: string } }>(
      '/organization/generate_subdomain',
      ({ query, ip }) => {
        limits.count(`company addresses from ${ip}`, 300, 600);
        return { subdomain: proposeSubdomain(data, String(query.organization ?? '')) };
      },
    );
    http.get<{ Querystring: { subdomain?: string } }>(
      '/organization/check_subdomain_validity',
      ({ query, ip }) => {
        limits.count(`company addresses from ${ip}`, 300, 600);
        const fault = subdomainFault(data, String(query.subdomain ?? ''));
        return { subdomain_available: !fault, invalid_reason: fault ?? '' };
      },
    );

    // Anybody may find a company by its address; its administrators see the rest by its id.
    http.get<ById & { Querystring: { subdomain_key?: string } }>('/organization/:id', (request) => {
      const { id } = request.params;
      const named = data.organizations.find(({ subdomain }) => subdomain === id.trim().toLowerCase());
      if (named) return publicDocument(service, named, domainOf(request));
      if (request.query.subdomain_key) throw new Refusal(404, 'There is no company at this address.');
      companyAdministrator(data, request.session, id);
      return fullDocument(service, findCompany(service, id), domainOf(request));
    });

    /** The form calls them by what they will be, so that what is wrong stands at the right field. */
    function readInvited(body: unknown) {
      const { admin_name, admin_email } = Object(body) as Record<string, unknown>;
      if (!admin_name && !admin_email) return undefined;
      const read = Invited.safeParse({ name: admin_name ?? '', email: admin_email ?? '' });
      if (read.success) {
        if (findByEmail(data, read.data.email).length === 0) return read.data;
        throw new Refusal(422, { admin_email: ['An account with this email address already exists.'] });
      }
      const [fault] = read.error.issues;
      throw new Refusal(422, { [`admin_${String(fault?.path[0])}`]: [fault?.message ?? ''] });
    }

    http.post('/organization', async (request, reply) => {
      const body = NewCompany.parse(request.body);
      limits.count(`new companies from ${request.ip}`, 20, 3600);
      if (!body.create_user && !isResellerAdmin(signedIn(data, request.session)))
        throw new Refusal(403, 'Only a reseller administrator can do that.');
      const person = body.create_user && NewPerson.parse({ ...Object(request.body), name: body.admin_name });
      const invited = body.create_user ? undefined : readInvited(request.body);
      const password = person ? await hashPassword(person.password) : '';
      const fault = subdomainFault(data, body.subdomain);
      if (fault) throw new Refusal(422, { subdomain: [fault] });

      const company = newCompany({ id: newId(), name: body.name, subdomain: body.subdomain });
      data.organizations.push(company);
      if (invited) sendInvitation(service, signUpAdministrator(service, request, company.id, invited));
      if (person) {
        const account = signUpAdministrator(service, request, company.id, person, password);
        // A reseller's administrator who adds a company goes on as who they are.
        const current = findAccount(data, request.session.accountId);
        if (!current || !isResellerAdmin(current)) sessions.signIn(request, reply, account.id);
      }
      return fullDocument(service, company, domainOf(request));
    });

    http.put<ById>('/organization/:id', async (request) => {
      const { id } = request.params;
      const account = companyAdministrator(data, request.session, id);
      const company = findCompany(service, id);
      if (request.isMultipart()) await takePicture(request, company);
      else {
        const {
          image_logo,
          image_icon,
          known_billing_contacts: knownContacts,
          known_iframe_domains: knownDomains,
          ...changes
        } = CompanyChanges.parse(request.body);
        const { billing_contacts: contacts, iframe_domains: domains } = changes;
        if (contacts && knownContacts)
          changes.billing_contacts = mergeLists(company.billing_contacts, contacts, knownContacts);
        if (domains && knownDomains)
          changes.iframe_domains = mergeLists(company.iframe_domains ?? [], domains, knownDomains);
        const fault = changes.subdomain !== undefined && subdomainFault(data, changes.subdomain, company.id);
        if (fault) throw new Refusal(422, { subdomain: [fault] });
        const { otp_setting: siteRule } = data.site;
        if (changes.otp_setting !== undefined && siteRule !== OtpSetting.OPTIONAL)
          throw new Refusal(422, { otp_setting: ['The site decides whether security codes are used.'] });
        Object.assign(company, changes, isResellerAdmin(account) && ResellerChanges.parse(request.body));
        for (const [kind, image] of [
          ['logo', image_logo],
          ['icon', image_icon],
        ] as const) {
          if (image !== null) continue;
          const old = company[kind];
          touch(company)[kind] = null;
          await removePicture(service, old);
        }
      }
      return fullDocument(service, company, domainOf(request));
    });

    serveWebhooks(
      http,
      '/organization/:id',
      newId,
      ({ params, session }) => {
        companyAdministrator(data, session, params.id);
        return findCompany(service, params.id);
      },
      (company, request) => fullDocument(service, company, domainOf(request), true),
    );
  },
});
