import type { Table } from '@tanstack/react-table';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { useMessage } from '../text';
import { type Column, columnName, type FilterProps } from './tableColumns';
import { tableRoles } from './tableRoles';

interface Props<T> {
  engine: Table<T>;
  columns: readonly Column<T>[];
  sortable: boolean;
  filterable: boolean;
  onFilter: (column: Column<T>, value: unknown) => void;
}

function TextFilter({ value, onChange, label }: FilterProps) {
  return (
    <label className="table__filter">
      <Icon name="search" size="small" />
      <input
        size={1}
        aria-label={label}
        value={String(value ?? '')}
        onChange={(event) => onChange(event.target.value)}
      />
    </label>
  );
}

/** The columns' names, by which rows are sorted, each with its filter below. */
export function TableHead<T>({ engine, columns, sortable, filterable, onFilter }: Props<T>) {
  const say = useMessage();
  return (
    <tr {...tableRoles.row} className="table__names">
      {columns.map((column) => {
        const { id, Header, Filter = TextFilter } = column;
        const place = engine.getColumn(id);
        const order = place?.getIsSorted();
        const name = columnName(column);
        return (
          <th
            key={id}
            {...tableRoles.name}
            className={classes('table__name', column.place && `table__name--${column.place}`)}
            style={{ maxWidth: column.maxWidth, width: column.maxWidth }}
            aria-sort={order ? (order === 'asc' ? 'ascending' : 'descending') : undefined}
          >
            {sortable && column.sortable !== false ? (
              <button type="button" className="table__sort" onClick={place?.getToggleSortingHandler()}>
                {Header}
                {order && <Icon name={order === 'asc' ? 'arrow-alt-up' : 'arrow-alt-down'} size="small" />}
              </button>
            ) : (
              <span className="table__sort">{Header || <span className="unseen">{column.label}</span>}</span>
            )}
            {(column.filterable ?? filterable) && (
              <Filter
                value={place?.getFilterValue()}
                label={say('table.filter', { column: name })}
                onChange={(value) => onFilter(column, value)}
              />
            )}
          </th>
        );
      })}
    </tr>
  );
}
