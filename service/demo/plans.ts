import type { Company } from '../areas/people/organizations/Company';
import { demoPlanOf } from './subscriptions';

/** What a company of the demo has subscribed to, and how it pays. */
export interface DemoPlan {
  readonly product_name: string;
  readonly hosts: number;
  /** What a month of it costs, in the currency's smallest unit. */
  readonly amount: number;
  readonly currency: string;
  /** The card on file is charged by itself; else people pay their invoices. */
  readonly automatic_billing: boolean;
}

/** In which currency those are billed who don't pay dollars. */
const CURRENCIES: Readonly<Record<string, string>> = {
  brightwater: 'eur',
  nrvg: 'eur',
  saobento: 'eur',
  mistral: 'eur',
  oha: 'dkk',
  maplemain: 'cad',
  harbourvale: 'gbp',
};

/** The plans by their product: a month for all hosts. */
const PLANS: Readonly<Record<number, readonly [name: string, amount: (hosts: number) => number]>> = {
  2: ['Business', (hosts) => hosts * 3600],
  3: ['Enterprise', () => 190_000],
};

export function demoPlan({ id, subdomain }: Pick<Company, 'id' | 'subdomain'>): DemoPlan {
  const { product_id = 0, hosts = 1 } = demoPlanOf(id) ?? {};
  const [product_name, amountFor] = PLANS[product_id] ?? ['Starter', () => 0];
  return {
    product_name,
    hosts,
    amount: amountFor(hosts),
    currency: CURRENCIES[subdomain] ?? 'usd',
    automatic_billing: id % 3 === 2,
  };
}
