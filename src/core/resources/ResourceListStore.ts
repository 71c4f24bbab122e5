/*
 * Holds the records of one resource as a list with a `loaded` flag, and replaces them in answer to
 * dispatched actions. An action enters through `receive`, which cuts the resource's prefix off its
 * type and looks up the rest in a table of handlers; these work out the next list and hand it to
 * `#become`. The new state is in place before any event goes out, so a listener that reads the
 * store sees the result. After a successful answer `CHANGE` comes first, then the event that names
 * what happened. Subclasses step in through `onEvent`, `updateList` and `update`.
 */
import { isEqual } from 'es-toolkit';
import {
  type AnyAction,
  Dispatcher,
  type Emitter,
  type EventMap,
  Store,
  type StoreEvents,
} from '@/core/dispatcher';
import {
  type Conditions,
  findRecord,
  idOf,
  isSameValue,
  listOf,
  mergeRecord,
  putRecords,
  recordsOf,
  removeRecords,
  selectRecords,
} from '@/core/records';
import type { IndexResult, ListRequestType, RecordId, RecordOf, ResourceName } from './ListResources';

export interface ListState<T> {
  readonly list: readonly T[];
  /**
   * Also true after a failed load: it tells that waiting is over, not that records came.
   */
  readonly loaded: boolean;
}

type Phase = `${ListRequestType | 'CHANGE'}_${'STARTING' | 'DONE'}`;
export interface ListStoreEvents<T> extends StoreEvents, Record<Phase, []> {
  INDEX: [];
  SHOW: [];
  CREATE: [record: T];
  /** One record or a list, as the service answered. */
  UPDATE: [changed: T | readonly T[]];
  DELETE: [];
}

/** What the actions of one resource carry, each its own part. */
interface FamilyAction<T> extends AnyAction {
  result: IndexResult<T> | T;
  id: RecordId;
  error: unknown;
  requestType: string;
}

const requestTypes: ReadonlySet<string> = new Set<ListRequestType>([
  'INDEX',
  'SHOW',
  'CREATE',
  'UPDATE',
  'DELETE',
]);

/**
 * Keeps the records of one list resource:
 *
 *   export const CompaniesStore = new ResourceListStore('COMPANIES');
 *
 * A subclass adds getters, handlers for actions of its own, and events:
 *
 *   class Shows extends ResourceListStore<'SHOW', { SHOW_VALIDATE_SLUG: [] }> { … }
 */
export class ResourceListStore<
  R extends ResourceName,
  E extends EventMap = Record<never, never>,
  S extends ListState<RecordOf<R>> = ListState<RecordOf<R>>,
