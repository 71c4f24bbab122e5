import { useStore } from '@/core/dispatcher';
import type { PaginatedResourceStore, ResourceName } from '@/core/resources';
import { Pagination, type PaginationProps } from './Pagination';

interface Props<R extends ResourceName> extends Omit<Partial<PaginationProps>, 'page'> {
  store: PaginatedResourceStore<R>;
  actions: { index: (params: object) => unknown };
  /** False when the caller fetches the page by itself. */
  fetchOnChange?: boolean;
}

/** The pages of a store's list; choosing one asks for it as the last list was asked for. */
export function StorePagination<R extends ResourceName>({
  store,
  actions,
  fetchOnChange = true,
  onPageChange,
  pages,
  ...rest
}: Props<R>) {
  const [page, count, perPage] = useStore(store, () => [
    store.getPage(),
    store.getCount() ?? 0,
    store.getPerPage(),
  ]);
  const offered = pages ?? Math.ceil(count / perPage);
  if (offered <= 1) return null;
  return (
    <Pagination
      {...rest}
      page={page}
      pages={offered}
      onPageChange={(chosen) => {
        if (fetchOnChange) actions.index({ ...store.getLastRequestArgs(), page: chosen, per_page: perPage });
        onPageChange?.(chosen);
      }}
    />
  );
}
