export { Pagination, type PaginationProps } from './Pagination';
export { StorePagination } from './StorePagination';
