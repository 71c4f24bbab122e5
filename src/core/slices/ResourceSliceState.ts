import type { RequestState } from './RequestState';

export interface ResourceSliceState<T> {
  readonly isLoaded: boolean;
  readonly records: readonly T[];
  /** The state of the requests, by their kind. */
  readonly requests: Readonly<Record<string, RequestState<T> | null>>;
  /** The paging values are absent after an answer that has none. */
  readonly pageNumber: number | undefined;
  readonly totalRecords: number | undefined;
  readonly pageSize: number | undefined;
  readonly totalPages: number | undefined;
  /** How many records have gone since the last page was read: the following ones have moved up. */
  readonly removed?: number;
  /** Requests under way, where the slice belongs to one meeting. */
  readonly asked?: readonly string[];
  /** The fetch whose answer the list waits for. */
  readonly reading?: string | undefined;
}

export const initialSliceState: ResourceSliceState<never> = {
  isLoaded: false,
  records: [],
  requests: {},
  pageNumber: 1,
  totalRecords: undefined,
  pageSize: undefined,
  totalPages: undefined,
};

/** The paging values of an answer, which the service sends as texts. */
export function pagingOf(answer: unknown) {
  const { page, per_page, total } = (answer ?? {}) as Record<string, unknown>;
  const [pageNumber, pageSize, totalRecords] = [page, per_page, total].map((text) => {
    const number = Number.parseInt(String(text), 10);
    return Number.isNaN(number) ? undefined : number;
  });
  const totalPages =
    pageSize && totalRecords !== undefined ? Math.max(1, Math.ceil(totalRecords / pageSize)) : undefined;
  return {
    pageSize,
    totalRecords,
    totalPages,
    pageNumber: pageNumber && totalPages ? Math.min(pageNumber, totalPages) : pageNumber,
  };
}
