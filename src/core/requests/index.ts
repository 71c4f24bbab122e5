export { AppHistory } from './AppHistory';
export { API_VERSION } from './apiVersion';
export type { PaginatedResponse } from './decodeResponse';
export { keepPage } from './keepPage';
export { type Failure, isRefusal, type Outcome, type RequestPhases, refusalOf, settle } from './Outcome';
export { QueryString } from './QueryString';
export type { Query } from './queryText';
export { isRequestError, RequestError } from './RequestError';
export { RequestClient, RequestHelper } from './RequestHelper';
