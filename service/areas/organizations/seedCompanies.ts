/*
 * Supplies the demo's customer companies as rows of a table, mapped into partial `Company`
 * records. `sinceBeginning` dates the companies of the demo's own people from their ids: id 1 gets
 * the 23rd of the month and id 4 the 20th, later than each customer in the table. It needs ids of
 * 4 or less, since 5 would put a minus sign into the date.
 */
import type { Company } from './Company';

/** Customers of the brand, for its administrators to look after. Nobody has an account there yet. */
const CUSTOMERS: readonly [
  name: string,
  subdomain: string,
  created: string,
  legacy?: string,
  accounting?: string,
][] = [
  ['Northwind Trading', 'northwind', '2026-12-14T09:12:00.000Z', '', 'NW-2201'],
  ['Brightwater Logistics GmbH', 'brightwater', '2026-12-13T07:40:00.000Z', '', 'BW-0187'],
  ['Halden & Daughters', 'halden', '2026-12-13T15:05:00.000Z'],
  [
    'Niederrheinische Versicherungsgesellschaft auf Gegenseitigkeit',
    'nrvg',
    '2026-12-12T08:30:00.000Z',
    '40118',
    'DE-88120',
  ],
  ['Fjordline Kayaks', 'fjordline', '2026-12-11T11:47:00.000Z'],
  ['Clínica São Bento', 'saobento', '2026-12-10T13:20:00.000Z', '', 'PT-0034'],
  ['Ørsted Hansen Advokatfirma', 'oha', '2026-12-10T09:02:00.000Z', '39877', 'DK-5510'],
  ['Tanabe Instruments', 'tanabe', '2026-12-09T02:15:00.000Z'],
  ['Maple & Main Credit Union', 'maplemain', '2026-12-08T18:33:00.000Z', '39802', 'CA-1904'],
  ['The Copper Kettle', 'kettle', '2026-12-07T20:51:00.000Z'],
  ['Lindgren Arkitekter', 'lindgren', '2026-12-04T10:10:00.000Z'],
  ['Oakfield Community College', 'oakfield', '2026-12-02T14:25:00.000Z', '39511'],
  ['Mistral Énergie', 'mistral', '2026-11-27T08:08:00.000Z', '', 'FR-0771'],
  ['Pacific Rim Freight', 'pacificrim', '2026-11-25T22:40:00.000Z'],
  ['Zielona Góra Radio', 'zgradio', '2026-11-20T12:00:00.000Z'],
  ['Harbour & Vale Architects', 'harbourvale', '2026-11-18T09:30:00.000Z'],
];

/**
 * Ids count down from 731 by position, so a row put in the middle moves the id of each one after
 * it. Rows may leave out their last two values, which then become empty text; a row with only an
 * accounting id passes '' before it.
 */
export const seedCompanies: readonly (Pick<Company, 'id' | 'name' | 'subdomain'> & Partial<Company>)[] =
  CUSTOMERS.map(([name, subdomain, created_at, legacy_account_number = '', accounting_id = ''], index) => ({
    id: 731 - index,
    name,
    subdomain,
    created_at,
    legacy_account_number,
    accounting_id,
  }));

/** The companies in which the demo's people work came last, so that they stand first in the list. */
export const sinceBeginning = <C extends { id: number }>(company: C) => ({
  ...company,
  created_at: `2026-12-2${4 - company.id}T08:00:00.000Z`,
});
