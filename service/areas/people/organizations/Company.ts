import { OtpSetting } from '../../../../src/core/constants/accounts';
import type { OrganizationRecord } from '../../../../src/session/organization/OrganizationRecord';
import { Extensions } from '../../../ground/Extensions';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { type Endpoint, withSigningTokens } from '../site/webhooks';

declare module '../../../ground/area' {
  interface Data {
    organizations: Company[];
  }
}

/** A company as it is kept. */
export interface Company {
  id: number;
  name: string;
  subdomain: string;
  openid_provider: string | null;
  /** Keys of uploaded pictures. */
  logo: string | null;
  icon: string | null;
  primary_color: string | null;
  accent_color: string | null;
  theme_id: number | null;
  customer_id: string;
  package_code: string;
  exempt_from_per_organizer_minimum_fees: boolean;
  /** How many hosts the company pays for; null is no limit. Locked, it can't have more. */
  organizer_limit: number | null;
  organizer_limit_locked: boolean;
  cc_company_admins_on_summaries: boolean;
  otp_setting: OtpSetting;
  billing_contacts: string[];
  /** Whose pages may show the client at this company's address, beside those that the site allows. */
  iframe_domains?: string[];
  webhook_endpoints: Endpoint[];
  created_at: string;
  deleted_at: string | null;
  /** What the company was called in the system before this one, and is called in the bookkeeping. */
  legacy_account_number: string;
  accounting_id: string;
}

/** What a company has subscribed to and owes: areas that know it add it here. It is asked for each company of a page. */
export const companyFigures = new Extensions<
  (company: Company) => Pick<OrganizationRecord, 'status' | 'product_name' | 'balance'>
>();

export const newCompany = (
  company: Pick<Company, 'id' | 'name' | 'subdomain'> & Partial<Company>,
): Company => ({
  openid_provider: null,
  logo: null,
  icon: null,
  primary_color: null,
  accent_color: null,
  theme_id: null,
  customer_id: '',
  package_code: '',
  exempt_from_per_organizer_minimum_fees: false,
  organizer_limit: null,
  organizer_limit_locked: false,
  cc_company_admins_on_summaries: false,
  otp_setting: OtpSetting.OPTIONAL,
  billing_contacts: [],
  webhook_endpoints: [],
  created_at: new Date().toISOString(),
  deleted_at: null,
  legacy_account_number: '',
  accounting_id: '',
  ...company,
});

export function findCompany({ data }: Pick<Service, 'data'>, id: unknown): Company {
  const wanted = String(id);
  const company = data.organizations.find((entry) => String(entry.id) === wanted);
  if (!company) throw new Refusal(404, 'There is no such company.');
  return touch(company);
}

/** What everybody who opens the company's address may know. */
export function publicDocument({ files }: Service, { logo, icon, ...company }: Company, domain: string) {
  const picture = (key: string | null) => (key ? files.address(key) : undefined);
  return {
    id: company.id,
    name: company.name,
    subdomain: company.subdomain,
    domain,
    openid_provider: company.openid_provider,
    primary_color: company.primary_color,
    accent_color: company.accent_color,
    has_logo: logo !== null,
    has_icon: icon !== null,
    logo: picture(logo),
    logo_2x: picture(logo),
    icon: picture(icon),
    icon_2x: picture(icon),
  };
}

/** What its administrators may know; the endpoints only where they are asked for. */
export function fullDocument(service: Service, company: Company, domain: string, withEndpoints = false) {
  const { webhook_endpoints, ...rest } = company;
  return {
    ...rest,
    ...publicDocument(service, company, domain),
    ...(withEndpoints && { webhook_endpoints: withSigningTokens(service, webhook_endpoints) }),
  };
}
