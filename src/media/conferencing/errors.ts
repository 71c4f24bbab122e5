import type { ConferencingError } from './types';

/** An error by which callers go by name. */
export function libraryError(name: string, message = name, cause?: unknown): ConferencingError {
  const error = new Error(message, cause === undefined ? undefined : { cause });
  error.name = name;
  return error;
}
