export { type PagedStoreEvents, PaginatedResourceStore } from './PaginatedResourceStore';
export { Pagination, type PaginationProps } from './Pagination';
export { StorePagination } from './StorePagination';
