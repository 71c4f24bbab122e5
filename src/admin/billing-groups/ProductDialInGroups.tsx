/*
 * Shows the billing groups of one product as a table with their rate and free usage, and leads on
 * to the pages where a group is added, edited or deleted. The table hook works on the store of
 * product groups as a whole, and the component narrows its rows to the product before they reach
 * the table. Editing and adding go through productGroupAddress, which the page for selecting a
 * group uses too, so the addresses are built in one place. Deleting opens a modal instead of
 * changing the address.
 */
import { groupText } from '@/billing/billing-groups';
import {
  type ProductBillingGroup,
  ProductBillingGroupActions,
  ProductBillingGroupsStore,
} from '@/billing/product-groups';
import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { Link } from '@/ui/link/Link';
import { ModalActions } from '@/ui/modal';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { useWholeTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { productAddress } from '../products/productAddress';
import { DeleteProductBillingGroupModal } from './DeleteProductBillingGroupModal';

type Props = { productId: number; slug: string; currency: string };
/**
 * Columns may leave Cell out, so undefined is taken off the type before the two renderers below
 * are declared with it.
 */
type Cell = NonNullable<Column<ProductBillingGroup>['Cell']>;

/**
 * Stands outside the component so that each render hands the hook the same object.
 */
const LIST = { store: ProductBillingGroupsStore, actions: ProductBillingGroupActions };

/** Where the groups of a product are changed. */
export const productGroupAddress = (slug: string, path: string | number) =>
  productAddress(slug, `/dialin-group/${path}`);

/** What minutes by telephone cost with a product, for each group of numbers. */
export function ProductDialInGroups({ productId, slug, currency }: Props) {
  const say = useMessage();
  const list = useWholeTable(LIST);
  // One source for the name: the sortable column, the hidden link texts and the delete modal show
  // the same translated description.
  const nameOf = ({ description }: ProductBillingGroup) => say(groupText(description));
  const rateCell: Cell = ({ row }) => (
    <CurrencyAmount value={row.rate} code={currency} addedDecimalDigits={1} />
  );
  // The visible link texts are the same in each row. The hidden name after them tells someone
  // using a screen reader which group a link belongs to.
  const actionsCell: Cell = ({ row }) => (
    <span className="table__links">
      <Link to={productGroupAddress(slug, row.id)}>
        <Text id="product_billing_groups.edit_link" /> <span className="unseen">{nameOf(row)}</span>
      </Link>
      <Link
        onClick={() =>
          ModalActions.show(
            <DeleteProductBillingGroupModal productBillingGroupID={row.id} name={nameOf(row)} />,
          )
        }
      >
        <Text id="product_billing_groups.delete_link" /> <span className="unseen">{nameOf(row)}</span>
      </Link>
    </span>
  );
  // The last column holds links, not data, so sorting and filtering are off. Its header is empty
  // and the label gives it a name instead.
  const columns: Column<ProductBillingGroup>[] = [
    { id: 'name', accessor: nameOf, Header: say('product_billing_groups.headers.name'), place: 'lead' },
    {
      id: 'rate',
      Header: say('product_billing_groups.headers.rate'),
      filterable: false,
      place: 'sum',
      Cell: rateCell,
    },
    { id: 'free_usage', Header: say('product_billing_groups.headers.minutes'), place: 'figure' },
    {
      id: 'id',
      Header: '',
      label: say('product_billing_groups.edit_link'),
      place: 'end',
      sortable: false,
      filterable: false,
      Cell: actionsCell,
    },
  ];
  // The order of the table's props matters: data comes after the spread of list, so the filtered
  // rows replace the unfiltered ones. With productId 7, rows with product_id 7 stay and a row with
  // product_id 8 is dropped.
  return (
    <section className="stack">
      <header className="line line--wrap">
        <h2 className="title">
          <Text id="product_billing_groups.title" />
        </h2>
        <Button
          look="tertiary"
          onClick={() => RequestHelper.navigate(productGroupAddress(slug, 'select-group'))}
        >
          <Text id="product_billing_groups.add_group" />
        </Button>
      </header>
      <DataTable
        {...list}
        data={list.data.filter(({ product_id }) => product_id === productId)}
        className="table--few"
        columns={columns}
        filterable
        showPagination={false}
        aria-label={say('product_billing_groups.title')}
      />
    </section>
  );
}
