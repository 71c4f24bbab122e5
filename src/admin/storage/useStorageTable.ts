import { useEffect, useRef, useState } from 'react';
import type { Failure } from '@/core/requests';
import { type ResourceSlice, sliceStore, useShallowEqualSelector } from '@/core/slices';
import type { TableState } from '@/ui/table/tableColumns';

/** The pause after the last change before the service is asked. */
const PAUSE_MS = 500;

interface Options<T extends object> {
  readonly slice: ResourceSlice<T>;
  /** Whose files, and of which month. */
  readonly scope: Readonly<Record<string, string | number | undefined>>;
}

/**
 * A table whose rows a resource slice keeps, sorted and paged by the service: `<DataTable key={…} {...table} />`. With
 * another scope it needs another `key`. `queryParams` ask for the same as a file.
 */
export function useStorageTable<T extends object>({ slice, scope }: Options<T>) {
  const [selector] = useState(() => slice.getAll());
  const rows = useShallowEqualSelector(selector) as readonly T[];
  const [{ loading, error }, setPhase] = useState<{ loading: boolean; error?: Failure | undefined }>({
    loading: true,
  });
  const [queryParams, setQueryParams] = useState<object>(scope);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const turn = useRef(0);
  useEffect(
    () => () => {
      clearTimeout(timer.current);
      turn.current = -1;
      sliceStore.dispatch(slice.clear());
    },
    [slice],
  );

  async function ask({ page, pageSize, sorted, filtered }: TableState) {
    const mine = ++turn.current;
    const filters = Object.fromEntries(filtered.map(({ id, value }) => [id, value]));
    const [order_by] = sorted;
    setQueryParams({ ...scope, ...filters, order_by });
    // One that is under way would keep this one from being sent.
    sliceStore.dispatch(slice.clearRequests());
    const outcome = await sliceStore.dispatch(
      slice.fetch({ page: page + 1, per_page: pageSize, ...scope, ...filters, order_by }),
    );
    if (mine === turn.current) setPhase({ loading: false, error: outcome?.error });
  }
  const table = {
    data: loading || error ? [] : rows,
    loading,
    error,
    manual: true,
    multiSort: false,
    onFetchData: (state: TableState) => {
      clearTimeout(timer.current);
      setPhase({ loading: true });
      timer.current = setTimeout(() => void ask(state), PAUSE_MS);
    },
  };
  return { table, queryParams };
}
