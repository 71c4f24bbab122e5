import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { type Failure, type Outcome, QueryString, RequestHelper } from '@/core/requests';
import type { RecordOf, ResourceName } from '@/core/resources';
import type { DataTableProps } from './DataTable';
import type { Column, FilterRule, SortRule, TableState } from './tableColumns';
import { filtersIn, queryOf } from './tableQuery';

/** The pause after which a filter that is being typed is asked for. */
const TYPING_MS = 500;

interface List<R extends ResourceName> {
  /** A `PaginatedResourceStore`, whatever else it tells. */
  readonly store: {
    readonly eventMap: object;
    getResourceName(): R;
    all(): readonly RecordOf<R>[];
    getCount(): number | undefined;
  };
  readonly actions: { index: (params: object) => Promise<Outcome> };
}

interface Options<R extends ResourceName> extends List<R> {
  readonly columns: readonly Column<RecordOf<R>>[];
  readonly defaultPageSize?: number;
  readonly defaultSorted?: readonly SortRule[];
  /** The filters of an address that names none. */
  readonly usualFilters?: readonly FilterRule[];
  /** Keys of the address that aren't filters, and go along with each request: "company". */
  readonly keeps?: readonly string[];
  /** The changes that wait until 500 ms have passed without another one. */
  readonly waits?: 'filters' | 'always' | 'never';
  /** False leaves the address as it is. */
  readonly inAddress?: boolean;
  /** The last word on what is sent, for a service that calls a column otherwise. */
  readonly request?: (query: Readonly<Record<string, unknown>>) => object;
}

interface Phase {
  readonly loading: boolean;
  readonly error?: Failure | undefined;
  /** Until the first answer the store may still hold another screen's page. */
  readonly isAnswered: boolean;
}

/**
 * A table whose service sorts, filters and pages: each change becomes a request for one page. The filters stand in the
 * address, so a reloaded or shared one opens the same list.
 *
 *   const { table, queryParams } = useServerTable({ ...listResource('HOSTS', '/hosts'), columns });
 *   return <DataTable {...table} filterable aria-label={…} />;
 *
 * A column of days takes `Filter: DateRangeFilter`. `queryParams` are the filters as an export sends them.
 */
export function useServerTable<R extends ResourceName>({
  store,
  actions,
  columns,
  defaultPageSize = 25,
  defaultSorted,
  usualFilters = [],
  keeps = [],
  waits = 'filters',
  inAddress = true,
  request = (query) => query,
}: Options<R>) {
  const filtersOf = (filtered: readonly FilterRule[]) => {
    const kept = keeps.map((key) => [key, RequestHelper.getQueryStringValue(key)]);
    return { ...Object.fromEntries(kept.filter(([, value]) => value)), ...queryOf(filtered) };
  };
  const [defaultFiltered] = useState(() => {
    const query = inAddress ? QueryString.parse(RequestHelper.getQueryString()) : {};
    const isPlain = Object.entries(query).every(([key, value]) => !value || keeps.includes(key));
    return isPlain ? usualFilters : filtersIn(query, columns);
  });
  const [queryParams, setQueryParams] = useState<object>(() => filtersOf(defaultFiltered));
  const [{ loading, error, isAnswered }, setPhase] = useState<Phase>({ loading: true, isAnswered: false });
  const [rows, total] = useStore(store, () => [store.all(), store.getCount()]);
  const latest = useRef(0);
  const isFiltering = useRef(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  async function ask({ page, pageSize, sorted, filtered }: TableState): Promise<void> {
    isFiltering.current = false;
    const filters = filtersOf(filtered);
    setQueryParams(filters);
    if (inAddress) RequestHelper.navigationReplace(RequestHelper.history.location.pathname, filters);
    const turn = ++latest.current;
    setPhase((last) => ({ ...last, loading: true }));
    const outcome = await actions.index(request({ page: page + 1, per_page: pageSize, sorted, ...filters }));
    // An answer that a later request has overtaken says nothing about what is shown.
    if (turn === latest.current) setPhase({ loading: false, error: outcome.error, isAnswered: true });
  }

  const table = {
    columns,
    data: isAnswered && !error ? rows : [],
    total,
    loading,
    error,
    manual: true,
    defaultPageSize,
    defaultFiltered,
    ...(defaultSorted && { defaultSorted }),
    onFilteredChange: () => {
      isFiltering.current = true;
    },
    onFetchData: (state) => {
      clearTimeout(timer.current);
      const isWaiting = waits === 'always' || (waits === 'filters' && isFiltering.current);
      if (isWaiting) timer.current = setTimeout(() => void ask(state), TYPING_MS);
      else void ask(state);
    },
  } satisfies DataTableProps<RecordOf<R>>;
  return { table, queryParams };
}

/** A list that comes whole; the table itself sorts, filters and pages: `<DataTable {...useWholeTable(…)} />`. */
export function useWholeTable<R extends ResourceName>({ store, actions }: List<R>) {
  const [{ loading, error, isAnswered }, setPhase] = useState<Phase>({ loading: true, isAnswered: false });
  const rows = useStore(store, () => store.all());
  const load = useRef(async () => {
    setPhase({ loading: true, isAnswered: false });
    const outcome = await actions.index({});
    setPhase({ loading: false, error: outcome.error, isAnswered: true });
  });
  useEffect(() => void load.current(), []);
  return { data: isAnswered && !error ? rows : [], loading, error, onRetry: load.current };
}
