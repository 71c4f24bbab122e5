import type { ReactNode } from 'react';
import type { To } from 'react-router';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { Button } from '../../button/Button';
import { Link } from '../../link/Link';
import { type Column, DataTable, type DataTableProps } from '../../table/DataTable';
import { valueIn } from '../../table/tableColumns';
import { Text, useMessage } from '../../text';
import { PageHead } from '../Page';

type Props<T> = Omit<DataTableProps<T>, 'aria-label' | 'getTrProps'> & {
  title: MessageId;
  /** What the list is for, below its title. */
  note?: MessageId;
  /** The button that leads to a new record. */
  add?: { readonly text: MessageId; readonly to: To; readonly id?: string } | undefined;
  /** More buttons, after "Add". */
  actions?: ReactNode;
  /** Where a record is opened, by its name or anywhere on its row. Without it people can only read. */
  addressOf?: ((row: T) => To) | undefined;
  /** The heading of a last column that says "Edit". The name is no link then. */
  edit?: MessageId;
  /** A notice between the title and the table. */
  children?: ReactNode;
};

/**
 * A list of the service as a page: its heading with the number of records, "Add", and a table whose rows lead to
 * their records.
 *
 *   <ListPage {...useWholeTable(list)} title="hosts.title" columns={[ … ]} add={{ … }} addressOf={hostAddress} />
 */
export function ListPage<T>({
  title,
  note,
  add,
  actions,
  addressOf,
  edit,
  children,
  columns,
  ...table
}: Props<T>) {
  const say = useMessage();
  const { data, total = data.length } = table;
  return (
    <>
      <PageHead
        title={<Text id={title} />}
        figure={data.length ? total : undefined}
        note={note && <Text id={note} />}
      >
        {(add || actions) && (
          <>
            {add && (
              <Button id={add.id} onClick={() => RequestHelper.navigate(add.to)}>
                <Text id={add.text} />
              </Button>
            )}
            {actions}
          </>
        )}
      </PageHead>
      {children}
      <DataTable
        filterable
        {...table}
        columns={addressOf ? withLinks(columns, addressOf, edit && say(edit)) : columns}
        aria-label={say(title)}
        getTrProps={(row) => (addressOf ? { onClick: () => RequestHelper.navigate(addressOf(row)) } : {})}
      />
    </>
  );
}

/** The columns with one link in each row: its name, or "Edit" in a column of its own. */
function withLinks<T>(
  columns: readonly Column<T>[],
  addressOf: (row: T) => To,
  edit: string | undefined,
): readonly Column<T>[] {
  const name = columns.find(({ place }) => place === 'lead');
  const nameLink: Column<T>['Cell'] = (cell) => (
    <Link className="table__link" to={addressOf(cell.row)}>
      {name?.Cell ? name.Cell(cell) : String(cell.value ?? '')}
    </Link>
  );
  const editLink: Column<T>['Cell'] = ({ row }) => (
    <Link to={addressOf(row)}>
      <Text id="buttons.edit" /> {name && <span className="unseen">{String(valueIn(name, row))}</span>}
    </Link>
  );
  return edit === undefined
    ? columns.map((column) => (column === name ? { ...column, Cell: nameLink } : column))
    : [
        ...columns,
        { id: 'id', Header: edit, place: 'end', sortable: false, filterable: false, Cell: editLink },
      ];
}
