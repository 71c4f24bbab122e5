import { createAsyncThunk } from '@reduxjs/toolkit';
import { type Draft, produce } from 'immer';
import { HttpStatus } from '@/core/constants';
import { idOf, listOf, putRecords, recordsOf } from '@/core/records';
import { isRequestError, type Outcome, QueryString, refusalText } from '@/core/requests';
import type { MessageDescriptor, RequestKind } from './RequestState';
import type { ResourceSliceState } from './ResourceSliceState';
import { type RecordsArgument, SliceApi } from './SliceApi';
import { SliceSelectors } from './SliceSelectors';
import { joinStore, type Recipe, sliceRecipes } from './sliceRecipes';
import type { SliceDispatch, SliceState } from './sliceStore';
import { UploadLine } from './UploadLine';
import { ValidationError } from './ValidationError';

export interface ResourceSliceOptions {
  /** The collection's path; a slice that never asks the service has none. */
  path?: string;
  /** Goes along with every request. */
  query?: Readonly<Record<string, string | number | boolean>>;
  /** Merges each answer into what is held, for lists that are read page by page. */
  mergeOnFetch?: boolean;
  /** Belongs to one meeting: each starts with it empty, and late answers about the last one are dropped. */
  ofMeeting?: boolean;
}

/** The known fields of a record with their types, and whatever else the service is told. */
// biome-ignore lint/suspicious/noExplicitAny: records declared as interfaces fit no other index signature
export type SliceInput<T> = Partial<T> & Record<string, any>;

const GENERIC = 'errors.generic_error';
/** How often an upload reports its progress: each report costs as much as its list is long. */
const STEP_MS = 100;

export type SliceAction = { type: string; payload: unknown };

/**
 * Keeps one list of the service in the slice store, with the state of every request about it:
 *
 *   export const departments = new ResourceSlice<Department>('departments', { path: '/departments' });
 *   sliceStore.dispatch(departments.fetch({ organization_id }));
 *   const all = useShallowEqualSelector(departments.getAll());
 *   const outcome = await sliceStore.dispatch(departments.create({ name }));
 *
 * A subclass adds actions with `action`, selectors as methods, and rules by overriding the hooks at the end.
 */
export class ResourceSlice<T extends object> extends SliceSelectors<T> {
  readonly path: string;
  readonly query: ResourceSliceOptions['query'];
  readonly #recipes: Map<string, Recipe<T>>;
  protected readonly api: SliceApi;

