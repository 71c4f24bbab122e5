import { errorReporter, messageOf } from '@/core/errors';
import { putRecords, recordsOf } from '@/core/records';
import {
  deleteOnce,
  isRefusal,
  isRequestError,
  type Outcome,
  RequestHelper,
  type RequestPhases,
  settle,
} from '@/core/requests';
import type { IndexResult, ListRequestType, RecordId, RecordOf, ResourceName } from './ListResources';
import type { ResourceServerActions } from './ResourceServerActions';

/** A given handler takes the place of the usual one. */
export interface RequestOptions<T> {
  onSuccess?: (result: T) => unknown;
  onFailure?: (error: unknown) => unknown;
  /** What people read about a failure. */
  reason?: RequestPhases<T>['reason'];
  extraPath?: string;
}

const MINUTE = 60_000;

/**
 * The requests of one list resource. Their outcome reaches the stores as actions, and whoever asked as an `Outcome`;
 * none of them rejects.
 */
export class ResourceApi<R extends ResourceName> {
  readonly apiEndpoint: string;
  readonly ServerActions: ResourceServerActions<R>;
  protected readonly requests: typeof RequestHelper;
  protected pollingTimeout: ReturnType<typeof setTimeout> | undefined;
  #reading: { cancelled: boolean } | undefined;
  #asked = 0;
  #answered = 0;

  constructor(apiEndpoint: string, ServerActions: ResourceServerActions<R>, requests = RequestHelper) {
    this.apiEndpoint = apiEndpoint;
    this.ServerActions = ServerActions;
    this.requests = requests;
    ServerActions.dispatcher.register(({ type }) => {
      if (type === 'ACCOUNT_SIGN_OUT') this.#forgetQuestions();
    });
  }

  index(
    params?: object,
    { extraPath = '' }: { extraPath?: string } = {},
  ): Promise<Outcome<IndexResult<RecordOf<R>>>> {
    const path = this.apiEndpoint + extraPath;
    const turn = ++this.#asked;
    // An answer that a later question has overtaken would bring the old list back.
    const inTurn = () => {
      const isLate = turn < this.#answered;
      if (!isLate) this.#answered = turn;
      return !isLate;
    };
    return this.request('INDEX', () => this.requests.getJSON<IndexResult<RecordOf<R>>>(path, params), {
      args: params,
      tag: `${path}#index`,
      succeed: (result) => inTurn() && this.ServerActions.indexSuccess(result),
      fail: () => inTurn() && this.ServerActions.indexError(),
    });
  }

  show(
    id: RecordId,
    params?: object,
    options: RequestOptions<RecordOf<R>> = {},
  ): Promise<Outcome<RecordOf<R>>> {
    return this.request('SHOW', () => this.requests.getJSON<RecordOf<R>>(this.pathOf(id, options), params), {
      tag: `${this.apiEndpoint}#show`,
      succeed: options.onSuccess ?? ((record) => this.ServerActions.showSuccess(record)),
      fail: (error) => this.ServerActions.showError(error),
      onFailure: options.onFailure,
      reason: options.reason,
    });
  }

  create(record: object, options: RequestOptions<RecordOf<R>> = {}): Promise<Outcome<RecordOf<R>>> {
    const send = async () => {
      const path = this.apiEndpoint + (options.extraPath ?? '');
      const created = await this.requests.postJSON<RecordOf<R>>(path, record);
      if (!options.onSuccess) await this.afterCreate();
      return created;
    };
    return this.request('CREATE', send, {
      tag: `${this.apiEndpoint}#create`,
      succeed: options.onSuccess ?? ((created) => this.ServerActions.createSuccess(created)),
      fail: (error) => this.ServerActions.createError(messageOf(error)),
      onFailure: options.onFailure,
      reason: options.reason,
    });
  }

  update(
    id: RecordId,
    attributes: object,
    options: RequestOptions<RecordOf<R>> = {},
  ): Promise<Outcome<RecordOf<R>>> {
    return this.request(
      'UPDATE',
      () => this.requests.putJSON<RecordOf<R>>(this.pathOf(id, options), attributes),
      {
        tag: `${this.apiEndpoint}#update`,
        succeed: options.onSuccess ?? ((record) => this.ServerActions.updateSuccess(record)),
        fail: (error) => this.ServerActions.updateError(messageOf(error)),
        onFailure: options.onFailure,
        reason: options.reason,
      },
    );
  }

