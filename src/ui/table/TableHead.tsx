/*
 * Draws the heading row, in which each column can have a button for sorting and a field for
 * filtering. It holds no state: the rules come in as props, are matched to the columns by id, and
 * presses and edits go back through `onSort` and `onFilter`.
 */
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { useMessage } from '../text';
import { type Column, columnName, type FilterProps, type FilterRule, type SortRule } from './tableColumns';
import { tableRoles } from './tableRoles';

interface Props<T> {
  columns: readonly Column<T>[];
  sorting: readonly SortRule[];
  filters: readonly FilterRule[];
  /**
   * False here switches sorting off for all columns; a column can only opt out, not in.
   */
  sortable: boolean;
  /**
   * Only the default: a column's own `filterable` wins, whether true or false.
   */
  filterable: boolean;
  /** `isAdded`: those that sort already go on doing so. */
  onSort: (id: string, isAdded: boolean) => void;
  onFilter: (column: Column<T>, value: unknown) => void;
}

/**
 * A missing value becomes an empty text, which keeps the input controlled. Emptying the field
 * sends '', which ends the filter.
 */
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
export function TableHead<T>({
  columns,
  sorting,
  filters,
  sortable,
  filterable,
  onSort,
  onFilter,
}: Props<T>) {
  const say = useMessage();
  return (
    <tr {...tableRoles.row} className="table__names">
      {columns.map((column) => {
        const { id, Header, Filter = TextFilter } = column;
        const rule = sorting.find((each) => each.id === id);
        // Stays undefined for a column that doesn't sort, so `aria-sort` is left off and no arrow
        // is drawn.
        const order = rule && (rule.desc ? 'descending' : 'ascending');
        // Always text, even where `Header` is an element, so the filter's label can be built from
        // it.
        const name = columnName(column);
        return (
          <th
            key={id}
            {...tableRoles.name}
            className={classes('table__name', column.place && `table__name--${column.place}`)}
            style={{ width: column.maxWidth }}
            aria-sort={order}
          >
            {sortable && column.sortable !== false ? (
              <button type="button" className="table__sort" onClick={(event) => onSort(id, event.shiftKey)}>
                {Header}
                {order && (
                  <Icon name={order === 'ascending' ? 'arrow-alt-up' : 'arrow-alt-down'} size="small" />
                )}
              </button>
            ) : (
              <span className="table__sort">{Header || <span className="unseen">{column.label}</span>}</span>
            )}
            {(column.filterable ?? filterable) && (
              <Filter
                value={filters.find((each) => each.id === id)?.value}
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
