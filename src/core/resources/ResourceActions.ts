/*
 * Passes what a screen asks for on to the resource's API and hands back its outcome. Creating and
 * updating first ask a validation method that subclasses can override; a refusal sends no request
 * but is announced as an error and returned as the outcome. Unless overridden, both methods let
 * everything through.
 */
import type { Outcome } from '@/core/requests';
import type { IndexResult, RecordId, RecordOf, ResourceName } from './ListResources';
import type { RequestOptions, ResourceApi } from './ResourceApi';

/** What screens call to read and change the records of one list resource. */
export class ResourceActions<R extends ResourceName> {
  readonly resource: R;
  protected readonly api: ResourceApi<R>;

  constructor(api: ResourceApi<R>, resource: R) {
    this.api = api;
    this.resource = resource;
  }

  get(params?: object): Promise<Outcome<IndexResult<RecordOf<R>>>> {
    return this.api.index(params);
  }

  index(params?: object): Promise<Outcome<IndexResult<RecordOf<R>>>> {
    return this.api.index(params);
  }

  show(id: RecordId, params?: object, options?: RequestOptions<RecordOf<R>>): Promise<Outcome<RecordOf<R>>> {
    return this.api.show(id, params, options);
  }

  async create(record: object): Promise<Outcome<RecordOf<R>>> {
    const refusal = this.validateCreate(record);
    if (!refusal) return this.api.create(record);
    // The same action that a failed request leads to, so stores needn't tell a refusal here from
    // one by the service.
    this.api.ServerActions.createError(refusal);
    return { error: refusal };
  }

  async update(id: RecordId, attributes: object): Promise<Outcome<RecordOf<R>>> {
    const refusal = this.validateUpdate(id, attributes);
    if (!refusal) return this.api.update(id, attributes);
    this.api.ServerActions.updateError(refusal);
    return { error: refusal };
  }

  destroy(id: RecordId, params?: object): Promise<Outcome> {
    return this.api.destroy(id, params);
  }

  reset(): void {
    this.api.reset();
  }

  /** The message id that tells why a record can't be created, or nothing. */
  protected validateCreate(_record: object): string | undefined {
    // Any empty result, even an empty text, lets the record through.
    return undefined;
  }

  /**
   * Works like validateCreate, with the id for checks that depend on the record being changed.
   */
  protected validateUpdate(_id: RecordId, _attributes: object): string | undefined {
    return undefined;
  }
}