  destroy(id: RecordId, params?: object, { deleteUrl }: { deleteUrl?: string } = {}): Promise<Outcome> {
    const send = () => deleteOnce(deleteUrl ?? this.pathOf(id), params, this.requests);
    return this.request('DELETE', send, {
      tag: `${this.apiEndpoint}#destroy`,
      succeed: () => this.ServerActions.destroySuccess(id),
      fail: () => this.ServerActions.destroyError(),
    });
  }

  /** Work between a successful create and its announcement. */
  protected async afterCreate(): Promise<void> {}

  /** Reads every page, from `page` on, and announces them as one list. */
  async startIndexRequests(
    params: { page: number } & Record<string, unknown>,
  ): Promise<Outcome<readonly RecordOf<R>[]>> {
    this.cancelIndexRequests();
    const reading = { cancelled: false };
    this.#reading = reading;
    return this.request('INDEX', () => this.#readPages(params, reading), {
      tag: `${this.apiEndpoint}#startIndexRequests`,
      // One that another reading has replaced has nothing to say any more.
      succeed: (records) => this.#reading === reading && this.ServerActions.indexSuccess(records),
      fail: () => this.#reading === reading && this.ServerActions.indexError(),
    });
  }

  /** Ends the reading after the page that is under way; what has been read so far is announced. */
  cancelIndexRequests(): void {
    if (this.#reading) this.#reading.cancelled = true;
  }

  async #readPages(
    params: { page: number },
    reading: { readonly cancelled: boolean },
  ): Promise<readonly RecordOf<R>[]> {
    let records: readonly RecordOf<R>[] = [];
    for (let page = params.page; ; page++) {
      const answer = await this.requests.getJSON<{ total?: string }>(this.apiEndpoint, { ...params, page });
      const read = recordsOf<RecordOf<R>>(answer);
      // A record that moved to the next page while we read comes twice.
      records = putRecords(records, read, { append: true });
      // An empty page is the end, whatever the total says: records may have gone meanwhile.
      const isLast = read.length === 0 || records.length >= Number(answer.total ?? 0);
      if (isLast || reading.cancelled) return records;
    }
  }

  /** Reads the list again at each multiple of `minutes` past the hour, spread over a minute. */
  startPolling(minutes = 15): void {
    this.stopPolling();
    const wait = MINUTE * (minutes - (new Date().getMinutes() % minutes)) + Math.ceil(Math.random() * MINUTE);
    this.pollingTimeout = setTimeout(() => {
      void this.index();
      this.startPolling(minutes);
    }, wait);
  }

  stopPolling(): void {
    clearTimeout(this.pollingTimeout);
    this.pollingTimeout = undefined;
  }

  reset(): void {
    this.#forgetQuestions();
    this.ServerActions.reset();
  }

  /** Answers that are still on their way are about a list that nobody wants any more. */
  #forgetQuestions(): void {
    this.#answered = ++this.#asked;
    this.cancelIndexRequests();
    this.#reading = undefined;
  }

  protected pathOf(id: RecordId, { extraPath = '' }: { extraPath?: string } = {}): string {
    return `${this.apiEndpoint}/${encodeURIComponent(id)}${extraPath}`;
  }

  /** One request with its phases and outcome; the requests that a subclass adds go through here too. */
  protected request<T>(
    requestType: ListRequestType | (string & {}),
    send: () => Promise<T>,
    outcome: {
      tag: string;
      args?: object | undefined;
      succeed: (result: T) => unknown;
      fail: (error: unknown) => unknown;
      onFailure?: ((error: unknown) => unknown) | undefined;
      reason?: RequestPhases<T>['reason'];
    },
  ): Promise<Outcome<T>> {
    return settle(send, {
      starting: () => this.ServerActions.requestStarting(requestType, outcome.args),
      succeed: outcome.succeed,
      reason: outcome.reason,
      fail: (_, error) => {
        if (outcome.onFailure) return outcome.onFailure(error);
        // Values that the service doesn't take are for those who typed them, and so is having to sign in: not for us.
        // A single record may have gone meanwhile, or be nobody's: that is an answer.
        const isAnswer =
          requestType === 'SHOW'
            ? isRefusal(error)
            : isRequestError(error, 422) || isRequestError(error, 401);
        if (!isAnswer) errorReporter.sendError(outcome.tag, error);
        return outcome.fail(error);
      },
      done: () => this.ServerActions.requestDone(requestType),
    });
  }
}
