/*
 * Checks and applies changes to a company: a JSON body goes through changeCompany, uploaded
 * pictures through takePicture. The schemas decide which fields can reach the record at all, and a
 * second one is consulted for reseller administrators alone. In changeCompany every check comes
 * before the first assignment, so a refused body leaves the company as it was. Pictures are
 * swapped on the record first, and the old one is removed afterwards.
 */
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { OtpSetting } from '../../../../src/core/constants';
import { plainLine, validateCompanyName } from '../../../../src/core/validation';
import { COMPANY_THEMES } from '../../../../src/session/organization/companyLook';
import { formParts } from '../../../ground/formParts';
import { touch } from '../../../ground/Memory';
import { mergeLists } from '../../../ground/mergeLists';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { keepPicture, removePicture } from '../accounts/pictures';
import { isResellerAdmin } from '../accounts/rights';
import { FrameDomains } from '../site/frameDomain';
import type { Company } from './Company';
import { subdomainFault } from './subdomains';

export const CompanyName = z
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
/**
 * All fields are optional, and a key not listed here is dropped without an error. A picture can
 * only be cleared this way, with null; a new one arrives as a multipart form.
 */
export const CompanyChanges = z
  .object({
    name: CompanyName,
    subdomain: z.string(),
    primary_color: Color,
    accent_color: Color,
    theme_id: z
      .number()
      .refine((id) => COMPANY_THEMES.some((theme) => theme.id === id), 'There is no such theme.')
      .nullable(),
    cc_company_admins_on_summaries: z.boolean(),
    otp_setting: z.enum(OtpSetting),
    billing_contacts: z.array(z.email().max(255)).max(50),
    iframe_domains: FrameDomains,
    /** The entries that stood in the form when it was filled in. */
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
/** A smaller logo or icon couldn't be made out; the page says so. */
const SHORTEST = 96;
/**
 * Form field names on the left, the company's fields on the right. Parts under other names are
 * passed over.
 */
const PICTURES = { image_logo_file: 'logo', image_icon_file: 'icon' } as const;

/** A picture of the company comes as a form of its own. */
export async function takePicture(
  service: Service,
  request: FastifyRequest,
  company: Company,
): Promise<void> {
  for await (const part of formParts(request)) {
    const kind = PICTURES[part.fieldname as keyof typeof PICTURES];
    if (!kind || part.type !== 'file') continue;
    const key = await keepPicture(service, `company ${company.id}`, await part.toBuffer(), {
      shortest: SHORTEST,
    });
    // Nothing on the company has changed yet when a picture is refused, so its old one stays in
    // use. The message is filed under the form's own field name.
    if (!key) throw new Refusal(422, { [part.fieldname]: ['Choose a PNG, JPEG or GIF picture.'] });
    // The old key is read before it is overwritten and its picture removed last, so the record
    // doesn't point to a picture that is already gone.
    const old = company[kind];
    touch(company)[kind] = key;
    await removePicture(service, old);
  }
}

/** Changes what the form names. The brand's own people may set more. */
export async function changeCompany(
  service: Service,
  company: Company,
  account: Account,
  body: unknown,
): Promise<void> {
  const { data } = service;
  // The known lists and the image fields steer the change but aren't part of a company. They are
  // taken out here, or Object.assign below would store them.
  const {
    image_logo,
    image_icon,
    known_billing_contacts: knownContacts,
    known_iframe_domains: knownDomains,
    ...changes
  } = CompanyChanges.parse(body);
  const { billing_contacts: contacts, iframe_domains: domains } = changes;
  // With the list the form started from, the new entries are merged into what is stored now.
  // Without it, the list that was sent replaces the stored one whole.
  if (contacts && knownContacts)
    changes.billing_contacts = mergeLists(company.billing_contacts, contacts, knownContacts);
  if (domains && knownDomains)
    changes.iframe_domains = mergeLists(company.iframe_domains ?? [], domains, knownDomains);
  const fault = changes.subdomain !== undefined && subdomainFault(data, changes.subdomain, company.id);
  if (fault) throw new Refusal(422, { subdomain: [fault] });
  const { otp_setting: siteRule } = data.site;
  // Once the site has settled the matter, sending this field at all is refused, even with the
  // value that the company already has.
  if (changes.otp_setting !== undefined && siteRule !== OtpSetting.OPTIONAL)
    throw new Refusal(422, { otp_setting: ['The site decides whether security codes are used.'] });
  // The reseller's fields are parsed before Object.assign runs, so a bad value there changes
  // nothing. For anybody else the last argument is false, which Object.assign ignores.
  Object.assign(company, changes, isResellerAdmin(account) && ResellerChanges.parse(body));
  for (const [kind, image] of [
    ['logo', image_logo],
    ['icon', image_icon],
  ] as const) {
    // Undefined means the form didn't mention the picture, and it stays; only an explicit null
    // removes it.
    if (image !== null) continue;
    const old = company[kind];
    touch(company)[kind] = null;
    await removePicture(service, old);
  }
}
