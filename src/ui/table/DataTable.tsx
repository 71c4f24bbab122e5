import { type ReactNode, type Ref, useEffect, useImperativeHandle, useMemo, useRef, useState } from 'react';
import type { Failure } from '@/core/requests';
import { Button } from '../button/Button';
import { classes } from '../classes';
import { Skeleton } from '../loading/Skeleton';
import { Text } from '../text';
import { arrangeRows } from './arrangeRows';
import { DataTablePagination } from './DataTablePagination';
import { LongTable } from './LongTable';
import { TableFailure } from './TableFailure';
import { TableHead } from './TableHead';
import { type RowAttributes, rowAttributes, TableCells } from './TableRow';
import {
  type Column,
  columnName,
  type FilterMethod,
  type FilterRule,
  type SortRule,
  type TableState,
} from './tableColumns';
import { tableRoles } from './tableRoles';
import { useFits } from './useFits';
import './data-table.css';

/** From this number of rows on one page, only those in sight are drawn. */
const LONG = 200;
/** A list that fits on the smallest page has nothing to turn, nor to choose. */
const SMALLEST_PAGE = 10;

export interface DataTableHandle {
  /** Hands the table's state to `onFetchData` once more. */
  fetchData: () => void;
}

export type { Column } from './tableColumns';

export interface DataTableProps<T> {
  data: readonly T[];
  columns: readonly Column<T>[];
  /** Names the table. */
  'aria-label'?: string;
  /** The service sorts, filters and pages: `data` is the page, and `onFetchData` asks for another. */
  manual?: boolean;
  /** Called at the start and after each change, where `manual`. */
  onFetchData?: (state: TableState) => void;
  /** Called before that when a filter was edited. */
  onFilteredChange?: (filtered: readonly FilterRule[], column: Column<T>) => void;
  /** All rows, where the service tells their number. */
  total?: number;
  filterable?: boolean;
  sortable?: boolean;
  /** Shift adds a column to those that sort. */
  multiSort?: boolean;
  defaultFilterMethod?: FilterMethod<T>;
  defaultFiltered?: readonly FilterRule[];
  defaultSorted?: readonly SortRule[];
  defaultPageSize?: number;
  pageSizeOptions?: readonly number[];
  showPagination?: boolean;
  loading?: boolean;
  /** Why the rows couldn't be had; it stands in their place. */
  error?: Failure | undefined;
  /** Asks for the rows again; a `manual` table does that by itself. */
  onRetry?: () => void;
  noDataText?: ReactNode;
  getTrProps?: (row: T) => RowAttributes;
  className?: string;
  ref?: Ref<DataTableHandle>;
}

/**
 * Rows and columns that can be sorted and filtered. Where the columns have no room beside each other, each row
 * becomes a short list of names and values.
 */
