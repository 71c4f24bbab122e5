import { CONFERENCING_GLOBAL } from './constants';
import type { ConferencingLibrary } from './types';

/** Who asks for the library finds it here, and needn't load its code. */
export type LibraryPage = Partial<Record<typeof CONFERENCING_GLOBAL, ConferencingLibrary>>;

/** The library under the page's global, once it is there. */
export const conferencingLibrary = (page: object = globalThis): ConferencingLibrary | undefined =>
  (page as LibraryPage)[CONFERENCING_GLOBAL];
