/*
 * Builds functions that read one resource's entry out of the whole store state; nothing here
 * changes that state. The plain getters pick a field on every call, while `findBy`, `where` and
 * `map` go through `select`, which remembers a result for as long as the records array stays the
 * same.
 */
import { type Conditions, selectRecords } from '@/core/records';
import type { MessageDescriptor, RequestKind, RequestState, RequestStatus } from './RequestState';
import { initialSliceState, type ResourceSliceState } from './ResourceSliceState';
import type { SliceState } from './sliceStore';

export type Selector<R> = (state: SliceState) => R;

/**
 * One shared object, so that reading a kind without a request gives the same result each time and
 * a comparison by identity sees no change.
 */
const noRequest: RequestState<never> = { status: undefined, errorMessage: undefined, records: [] };

/** Reads one resource's entry of the slice store. Every selector takes the store's whole state. */
export class SliceSelectors<T extends object> {
  readonly resource: string;

  constructor(resource: string) {
    this.resource = resource;
  }

  isLoaded(): Selector<boolean> {
    return (state) => this.entry(state).isLoaded;
  }
  getPageNumber(): Selector<number | undefined> {
    return (state) => this.entry(state).pageNumber;
  }
  getTotalNumberOfPages(): Selector<number | undefined> {
    return (state) => this.entry(state).totalPages;
  }
  getAll(): Selector<readonly T[]> {
    return (state) => this.entry(state).records;
  }
  getLast(): Selector<T | undefined> {
    return (state) => this.entry(state).records.at(-1);
  }
  findBy(conditions: Conditions<T>): Selector<T | undefined> {
    return this.select((records) => selectRecords(records, conditions)[0]);
  }
  where(conditions: Conditions<T>): Selector<readonly T[]> {
    return this.select((records) => selectRecords(records, conditions));
  }
  /**
   * The mappers run again only when the records array is replaced, so their result must not depend
   * on other values that change.
   */
  map<M = T, R = readonly M[]>({
    conditions = {},
    recordMapper = (record) => record as unknown as M,
    resultMapper = (mapped) => mapped as R,
  }: {
    conditions?: Conditions<T>;
    recordMapper?: (record: T) => M;
    resultMapper?: (mapped: readonly M[]) => R;
  } = {}): Selector<R> {
    return this.select((records) => resultMapper(selectRecords(records, conditions).map(recordMapper)));
  }
  getRequest(kind: RequestKind): Selector<RequestState<T>> {
    return (state) => this.entry(state).requests[kind] ?? noRequest;
  }
  getRequestStatus(kind: RequestKind): Selector<RequestStatus | undefined> {
    return (state) => this.getRequest(kind)(state).status;
  }
  getRequestErrorMessage(kind: RequestKind): Selector<MessageDescriptor | undefined> {
    return (state) => this.getRequest(kind)(state).errorMessage;
  }

  /** A selector that answers with the same result as long as the records are the same. */
  protected select<R>(compute: (records: readonly T[]) => R): Selector<R> {
    // The memory belongs to the returned selector: a second call of `where` with equal conditions
    // starts with none and computes anew. Records are compared by identity, so a change of
    // `isLoaded` alone keeps the result.
    let last: { of: readonly T[]; result: R } | undefined;
    return (state) => {
      const { records } = this.entry(state);
      if (last?.of !== records) last = { of: records, result: compute(records) };
      return last.result;
    };
  }

  protected entry(state: SliceState): ResourceSliceState<T> {
    // Covers a resource that has no entry in the store yet.
    return (state[this.resource] as ResourceSliceState<T> | undefined) ?? initialSliceState;
  }
}
