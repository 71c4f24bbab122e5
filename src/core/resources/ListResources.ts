import type { Nothing } from '@/core/dispatcher';

/**
 * The record of every list resource, by the resource's name. Whoever owns a resource adds it here, and with it
 * come its actions (`ORGANIZATIONS_INDEX_SUCCESS` and the rest of the family), typed:
 *
 *   declare module '@/core/resources' {
 *     interface ListResources {
 *       ORGANIZATIONS: OrganizationRecord;
 *     }
 *   }
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the modules that own the resources
export interface ListResources {}

export type ResourceName = keyof ListResources & string;
export type RecordId = number | string;
export type RecordOf<R extends ResourceName> = ListResources[R];

export type ListRequestType = 'INDEX' | 'SHOW' | 'CREATE' | 'UPDATE' | 'DELETE';
/** A list, or one page of it when the service sends paging values. */
export type IndexResult<T> = readonly T[] | { readonly data: readonly T[] };

/** Every action of every list resource. */
type ListResourceActions = {
  [R in ResourceName as `${R}_REQUEST_STARTING`]: { requestType: string; requestArgs?: object | undefined };
} & { [R in ResourceName as `${R}_REQUEST_DONE`]: { requestType: string } } & {
  [R in ResourceName as `${R}_INDEX_SUCCESS`]: { result: IndexResult<RecordOf<R>> };
} & {
  [R in ResourceName as `${R}_${'SHOW' | 'CREATE'}_SUCCESS`]: { result: RecordOf<R> };
} & {
  [R in ResourceName as `${R}_UPDATE_SUCCESS`]: { result: RecordOf<R> | readonly RecordOf<R>[] };
} & { [R in ResourceName as `${R}_${'SHOW' | 'CREATE' | 'UPDATE'}_ERROR`]: { error: unknown } } & {
  [R in ResourceName as `${R}_DESTROY_SUCCESS`]: { id: RecordId };
} & { [R in ResourceName as `${R}_${'INDEX_ERROR' | 'DESTROY_ERROR' | 'RESET'}`]: Nothing };

declare module '@/core/dispatcher' {
  interface ActionPayloads extends ListResourceActions {}
}
