/*
 * Shows the products of the store as a table whose rows lead to the product's own page. The
 * store's list is sorted on each render, then given to ListPage with columns that draw their cells
 * through the small functions above the component. The type column's filter and its cell share the
 * TYPES table, so a choice and the text in a row can't drift apart.
 */
import { sortBy } from 'es-toolkit';
import { type HeldProduct, ProductsStore } from '@/billing/products';
import { BILLING_CURRENCIES } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { ListPage } from '@/ui/frames/records';
import { ChoiceFilter } from '@/ui/table/ChoiceFilter';
import type { Column } from '@/ui/table/DataTable';
import type { FilterProps } from '@/ui/table/tableColumns';
import { Text, useMessage } from '@/ui/text';
import { CatalogPrice } from './ProductPrice';
import { productAddress } from './productAddress';

/** Plans ("true") or add-ons. */
const TYPES = { true: 'products.type.plan', false: 'products.type.add_on' } as const;
const TypeFilter = (filter: FilterProps) => (
  <ChoiceFilter {...filter} all="products.type.all" choices={TYPES} />
);

type Cell = NonNullable<Column<HeldProduct>['Cell']>;
const typeCell: Cell = ({ row }) => <Text id={TYPES[row.plan ? 'true' : 'false']} />;
const priceCell: Cell = ({ row }) => <CatalogPrice product={row} />;

const currencyCell: Cell = ({ row }) => row.currency.toUpperCase();
/**
 * A currency that isn't in BILLING_CURRENCIES gets -1 and so comes before the listed ones, which
 * start at 0.
 */
const currencyPlace = ({ currency }: HeldProduct) => BILLING_CURRENCIES.indexOf(currency as never);

/** What the brand sells: plans first, and of each kind and currency the cheapest first. */
export function ProductsList() {
  const say = useMessage();
  const products = useStore(ProductsStore, () => ProductsStore.all());
  // False sorts before true, so negating plan puts plans at the top; the currency's place decides
  // within each kind. Products equal in both keep the order the store gives them.
  const sorted = sortBy([...products], [({ plan }) => !plan, currencyPlace]);
  const columns: Column<HeldProduct>[] = [
    { id: 'display_name', Header: say('products.headers.name'), place: 'lead' },
    {
      id: 'plan',
      Header: say('products.headers.type'),
      Filter: TypeFilter,
      // The filter's value is a key of TYPES, which is a string, so the boolean is made one too: a
      // plan gives 'true' and passes for the choice 'true'.
      filterMethod: ({ value }, { plan }) => String(plan) === value,
      Cell: typeCell,
    },
    { id: 'currency', Header: say('payment_method.currency'), Cell: currencyCell },
    {
      id: 'billing_amount',
      Header: say('products.headers.price'),
      place: 'sum',
      filterable: false,
      Cell: priceCell,
    },
  ];
  return (
    <ListPage
      title="products.title"
      addressOf={({ slug }) => productAddress(slug)}
      className="table--few"
      columns={columns}
      data={sorted}
    />
  );
}
