import type { To } from 'react-router';
import { RequestHelper } from '@/core/requests';
import type { RecordId } from '@/core/resources';
import type { MessageId } from '@/locales';
import { Button } from '../../button/Button';
import { Link } from '../../link/Link';
import { type Column, DataTable, type DataTableProps } from '../../table/DataTable';
import { valueIn } from '../../table/tableColumns';
import { Text, useMessage } from '../../text';
import { PageHead } from '../Page';

type Props<T> = Omit<DataTableProps<T>, 'aria-label' | 'getTrProps'> & {
  /** What the page is called, its button, and the heading above the links to each record. */
  texts: { readonly title: MessageId; readonly add: MessageId; readonly edit: MessageId };
  /** Where a record is changed, or a new one made. Without it people can only read. */
  addressOf?: ((id?: RecordId) => To) | undefined;
};

/**
 * A list of the service as a page: its heading with the number of records, "Add", and a table whose rows lead to
 * their records.
 *
 *   <ListPage {...useWholeTable(list)} texts={{ … }} columns={[ … ]} addressOf={canEdit ? hostAddress : undefined} />
 */
export function ListPage<T extends { readonly id: RecordId }>({
  texts,
  addressOf,
  columns,
  ...table
}: Props<T>) {
  const say = useMessage();
  const open = (id?: RecordId) => addressOf && RequestHelper.navigate(addressOf(id));
  const name = columns.find(({ place }) => place === 'lead');
  const editLink: Column<T>['Cell'] = ({ row }) => (
    <Link to={addressOf?.(row.id)}>
      <Text id="buttons.edit" /> {name && <span className="unseen">{String(valueIn(name, row))}</span>}
    </Link>
  );
  const edit: Column<T> = {
    id: 'id',
    Header: say(texts.edit),
    place: 'end',
    sortable: false,
    filterable: false,
    Cell: editLink,
  };
  const { data, total = data.length } = table;
  return (
    <>
      <PageHead title={<Text id={texts.title} />} figure={data.length ? total : undefined}>
        {addressOf && (
          <Button onClick={() => open()}>
            <Text id={texts.add} />
          </Button>
        )}
      </PageHead>
      <DataTable
        filterable
        {...table}
        columns={addressOf ? [...columns, edit] : columns}
        aria-label={say(texts.title)}
        getTrProps={({ id }) => (addressOf ? { onClick: () => open(id) } : {})}
      />
    </>
  );
}
