import type { RecordOf, ResourceName } from './ListResources';
import { PaginatedResourceStore } from './PaginatedResourceStore';
import { ResourceActions } from './ResourceActions';
import { ResourceApi } from './ResourceApi';
import { ResourceServerActions } from './ResourceServerActions';

/** What is looked at before a record is sent. */
export interface ListChecks<T> {
  /** Fields that can't be empty: "errors.validation.required.code" says so. */
  readonly required?: readonly (keyof T & string)[];
  /** The message id that tells what else is wrong. Values are as they were typed. */
  readonly check?: (record: Readonly<Partial<Record<keyof T, unknown>>>) => string | undefined;
}

const isEmpty = (value: unknown) => value == null || value === '';

/**
 * A list of the service: the store that keeps it, or the page of it that is shown, and the actions that read and
 * change it. Its record is declared in `ListResources`.
 *
 *   export const { store: PromoCodesStore, actions: PromoCodeActions } = listResource('PROMO_CODES', '/promo_codes', {
 *     required: ['code'],
 *   });
 *
 * Requests of its own: extend `ResourceApi` and `ResourceActions` instead, as `HoldMusicActions` does.
 */
export function listResource<R extends ResourceName>(
  resource: R,
  path: string,
  { required = [], check }: ListChecks<RecordOf<R>> = {},
) {
  type Values = Partial<Record<keyof RecordOf<R>, unknown>>;
  const refusal = (record: Values, fields: typeof required) => {
    const missing = fields.find((field) => isEmpty(record[field]));
    return missing ? `errors.validation.required.${missing}` : check?.(record);
  };
  class Actions extends ResourceActions<R> {
    protected override validateCreate = (record: object) => refusal(record as Values, required);
    /** What isn't among the changes stays as it is. */
    protected override validateUpdate = (_: unknown, changes: object) =>
      refusal(
        changes as Values,
        required.filter((field) => field in changes),
      );
  }
  return {
    store: new PaginatedResourceStore(resource),
    actions: new Actions(new ResourceApi(path, new ResourceServerActions(resource)), resource),
  };
}