export function DataTable<T>({
  data,
  columns,
  manual = false,
  onFetchData,
  onFilteredChange,
  total,
  filterable = false,
  sortable = true,
  multiSort = true,
  defaultFilterMethod,
  defaultFiltered = [],
  defaultSorted = [],
  defaultPageSize = 25,
  pageSizeOptions,
  showPagination = true,
  loading = false,
  error,
  onRetry,
  noDataText = <Text id="table.no_data" />,
  getTrProps,
  className,
  ref,
  ...labels
}: DataTableProps<T>) {
  const [sorting, setSorting] = useState([...defaultSorted]);
  const [columnFilters, setFilters] = useState([...defaultFiltered]);
  const [pagination, setPagination] = useState({ pageIndex: 0, pageSize: defaultPageSize });
  const [hasTools, setTools] = useState(false);
  const visible = useMemo(() => columns.filter(({ show }) => show !== false), [columns]);
  const firstPage = () => setPagination((last) => ({ ...last, pageIndex: 0 }));

  const arranged = useMemo(
    () =>
      manual
        ? arrangeRows(data, columns, [], [])
        : arrangeRows(data, columns, columnFilters, sorting, defaultFilterMethod),
    [manual, data, columns, columnFilters, sorting, defaultFilterMethod],
  );
  const { pageIndex, pageSize } = pagination;
  const first = manual || !showPagination ? 0 : pageIndex * pageSize;
  const end = manual || !showPagination ? undefined : first + pageSize;
  const rows = useMemo(() => arranged.slice(first, end), [arranged, first, end]);
  // The page in sight may be gone, when its rows went away.
  const pages = Math.ceil((manual ? (total ?? Infinity) : arranged.length) / pageSize);
  const lastPage = Math.max(pages - 1, 0);
  if (showPagination && !rows.length && !loading && !error && pagination.pageIndex > lastPage)
    setPagination({ ...pagination, pageIndex: lastPage });

  const sort = (id: string, isAdded: boolean) => {
    const last = sorting.find((rule) => rule.id === id);
    const next = { id, desc: last?.desc === false };
    if (!isAdded || !multiSort) setSorting([next]);
    else setSorting(last ? sorting.map((rule) => (rule === last ? next : rule)) : [...sorting, next]);
    firstPage();
  };
  const filter = (column: Column<T>, value: unknown) => {
    const others = columnFilters.filter(({ id }) => id !== column.id);
    const next =
      value === undefined || value === '' || value === null ? others : [...others, { id: column.id, value }];
    setFilters(next);
    firstPage();
    onFilteredChange?.(next, column);
  };

  const fetchData = useRef(() => {});
  fetchData.current = () =>
    onFetchData?.({
      page: pagination.pageIndex,
      pageSize: pagination.pageSize,
      sorted: sorting,
      filtered: columnFilters,
    });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of the state asks for its rows
  useEffect(() => {
    if (manual) fetchData.current();
  }, [manual, sorting, columnFilters, pagination]);
  useImperativeHandle(ref, () => ({ fetchData: () => fetchData.current() }), []);

  const clearFilters = () => {
    setFilters([]);
    firstPage();
  };

  const box = useRef<HTMLDivElement>(null);
  const fits = useFits(
    box,
    useMemo(() => ({ rows, visible }), [rows, visible]),
  );
  const head = (
    <TableHead
      columns={visible}
      sorting={sorting}
      filters={columnFilters}
      sortable={sortable}
      filterable={filterable}
      onSort={sort}
      onFilter={filter}
    />
  );
  const isWaiting = loading && !rows.length;
  const sum = rows.length > 0 && visible.find(({ place }) => place === 'sum');
  // Nothing at all yet, rather than nothing that was looked for: then there is nothing to sort or to turn either.
  const isBlank =
    !rows.length && !loading && !error && !columnFilters.length && pagination.pageIndex === 0 && !filterable;

  const isWhole =
    pagination.pageIndex === 0 &&
    pagination.pageSize >= SMALLEST_PAGE &&
    rows.length <= SMALLEST_PAGE &&
    rows.length < pagination.pageSize &&
    rows.length >= (total ?? 0);

  return (
    <div
      className={classes(
        'table',
        !fits && 'table--stacked',
        hasTools && 'table--tools',
        loading && 'table--loading',
        isBlank && 'table--blank',
        className,
      )}
    >
      {!fits && (
        <div className="table__above">
          {(sortable || filterable) && (
            <Button
              look="tertiary"
              size="small"
              icon="filter"
              aria-expanded={hasTools}
              onClick={() => setTools(!hasTools)}
            >
              <Text id="table.sort_and_filter" />
            </Button>
          )}
          {/* Each amount is read out with this name. */}
          {sum && (
            <span className="table__key" aria-hidden>
              {columnName(sum)}
            </span>
          )}
        </div>
      )}
      <div ref={box} className="table__box">
        {rows.length > LONG ? (
          <LongTable rows={rows} columns={visible} head={head} getTrProps={getTrProps} {...labels} />
        ) : (
          <table {...tableRoles.table} className="table__grid" aria-busy={loading} {...labels}>
            <thead {...tableRoles.group}>{head}</thead>
            <tbody {...tableRoles.group}>
              {rows.map(({ id, row }) => (
                <tr key={id} {...rowAttributes(getTrProps?.(row))}>
                  <TableCells row={row} columns={visible} />
                </tr>
              ))}
            </tbody>
          </table>
        )}
        {isWaiting &&
          [70, 50, 60].map((width) => (
            <Skeleton key={width} className="table__skeleton" width={`${width}%`} />
          ))}
        {error && !loading && <TableFailure error={error} onRetry={onRetry ?? fetchData.current} />}
        {!rows.length && !loading && !error && (
          <div className="table__none">
            <p>{noDataText}</p>
            {columnFilters.length > 0 && (
              <Button look="tertiary" size="small" onClick={clearFilters}>
                <Text id="table.clear_filters" />
              </Button>
            )}
          </div>
        )}
      </div>
      {showPagination && !isBlank && !isWhole && (
        <DataTablePagination
          page={pagination.pageIndex}
          pageSize={pagination.pageSize}
          pageSizeOptions={pageSizeOptions}
          data={rows}
          total={manual ? total : arranged.length}
          showTotalPages={false}
          canNextFromData
          onPageChange={(pageIndex) => setPagination((last) => ({ ...last, pageIndex }))}
          onPageSizeChange={(pageSize) => setPagination({ pageIndex: 0, pageSize })}
        />
      )}
    </div>
  );
}
