import { type HeldProduct, ProductsStore } from '@/billing/products';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { PageHead } from '@/ui/frames/Page';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { type Column, DataTable } from '@/ui/table/DataTable';
import type { FilterProps } from '@/ui/table/tableColumns';
import { Text, useMessage } from '@/ui/text';
import { CatalogPrice } from './ProductPrice';
import { productAddress } from './productAddress';

/** "true" leaves the plans, "false" the add-ons. */
function TypeFilter({ value, onChange, label }: FilterProps) {
  const say = useMessage();
  return (
    <label className="table__filter">
      <select
        aria-label={label}
        value={String(value ?? '')}
        onChange={({ target }) => onChange(target.value)}
      >
        <option value="">{say('products.type.all')}</option>
        <option value="true">{say('products.type.plan')}</option>
        <option value="false">{say('products.type.add_on')}</option>
      </select>
      <Icon name="chevron-down" size="small" />
    </label>
  );
}

type Cell = NonNullable<Column<HeldProduct>['Cell']>;
const nameCell: Cell = ({ row }) => (
  <Link className="table__link" to={productAddress(row.slug)}>
    {row.display_name}
  </Link>
);
const typeCell: Cell = ({ row }) => <Text id={row.plan ? 'products.type.plan' : 'products.type.add_on'} />;
const priceCell: Cell = ({ row }) => <CatalogPrice product={row} />;

/** What the brand sells: plans first, and of each kind the cheapest first. */
export function ProductsList() {
  const say = useMessage();
  const products = useStore(ProductsStore, () => ProductsStore.all());
  const sorted = [...products].sort((a, b) => Number(b.plan) - Number(a.plan));
  const columns: Column<HeldProduct>[] = [
    {
      id: 'display_name',
      Header: say('products.headers.name'),
      place: 'lead',
      Cell: nameCell,
    },
    {
      id: 'plan',
      Header: say('products.headers.type'),
      Filter: TypeFilter,
      filterMethod: ({ value }, { plan }) => String(plan) === value,
      Cell: typeCell,
    },
    {
      id: 'billing_amount',
      Header: say('products.headers.price'),
      place: 'sum',
      filterable: false,
      Cell: priceCell,
    },
  ];
  return (
    <>
      <PageHead title={<Text id="products.title" />} figure={products.length || undefined} />
      <DataTable
        filterable
        className="table--few"
        columns={columns}
        data={sorted}
        aria-label={say('products.title')}
        getTrProps={({ slug }) => ({ onClick: () => RequestHelper.navigate(productAddress(slug)) })}
      />
    </>
  );
}
