/*
 * Describes two further brands with their companies and people, and turns each description into
 * the beginning of a data folder. The beginning holds functions, not records, so sites, companies
 * and accounts are made only when somebody calls them. Accounts, billing accounts and
 * subscriptions come from the same seeds that other demo modules define.
 */
import { newCompany } from '../areas/people/organizations/Company';
import { newSite } from '../areas/people/site/Site';
import type { Beginning, ChildBrand } from '../ground/area';
import { type DemoPerson, seedAccounts } from './accounts';
import { seedBillingAccounts } from './billingAccounts';
import { seedSubscriptions } from './subscriptions';

/** The first company is the brand's, where its own people work. */
interface Brand {
  /**
   * The brand's id, which also becomes the id of its site.
   */
  readonly id: number;
  readonly name: string;
  readonly domain: string;
  readonly theme_id: number;
  /**
   * Ids need to be unique within a brand only: both brands below have a company 3 and an account
   * 11.
   */
  readonly companies: readonly {
    readonly id: number;
    readonly name: string;
    readonly subdomain: string;
    /** How many days it has been a customer. */
    readonly since: number;
  }[];
  /**
   * The company of each person has to be the id of one of the companies above.
   */
  readonly people: readonly DemoPerson[];
}

/**
 * A person's days should not exceed those of their company, or the account would be older than the
 * company it belongs to. In the first brand, company 31 is 140 days old and its people 140 and
 * 133.
 */
const BRANDS: readonly Brand[] = [
  {
    id: 2,
    name: 'Larkspur',
    domain: 'larkspur.example',
    theme_id: 4,
    companies: [
      { id: 3, name: 'Larkspur', subdomain: 'team', since: 212 },
      { id: 31, name: 'Ashdown Veterinary', subdomain: 'ashdown', since: 140 },
      { id: 32, name: 'Quill & Sons Printing', subdomain: 'quill', since: 58 },
    ],
    people: [
      {
        id: 11,
        company: 3,
        name: 'Maeve Corrigan',
        email: 'maeve@larkspur.example',
        role: 'reseller_admin',
        since: 212,
      },
      {
        id: 12,
        company: 31,
        name: 'Noah Ashdown',
        email: 'noah@ashdown.example',
        role: 'organization_admin',
        since: 140,
      },
      {
        id: 13,
        company: 31,
        name: 'Freya Lund',
        email: 'freya@ashdown.example',
        role: 'organizer',
        since: 133,
      },
      {
        id: 14,
        company: 32,
        name: 'Edith Quill',
        email: 'edith@quill.example',
        role: 'organization_admin',
        since: 58,
      },
    ],
  },
  {
    id: 3,
    name: 'Tidewater',
    domain: 'tidewater.example',
    theme_id: 2,
    companies: [
      { id: 3, name: 'Tidewater', subdomain: 'team', since: 90 },
      { id: 41, name: 'Strandkai Reederei', subdomain: 'strandkai', since: 76 },
      { id: 42, name: 'Möwe & Partner', subdomain: 'moewe', since: 21 },
    ],
    people: [
      {
        id: 11,
        company: 3,
        name: 'Jannik Petersen',
        email: 'jannik@tidewater.example',
        role: 'reseller_admin',
        since: 90,
      },
      {
        id: 12,
        company: 41,
        name: 'Svea Thomsen',
        email: 'svea@strandkai.example',
        role: 'organization_admin',
        since: 76,
      },
      {
        id: 13,
        company: 42,
        name: 'Arne Möwe',
        email: 'arne@moewe.example',
        role: 'organization_admin',
        since: 21,
      },
    ],
  },
];

/** What a brand's data folder starts with: its customers and their people, who haven't met yet. */
const beginningOf = ({ id, name, domain, theme_id, companies, people }: Brand): Beginning => ({
  data: {
    site: () => newSite({ id, domain, display_name: name, theme_id }),
    // Days are counted back from the moment this runs, not from when the module was loaded, so a
    // company with since 58 is 58 days old in a new folder. The number itself is taken out and
    // doesn't reach newCompany. The billing accounts are made from these companies, so they must
    // exist by then.
    organizations: () =>
      companies.map(({ since, ...company }) =>
        newCompany({ ...company, created_at: new Date(Date.now() - since * 24 * 3600_000).toISOString() }),
      ),
    // The password comes in from the caller, and all people of the brand share it.
    accounts: (_, { demoPassword }) => seedAccounts(people, demoPassword),
    billingAccounts: seedBillingAccounts,
  },
  tables: { subscriptions: seedSubscriptions },
});

/** The brands below the demo's own. */
export const childBrands: readonly ChildBrand[] = BRANDS.map((brand) => ({
  id: brand.id,
  name: brand.name,
  beginning: beginningOf(brand),
}));
