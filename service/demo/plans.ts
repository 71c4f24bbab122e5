import { idIn } from '../areas/money/plans/firstProducts';
import type { Company } from '../areas/people/organizations/Company';

/** What a company of the demo has subscribed to, and how it pays. */
interface DemoPlan {
  /** The plan; undefined for the brand's own company, which has everything and pays nothing. */
  readonly product_id: number | undefined;
  readonly hosts: number;
  readonly currency: string;
  /** The card on file is charged by itself; else people pay their invoices. */
  readonly automatic_billing: boolean;
}

/** The companies that have something else than Business: [product, hosts]. */
const OTHERS: Readonly<Record<number, readonly [product: number, hosts: number]>> = {
  728: [3, 250],
  724: [1, 2],
  722: [1, 2],
  720: [3, 400],
  717: [1, 2],
};
/** The brand's own company. */
export const BRAND = 3;
const HOSTS = [12, 25, 40, 8, 60];

/** Currencies of the companies that don't pay in dollars. */
const CURRENCIES: Readonly<Record<string, string>> = {
  brightwater: 'eur',
  nrvg: 'eur',
  saobento: 'eur',
  mistral: 'eur',
  oha: 'dkk',
  maplemain: 'cad',
  harbourvale: 'gbp',
};

export function demoPlan({ id, subdomain }: Pick<Company, 'id' | 'subdomain'>): DemoPlan {
  const [product, hosts] = OTHERS[id] ?? [2, HOSTS[id % HOSTS.length]!];
  const currency = CURRENCIES[subdomain] ?? 'usd';
  return {
    product_id: id === BRAND ? undefined : idIn(currency, product),
    hosts,
    currency,
    automatic_billing: id % 3 === 2,
  };
}
