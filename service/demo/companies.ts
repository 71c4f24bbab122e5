import { type Company, newCompany } from '../areas/people/organizations/Company';
import demo from './people.json';

/** In office hours; the lower the place, the later that day. */
function daysAgo(days: number, place: number): string {
  const date = new Date(Date.now() - days * 24 * 3600_000);
  date.setUTCHours(17 - (place % 9), (place * 23) % 60, 0, 0);
  return date.toISOString();
}

/** Customers of the brand, for its administrators to look after. Nobody has an account there yet. */
const CUSTOMERS: readonly [
  name: string,
  subdomain: string,
  daysAgo: number,
  legacy?: string,
  accounting?: string,
][] = [
  ['Northwind Trading', 'northwind', 11, '', 'NW-2201'],
  ['Brightwater Logistics GmbH', 'brightwater', 38, '', 'BW-0187'],
  ['Halden & Daughters', 'halden', 67],
  ['Niederrheinische Versicherungsgesellschaft auf Gegenseitigkeit', 'nrvg', 96, '40118', 'DE-88120'],
  ['Fjordline Kayaks', 'fjordline', 129],
  ['Clínica São Bento', 'saobento', 171, '', 'PT-0034'],
  ['Ørsted Hansen Advokatfirma', 'oha', 377, '39877', 'DK-5510'],
  ['Tanabe Instruments', 'tanabe', 384],
  ['Maple & Main Credit Union', 'maplemain', 391, '39802', 'CA-1904'],
  ['The Copper Kettle', 'kettle', 399],
  ['Lindgren Arkitekter', 'lindgren', 403],
  ['Oakfield Community College', 'oakfield', 406, '39511'],
  ['Mistral Énergie', 'mistral', 410, '', 'FR-0771'],
  ['Pacific Rim Freight', 'pacificrim', 412],
  ['Zielona Góra Radio', 'zgradio', 415],
  ['Harbour & Vale Architects', 'harbourvale', 419],
];

const customers = CUSTOMERS.map(
  ([name, subdomain, days, legacy_account_number = '', accounting_id = ''], index) => ({
    id: 731 - index,
    name,
    subdomain,
    created_at: daysAgo(days, index),
    legacy_account_number,
    accounting_id,
  }),
);

/** The companies in which the demo's people work came a year ago: most others were there before. */
const own = demo.companies.map((company) => ({ ...company, created_at: daysAgo(366, company.id) }));

export const seedCompanies = (): Company[] => [...own, ...customers].map(newCompany);
