import { type AnyAction, Dispatcher, type EventMap, Store, type StoreEvents } from '@/core/dispatcher';
import type { IndexResult, ListRequestType, RecordId, RecordOf, ResourceName } from './ListResources';

export interface ListState<T> {
  readonly list: readonly T[];
  readonly loaded: boolean;
}

type Phase = `${ListRequestType | 'CHANGE'}_${'STARTING' | 'DONE'}`;
export interface ListStoreEvents<T> extends StoreEvents, Record<Phase, []> {
  INDEX: [];
  SHOW: [];
  CREATE: [record: T];
  UPDATE: [changed: T | readonly T[]];
  DELETE: [];
}

/**
 * Keeps the records of one list resource:
 *
 *   export const CompaniesStore = new ResourceListStore('COMPANIES');
 *
 * A subclass adds events, getters and handlers of its own.
 */
export class ResourceListStore<
  R extends ResourceName,
  E extends EventMap = Record<never, never>,
> extends Store<ListState<RecordOf<R>>, E & ListStoreEvents<RecordOf<R>>> {
  protected readonly _resource: R;

  constructor(resource: R, dispatcher = Dispatcher) {
    super({ list: [], loaded: false }, dispatcher);
    this._resource = resource;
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
  find(_id: RecordId): RecordOf<R> | undefined {
    return undefined;
  }
  findByAttribute<K extends keyof RecordOf<R>>(_key: K, _value: unknown): RecordOf<R> | undefined {
    return undefined;
  }
  where(_conditions: { readonly [K in keyof RecordOf<R>]?: unknown }): readonly RecordOf<R>[] {
    return [];
  }
  *chunked(_size: number): Generator<readonly RecordOf<R>[]> {}

  /** Shapes a record before it is kept. */
  protected update(record: RecordOf<R>): RecordOf<R> {
    return record;
  }
  protected updateList(result: IndexResult<RecordOf<R>>): readonly RecordOf<R>[] {
    return 'data' in result ? result.data : result;
  }
  /** Sees every action before the store handles it. */
  protected onEvent(_action: AnyAction): void {}
}
