import type { CatalogProduct, HeldProduct } from '@/billing/products';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { Text } from '@/ui/text';
import { BillingPeriod } from './BillingPeriod';

type Props = {
  product: HeldProduct;
  /** In place of the product's own price, period and currency. */
  amount?: number;
  period?: string | undefined;
  currency?: string | undefined;
};

/** What a product costs, in one line: "$36.00 / host / month + usage". */
export const ProductPrice = ({ product, amount, period, currency }: Props) => (
  <Text
    id={product.price_message}
    values={{
      amount: <CurrencyAmount value={amount ?? product.billing_amount} code={currency ?? product.currency} />,
      period: <BillingPeriod of={period ?? product.billing_period} />,
    }}
  />
);

/** A number that is bought once has no period. */
export const CatalogPrice = ({ product }: { product: HeldProduct }) =>
  (product as CatalogProduct).one_time_charge ? (
    <CurrencyAmount value={product.billing_amount} code={product.currency} />
  ) : (
    <ProductPrice product={product} />
  );
