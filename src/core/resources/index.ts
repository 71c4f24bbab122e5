export type * from './ListResources';
export { type ListChecks, listResource } from './listResource';
export { type PagedStoreEvents, PaginatedResourceStore } from './PaginatedResourceStore';
export { ResourceActions } from './ResourceActions';
export { type RequestOptions, ResourceApi } from './ResourceApi';
export { type ListState, type ListStoreEvents, ResourceListStore } from './ResourceListStore';
export { ResourceServerActions } from './ResourceServerActions';