> extends Store<S, E & ListStoreEvents<RecordOf<R>>> {
  protected readonly _resource: R;
  readonly #prefix: string;

  /** `more` is the first value of what a subclass keeps beside the list. */
  constructor(resource: R, more?: Omit<S, keyof ListState<never>>, dispatcher = Dispatcher) {
    super({ list: [], loaded: false, ...more } as unknown as S, dispatcher);
    this._resource = resource;
    this.#prefix = `${resource}_`;
  }

  getResourceName(): R {
    return this._resource;
  }
  isLoaded(): boolean {
    return this.state.loaded;
  }
  isEmpty(): boolean {
    return this.state.list.length === 0;
  }
  all(): readonly RecordOf<R>[] {
    return this.state.list;
  }
  first(): RecordOf<R> | undefined {
    return this.state.list[0];
  }
  last(): RecordOf<R> | undefined {
    return this.state.list.at(-1);
  }
  find(id: RecordId): RecordOf<R> | undefined {
    return findRecord(this.state.list, id);
  }
  findByAttribute<K extends keyof RecordOf<R>>(key: K, value: unknown): RecordOf<R> | undefined {
    return this.state.list.find((record) => isSameValue(record[key], value));
  }
  where(conditions: Conditions<RecordOf<R>>): readonly RecordOf<R>[] {
    return selectRecords(this.state.list, conditions);
  }
  /**
   * Each step reads the list anew, so a list replaced between two steps is cut at the old offset.
   * `size` must be above zero, or `start` never reaches the end.
   */
  *chunked(size: number): Generator<readonly RecordOf<R>[]> {
    for (let start = 0; start < this.state.list.length; start += size)
      yield this.state.list.slice(start, start + size);
  }

  /** Sees every action before the store handles it. */
  protected onEvent(_action: AnyAction): void {}

  /** The records of an index answer. */
  protected updateList(result: IndexResult<RecordOf<R>>): readonly RecordOf<R>[] {
    return recordsOf(result);
  }

  /** Shapes a record before it is kept. One marked `_merge` is laid over what is held of it. */
  protected update(record: RecordOf<R>): RecordOf<R> {
    if (!(record as { _merge?: unknown })._merge) return record;
    const { _merge, ...fields } = record as { _merge?: unknown };
    // A marked record that isn't held yet is laid over an empty one, which only drops the mark.
    return mergeRecord(this.find(idOf(record) as RecordId) ?? {}, fields) as RecordOf<R>;
  }

  /**
   * What follows the prefix must match a handler's name whole: for a resource FOO, `FOO_BAR_RESET`
   * leaves `BAR_RESET`, which has no entry, so `?.` passes over it.
   */
  protected override receive(action: AnyAction): void {
    this.onEvent(action);
    if (action.type === 'ACCOUNT_SIGN_OUT') this.#become(this.initial);
    else if (action.type.startsWith(this.#prefix))
      this.#family[action.type.slice(this.#prefix.length)]?.(action as FamilyAction<RecordOf<R>>);
    super.receive(action);
  }

  readonly #family: Readonly<Record<string, (action: FamilyAction<RecordOf<R>>) => void>> = {
    INDEX_SUCCESS: ({ result }) => {
      const records = this.updateList(result as IndexResult<RecordOf<R>>);
      // Every record is shaped before the state is replaced, because a merge looks up what the old
      // list holds.
      this.#become({ list: records.map((record) => this.update(record)), loaded: true }, 'INDEX');
    },
    SHOW_SUCCESS: ({ result }) =>
      this.#become({ list: [this.update(result as RecordOf<R>)], loaded: true }, 'SHOW'),
    CREATE_SUCCESS: ({ result }) => {
      const record = this.update(result as RecordOf<R>);
      this.#become({ list: putRecords(this.state.list, [record], { append: true }) }, 'CREATE', record);
    },
    UPDATE_SUCCESS: ({ result }) => {
      const changed = listOf(result as RecordOf<R>).map((record) => this.update(record));
      // Records that aren't held are left out, and when nothing differs by value the same array
      // comes back. The identity check below then keeps an update without effect from announcing
      // anything.
      const list = putRecords(this.state.list, changed, { append: false, same: isEqual });
      if (list !== this.state.list)
        this.#become({ list }, 'UPDATE', Array.isArray(result) ? changed : changed[0]);
    },
    // Announces the deletion even when no record had the id, and the list stays as it was.
    DESTROY_SUCCESS: ({ id }) => this.#become({ list: removeRecords(this.state.list, [id]) }, 'DELETE'),
    // Touches these two fields alone; what a subclass keeps beside them survives, unlike at
    // sign-out.
    RESET: () => this.#become({ list: [], loaded: false }),
    INDEX_ERROR: () => this.#failToLoad(),
    SHOW_ERROR: ({ error }) => this.#failToLoad(error),
    CREATE_ERROR: ({ error }) => this.#emit('ERROR', error),
    UPDATE_ERROR: ({ error }) => this.#emit('ERROR', error),
    DESTROY_ERROR: () => this.#emit('ERROR'),
    REQUEST_STARTING: ({ requestType }) => this.#announce(requestType, 'STARTING'),
    REQUEST_DONE: ({ requestType }) => this.#announce(requestType, 'DONE'),
  };

  /** Whoever waits for the list stops waiting, and shows the error. */
  #failToLoad(...error: unknown[]): void {
    // Remembered before the flag is set, so that a store already loaded emits just the error. The
    // list it held stays.
    const wasLoaded = this.state.loaded;
    this.state = { ...this.state, loaded: true };
    // Before the change, which would pass for a list that came.
    this.#emit('ERROR', ...error);
    if (!wasLoaded) this.#emit('CHANGE');
  }

  /**
   * A request type outside the known set, such as one a subclass made up, gets the general
   * `CHANGE_` event alone.
   */
  #announce(requestType: string, phase: 'STARTING' | 'DONE'): void {
    this.#emit(`CHANGE_${phase}`);
    if (requestTypes.has(requestType)) this.#emit(`${requestType}_${phase}`);
  }

  #become(change: Partial<ListState<RecordOf<R>>>, event?: string, ...args: unknown[]): void {
    this.state = { ...this.state, ...change };
    this.#emit('CHANGE');
    if (event) this.#emit(event, ...args);
  }

  #emit(event: string, ...args: unknown[]): void {
    (this as unknown as Emitter<Record<string, unknown[]>>).emit(event, ...args);
  }
}
