import { type AnyAction, Dispatcher, type EventMap } from '@/core/dispatcher';
import type { RecordId, RecordOf, ResourceName } from './ListResources';
import { type ListState, ResourceListStore } from './ResourceListStore';

type Values = Readonly<Record<string, unknown>>;

interface Paging {
  readonly page: number;
  readonly perPage: number;
  /** Records on all pages; unknown until an answer tells. */
  readonly count?: number;
  readonly totals: Values;
  readonly lastRequestArgs: Values;
}
interface PagedState<T> extends ListState<T> {
  readonly paging: Paging;
}

export interface PagedStoreEvents {
  TOTALS: [];
  ERROR_TOTALS: [];
  TOTALS_STARTING: [];
  TOTALS_DONE: [];
}

/** What the paged store reads of the actions that reach it. */
interface PagedAction extends AnyAction {
  result?: unknown;
  id?: RecordId;
  requestType?: string;
  requestArgs?: Values;
}
/** The paging values of an answer are header texts. */
interface PagedResult {
  page?: string;
  per_page?: string;
  total?: string | null;
}

const FIRST: Paging = { page: 1, perPage: 25, totals: {}, lastRequestArgs: {} };

/** The one page of a long list that is shown, and where in the list it stands. */
export class PaginatedResourceStore<
  R extends ResourceName,
  E extends EventMap = Record<never, never>,
> extends ResourceListStore<R, E & PagedStoreEvents, PagedState<RecordOf<R>>> {
  constructor(resource: R, dispatcher = Dispatcher) {
    super(resource, { paging: FIRST }, dispatcher);
  }

  getPage(): number {
    return this.state.paging.page;
  }
  getPerPage(): number {
    return this.state.paging.perPage;
  }
  getCount(): number | undefined {
    return this.state.paging.count;
  }
  getPages(): number | undefined {
    const { count, perPage } = this.state.paging;
    return count === undefined ? undefined : Math.ceil(count / perPage);
  }
  getTotals(): Values {
    return this.state.paging.totals;
  }
  getLastRequestArgs(): Values {
    return this.state.paging.lastRequestArgs;
  }
  isPage(page: number): boolean {
    return this.getPage() === page;
  }
  isFirstPage(): boolean {
    return this.isPage(1);
  }
  isLastPage(): boolean {
    return this.getPage() === this.getPages() || this.state.list.length < this.getPerPage();
  }

  /** What an action of the resource means for the paging, by the action's name. */
  readonly #answers: Readonly<Record<string, (action: PagedAction) => void>> = {
    INDEX_SUCCESS: ({ result }) => this.#turn(this.#read(result as PagedResult)),
    CREATE_SUCCESS: ({ result }) => this.#count(1, !this.find((result as { id: RecordId }).id)),
    DESTROY_SUCCESS: ({ id }) => this.#count(-1, this.find(id as RecordId) !== undefined),
    TOTALS_SUCCESS: ({ result }) => {
      this.#turn({ totals: result as Values });
      this.#announce('TOTALS');
    },
    TOTALS_ERROR: () => this.#announce('ERROR_TOTALS'),
    REQUEST_STARTING: ({ requestType, requestArgs }) => {
      // The next page is asked for with the filters of this one, whatever is created or changed between.
      if (requestType === 'INDEX') this.#turn({ lastRequestArgs: requestArgs ?? {} });
      if (requestType === 'TOTALS') this.#announce('TOTALS_STARTING');
    },
    REQUEST_DONE: ({ requestType }) => {
      if (requestType === 'TOTALS') this.#announce('TOTALS_DONE');
    },
  };

  /** Runs before the list itself changes, whose CHANGE then tells of both. */
  protected override onEvent(action: AnyAction): void {
    const resource: string = this._resource;
    if (action.type === 'ACCOUNT_SIGN_OUT') this.#turn(FIRST);
    else if (action.type.startsWith(`${resource}_`))
      this.#answers[action.type.slice(resource.length + 1)]?.(action);
  }

  #read({ page, per_page, total }: PagedResult): Partial<Paging> {
    return {
      ...(Number(page) > 0 && { page: Number(page) }),
      ...(Number(per_page) > 0 && { perPage: Number(per_page) }),
      ...(total != null && { count: Number(total) }),
    };
  }

  #count(by: number, counts: boolean): void {
    const { count } = this.state.paging;
    if (count !== undefined && counts) this.#turn({ count: count + by });
  }

  #turn(to: Partial<Paging>): void {
    this.state = { ...this.state, paging: { ...this.state.paging, ...to } };
  }

  #announce(event: keyof PagedStoreEvents): void {
    (this as unknown as ResourceListStore<R, PagedStoreEvents>).emit(event);
  }
}
