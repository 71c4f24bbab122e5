export type * from './ListResources';
export { listResource } from './listResource';
export { PaginatedResourceStore } from './PaginatedResourceStore';
export { ResourceActions } from './ResourceActions';
export { ResourceApi } from './ResourceApi';
export { type ListState, ResourceListStore } from './ResourceListStore';
export { ResourceServerActions } from './ResourceServerActions';
