import { Dispatcher } from '@/core/dispatcher';
import type { IndexResult, ListRequestType, RecordId, RecordOf, ResourceName } from './ListResources';

/** What the service's answers become: the actions of one list resource. */
export class ResourceServerActions<R extends ResourceName> {
  readonly resource: R;
  readonly dispatcher: typeof Dispatcher;

  constructor(resource: R, dispatcher = Dispatcher) {
    this.resource = resource;
    this.dispatcher = dispatcher;
  }

  requestStarting(requestType: ListRequestType | (string & {}), requestArgs?: object): void {
    this.#send('REQUEST_STARTING', { requestType, requestArgs });
  }
  requestDone(requestType: ListRequestType | (string & {})): void {
    this.#send('REQUEST_DONE', { requestType });
  }
  indexSuccess(result: IndexResult<RecordOf<R>>): void {
    this.#send('INDEX_SUCCESS', { result });
  }
  indexError(): void {
    this.#send('INDEX_ERROR');
  }
  showSuccess(result: RecordOf<R>): void {
    this.#send('SHOW_SUCCESS', { result });
  }
  showError(error: unknown): void {
    this.#send('SHOW_ERROR', { error });
  }
  createSuccess(result: RecordOf<R>): void {
    this.#send('CREATE_SUCCESS', { result });
  }
  /** `error` is a message id or the service's own text. */
  createError(error: string): void {
    this.#send('CREATE_ERROR', { error });
  }
  updateSuccess(result: RecordOf<R> | readonly RecordOf<R>[]): void {
    this.#send('UPDATE_SUCCESS', { result });
  }
  updateError(error: string): void {
    this.#send('UPDATE_ERROR', { error });
  }
  destroySuccess(id: RecordId): void {
    this.#send('DESTROY_SUCCESS', { id });
  }
  destroyError(): void {
    this.#send('DESTROY_ERROR');
  }
  reset(): void {
    this.#send('RESET');
  }

  #send(suffix: string, payload?: object): void {
    // The methods above give each suffix its payload; the compiler can't follow a type built from R.
    this.dispatcher.dispatch({ type: `${this.resource}_${suffix}`, ...payload } as never);
  }
}
