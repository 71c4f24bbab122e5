/**
 * What others need to call the conferencing library. The library itself is loaded late, by whoever shows a
 * meeting: `installConferencingLibrary` of "./library".
 */
export * from './constants';
export { conferencingLibrary } from './pageGlobal';
export type * from './types';