  constructor(
    resource: string,
    { path = '', query, mergeOnFetch = false, ofMeeting = false }: ResourceSliceOptions = {},
    api = new SliceApi(),
  ) {
    super(resource);
    this.path = path;
    this.query = query;
    this.api = api;
    this.#recipes = joinStore(resource, ofMeeting);
    this.#handle(
      sliceRecipes<T>({
        mergeOnFetch,
        merge: (held, added) => this.mergeRecords(held, added),
        sort: (records) => [...records].sort(this.getSortFunction()),
      }),
    );
  }

  // Actions, to be dispatched into the slice store

  addRecords(records: readonly T[]): SliceAction {
    return this.#act('addRecords', records);
  }
  updateRecord(record: T): SliceAction {
    return this.#act('updateRecord', record);
  }
  deleteRecord(record: Partial<T>): SliceAction {
    return this.#act('deleteRecord', record);
  }
  clearRequest(kind: RequestKind): SliceAction {
    return this.#act('clearRequest', kind);
  }
  clearRequests(): SliceAction {
    return this.#act('clearRequests');
  }
  /** Nothing held, and nothing loaded. */
  clear(): SliceAction {
    return this.#act('clear');
  }
  /** Nothing held, which counts as loaded. */
  localClear(): SliceAction {
    return this.#act('localClear');
  }

  /**
   * Adds an action of the subclass's own; the recipe changes a draft of the slice's state:
   *
   *   readonly clearLoaded = this.action('clearLoaded', (state) => { state.isLoaded = false; });
   */
  protected action<P = void>(
    name: string,
    recipe: (state: Draft<ResourceSliceState<T>>, payload: P) => void,
  ): (payload: P) => SliceAction {
    this.#handle({ [name]: (state, payload: P) => produce(state, (draft) => recipe(draft, payload)) });
    return (payload) => this.#act(name, payload);
  }

  // Requests, to be dispatched into the slice store, which then answers with their outcome. A second one of a kind that
  // is pending is dropped, and has none.

  /** With several parameter objects, one request each: the answers together are the list. */
  fetch(params: object | readonly object[] = {}) {
    return this.#fetch(params);
  }
  fetchAll(params: readonly object[]) {
    return params.length > 0 ? this.fetch(params) : () => undefined;
  }
  create(record: SliceInput<T> | readonly SliceInput<T>[] = {}) {
    return this.#create(record);
  }
  update(record: SliceInput<T> | readonly SliceInput<T>[] = {}) {
    return this.#update(record);
  }
  /** A text can stand for many records, where the service knows it. */
  delete(record: SliceInput<T> | readonly SliceInput<T>[] | string = {}) {
    return this.#delete(record);
  }

  readonly #fetch = this.#thunk('fetch', (params: object | readonly object[]) => {
    const lists = [params].flat();
    const read = (asked: object | undefined) => this.api.fetch(this.path, { ...asked, ...this.query });
    return lists.length > 1 ? readEach(lists.map(read)) : read(lists[0]);
  });
  readonly #create = this.#thunk('create', (record: RecordsArgument) =>
    this.api.create(this.#address(), this.#valid(record, 'create')),
  );
  readonly #update = this.#thunk('update', (record: RecordsArgument) =>
    this.api.update(this.#address(), this.#valid(record, 'update')),
  );
  readonly #delete = this.#thunk('delete', (record: RecordsArgument) =>
    this.api.delete(this.#address(), record),
  );

  /**
   * Creates one record for each file, then sends the files to the addresses that the records name, a few at once. The
   * outcome is that of the records.
   */
  uploadFiles({ files, createParams }: { files: readonly File[]; createParams?: object }) {
    return async (dispatch: SliceDispatch, getState: () => SliceState): Promise<Outcome<readonly T[]>> => {
      dispatch(this.#act('updateRequestStatus', { requestType: 'uploadFiles', status: 'pending' }));
      let records: readonly T[];
      try {
        const announced = files.map(({ name, size }) => ({ filename: name, size }));
        const answer = await this.api.create(this.#address(), { ...createParams, files: announced });
        records = listOf(answer as readonly T[]);
      } catch (error) {
        this.#uploadFailed(error, dispatch);
        return { error: this.getErrorMessage(error).id };
      }
      dispatch(this.addRecords(records));
      for (const [place, file] of files.entries()) {
        const record = records[place];
        if (record) void this.#send(file, record, dispatch, getState);
      }
      dispatch(this.#act('updateRequestStatus', { requestType: 'uploadFiles', status: 'fulfilled' }));
      return { data: records };
    };
  }

  /** The files that didn't arrive, by the ids of their records: they can be sent again while the page is open. */
  readonly #unsent = new Map<unknown, { file: File; record: T }>();
  canUploadAgain(id: unknown): boolean {
    return this.#unsent.has(id);
  }
  uploadAgain(id: unknown) {
    return (dispatch: SliceDispatch, getState: () => SliceState): void => {
      const unsent = this.#unsent.get(id);
      if (!unsent) return;
      this.#unsent.delete(id);
      const afresh = { uploadFailed: false, uploadFault: undefined, uploadPercentage: undefined };
      dispatch(this.updateRecord({ ...unsent.record, ...afresh }));
      void this.#send(unsent.file, unsent.record, dispatch, getState);
    };
  }

  readonly #line = new UploadLine();
  #send(file: File, record: T, dispatch: SliceDispatch, getState: () => SliceState): Promise<void> {
    return this.#line.take(async () => {
      if (!this.isStillWanted(record, getState())) return;
      try {
        await this.#upload(file, record, dispatch);
      } catch (error) {
        // deleted while it was on its way
        if (!this.isStillWanted(record, getState())) return;
        this.#unsent.set(idOf(record), { file, record });
        this.#uploadFailed(error, dispatch);
        const { id } = this.getErrorMessage(error);
        const fault = id !== GENERIC && { uploadFault: id };
        dispatch(this.updateRecord({ ...record, uploadFailed: true, ...fault }));
      }
    });
  }

  #uploadFailed(error: unknown, dispatch: SliceDispatch): void {
    const errorMessage = this.getErrorMessage(error);
    dispatch(this.#act('requestError', { requestType: 'uploadFiles', errorMessage }));
  }

  async #upload(file: File, record: T, dispatch: SliceDispatch): Promise<void> {
    let [shown, at] = [0, Number.NEGATIVE_INFINITY];
    dispatch(this.updateRecord({ ...record, uploadPercentage: shown }));
    await this.api.upload((record as { upload_url?: string }).upload_url ?? '', file, (sent) => {
      const uploadPercentage = file.size > 0 ? Math.floor((sent / file.size) * 100) : 0;
      const now = performance.now();
      if (uploadPercentage === shown || now - at < STEP_MS) return;
      [shown, at] = [uploadPercentage, now];
      dispatch(this.updateRecord({ ...record, uploadPercentage }));
    });
    const answer = await this.api.update(this.#address(), { id: idOf(record), uploaded: true });
    for (const uploaded of listOf(answer as T)) dispatch(this.updateRecord(uploaded));
  }

  // Rules that a subclass may change

  /** The order of the list: the newest first. */
  getSortFunction(): (a: T, b: T) => number {
    return (a, b) => Number(idOf(b)) - Number(idOf(a));
  }
  /** Each added record takes the place of the one with its id, or goes to the end. */
  protected mergeRecords(held: readonly T[], added: readonly T[]): readonly T[] {
    return putRecords(held, added, { append: true });
  }
  /** Whether a file that waits for its turn is still to be sent. */
  protected isStillWanted(_record: T, _state: SliceState): boolean {
    return true;
  }
  allowRequest(kind: RequestKind, _arg: unknown, getState: () => SliceState): boolean {
    return this.getRequestStatus(kind)(getState()) !== 'pending';
  }
  /** The message id that tells why a record can't be sent, or nothing. */
  validateRecord(_record: SliceInput<T>, _kind: RequestKind): string | undefined {
    return undefined;
  }
  getErrorMessage(error: unknown): MessageDescriptor {
    if (error instanceof ValidationError) return { id: error.message };
    return {
      id: isRequestError(error, HttpStatus.UNAUTHORIZED) ? 'errors.unauthorized' : refusalText(error),
    };
  }

  #thunk<Arg>(kind: RequestKind, send: (arg: Arg) => Promise<unknown>) {
    const request = createAsyncThunk<unknown, unknown, { state: SliceState; rejectValue: MessageDescriptor }>(
      `${this.resource}/${kind}`,
      async (arg, { rejectWithValue }) => {
        try {
          return await send(arg as Arg);
        } catch (error) {
          return rejectWithValue(this.getErrorMessage(error));
        }
      },
      { condition: (arg, { getState }) => this.allowRequest(kind, arg, getState) },
    );
    return (arg: Arg) =>
      async (dispatch: SliceDispatch): Promise<Outcome | undefined> => {
        const answer = await dispatch(request(arg));
        if (request.fulfilled.match(answer)) return { data: answer.payload };
        if (answer.meta.condition) return undefined;
        return { error: answer.payload?.id ?? GENERIC };
      };
  }

  #valid(records: RecordsArgument, kind: RequestKind): RecordsArgument {
    for (const record of [records].flat()) {
      const refusal = this.validateRecord(record as SliceInput<T>, kind);
      if (refusal) throw new ValidationError(refusal);
    }
    return records;
  }

  #address(): string {
    return this.query ? `${this.path}?${QueryString.stringify(this.query)}` : this.path;
  }
  #act(name: string, payload?: unknown): SliceAction {
    return { type: `${this.resource}/${name}`, payload };
  }
  #handle(recipes: Record<string, Recipe<T>>): void {
    for (const [name, recipe] of Object.entries(recipes))
      this.#recipes.set(`${this.resource}/${name}`, recipe);
  }
}

/** The answers that came; when none did, the first failure. */
async function readEach(requests: Promise<unknown>[]): Promise<unknown[]> {
  const outcomes = await Promise.allSettled(requests);
  const answers = outcomes.flatMap((outcome) =>
    outcome.status === 'fulfilled' ? recordsOf<unknown>(outcome.value) : [],
  );
  const [first] = outcomes;
  if (first?.status === 'rejected' && outcomes.every(({ status }) => status === 'rejected'))
    throw first.reason;
  return answers;
}
