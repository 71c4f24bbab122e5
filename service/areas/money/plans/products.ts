import type { CatalogProduct } from '../../../../src/billing/products/CatalogProduct';
import type { Data } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';

declare module '../../../ground/area' {
  interface Data {
    /** The plans and add-ons that the brand sells. */
    products: Product[];
  }
}

/** A product as it is kept. */
export interface Product extends Omit<CatalogProduct, 'promo_code' | 'billing_groups'> {
  initial_amount: number;
  billing_amount: number;
  post_subscribe_url: string | null;
  /** Gigabytes for the files of each host; null: as much as everybody has. */
  storage_included: number | null;
  /** What its companies get, by feature type, with the parameter where there is one. */
  features: Record<number, string | null>;
}

export function findProduct({ data }: { data: Pick<Data, 'products'> }, id: unknown): Product {
  const found = data.products.find((one) => String(one.id) === String(id));
  if (!found) throw new Refusal(404, 'There is no such product.');
  return found;
}
