export { AppHistory } from './AppHistory';
export { API_VERSION } from './apiVersion';
export { type PaginatedResponse, readFailure } from './decodeResponse';
export { deleteOnce } from './deleteOnce';
export { isPageKept, keepPage, keepPageWhile } from './keepPage';
export {
  type Failure,
  isRefusal,
  type Outcome,
  type RequestPhases,
  refusalOf,
  refusalText,
  settle,
} from './Outcome';
export { QueryString } from './QueryString';
export type { Query } from './queryText';
export { isRequestError, RequestError } from './RequestError';
export { RequestClient, RequestHelper } from './RequestHelper';
