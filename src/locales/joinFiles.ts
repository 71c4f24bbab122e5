import type { MessageTable } from './MessageCatalogue';

/** One table out of the files that a translation has; what it lacks is said in English. */
export const joinFiles = (files: Readonly<Record<string, MessageTable>>): MessageTable =>
  Object.assign({}, ...Object.values(files));
