/*
 * Seeds what is needed to bill the demo's companies: a billing account with a card for each, the
 * card company's record of those cards, and a few postal addresses. The card records are derived
 * from the billing accounts, so these have to be in the data first.
 */
import type { BillingAddress } from '../../src/billing/accounts/BillingAddress';
import { type KeptBillingAccount, newBillingAccount } from '../areas/money/billing/BillingAccount';
import type { CardToken } from '../areas/money/billing/cardCompany';
import type { Data } from '../ground/area';
import { demoPlan } from './plans';

/** Each company has a card on file, and pays as its plan says. */
export const seedBillingAccounts = ({ organizations }: Data): KeptBillingAccount[] =>
  organizations.map((company) => {
    const { currency, automatic_billing } = demoPlan(company);
    // The token follows from the company's id, as in card_of_31. The card company's record copies
    // this card, so both sides name the same token.
    const card = { token: `card_of_${company.id}`, last4: '4242', exp_month: 8, exp_year: 2029 };
    return { ...newBillingAccount(company.id), currency, automatic_billing, card };
  });

/** The same cards, as the card company remembers them. */
export const seedCardTokens = ({ billingAccounts }: Data): CardToken[] =>
  billingAccounts.flatMap(({ id, card }) => (card ? [{ id, ...card, habit: 'pays' }] : []));

/**
 * The lines go by position: name, street, city, zip, country, state. Missing ones become empty
 * text.
 */
const address = (id: number, organization_id: number | null, lines: readonly string[]): BillingAddress => {
  const [name = '', address = '', city = '', zip = '', country = '', state = ''] = lines;
  // An address belongs either to a company or to the site, never to both: without a company it
  // goes to site 1.
  const site_domain_id = organization_id === null ? 1 : null;
  return { id, name, tax_numbers: '', address, city, zip, country, state, organization_id, site_domain_id };
};

/** The brand's own address, and those of some companies. */
export const seedBillingAddresses = (): BillingAddress[] => [
  address(1, null, ['Velmora', '12 Quay Street', 'Halifax', 'B3J 2A1', 'CA', 'NS']),
  address(2, 1, ['Northlight Studio', '48 Harbour Road', 'San Francisco', '94107', 'US', 'CA']),
  address(3, 2, ['Harbour Clinic', '7 Pier Lane', 'Boston', '02110', 'US', 'MA']),
  address(4, 731, ['Northwind Trading', '210 Market Street', 'San Francisco', '94111', 'US', 'CA']),
];
