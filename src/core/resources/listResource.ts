import type { RecordOf, ResourceName } from './ListResources';
import { PaginatedResourceStore } from './PaginatedResourceStore';
import { ResourceActions } from './ResourceActions';
import { ResourceApi } from './ResourceApi';
import { ResourceServerActions } from './ResourceServerActions';

/** The message ids that tell why a record can't be sent, or nothing. */
export interface ListChecks<T> {
  create?: (record: Partial<T>) => string | undefined;
  update?: (changes: Partial<T>) => string | undefined;
}

/**
 * A list of the service: the store that keeps it, or the page of it that is shown, and the actions that read and
 * change it. Its record is declared in `ListResources`.
 *
 *   export const { store: PromoCodesStore, actions: PromoCodeActions } = listResource('PROMO_CODES', '/promo_codes');
 *
 * Requests of its own: extend `ResourceApi` and `ResourceActions` instead, as `HoldMusicActions` does.
 */
export function listResource<R extends ResourceName>(
  resource: R,
  path: string,
  checks: ListChecks<RecordOf<R>> = {},
) {
  class Actions extends ResourceActions<R> {
    protected override validateCreate = (record: object) => checks.create?.(record as Partial<RecordOf<R>>);
    protected override validateUpdate = (_: unknown, changes: object) =>
      checks.update?.(changes as Partial<RecordOf<R>>);
  }
  return {
    store: new PaginatedResourceStore(resource),
    actions: new Actions(new ResourceApi(path, new ResourceServerActions(resource)), resource),
  };
}
