import type { Company } from '../organizations/Company';

/** What a company of the demo has subscribed to, and how it pays. */
export interface DemoPlan {
  readonly product_name: 'Starter' | 'Business' | 'Enterprise';
  readonly hosts: number;
  /** A month's price of one host; null where the plan has one price for all. */
  readonly price_per_host: number | null;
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
const LARGE = ['nrvg', 'oakfield', 'pacificrim'];
const SMALL = ['kettle', 'zgradio'];
const HOSTS: Readonly<Record<string, number>> = { northlight: 25, harbour: 8, team: 5 };

type Named = Pick<Company, 'id' | 'subdomain'>;

export function demoPlan({ id, subdomain }: Named): DemoPlan {
  const common = { currency: CURRENCIES[subdomain] ?? 'usd', automatic_billing: id % 3 === 2 };
  if (SMALL.includes(subdomain))
    return { ...common, product_name: 'Starter', hosts: 1, price_per_host: null, amount: 0 };
  if (LARGE.includes(subdomain))
    return { ...common, product_name: 'Enterprise', hosts: 120, price_per_host: null, amount: 190_000 };
  const hosts = HOSTS[subdomain] ?? 3 + (id % 17);
  return { ...common, product_name: 'Business', hosts, price_per_host: 3600, amount: hosts * 3600 };
}
