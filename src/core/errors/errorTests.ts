import { messageOf } from './messageOf';

/** Whether the message, or the error itself when it is a text, fits. A text is read as a regular expression. */
export function errorMatches(error: unknown, pattern: RegExp | string): boolean {
  return new RegExp(pattern).test(messageOf(error));
}

const isAbort = (error: unknown) => (error as { name?: unknown } | null)?.name === 'AbortError';

/** Cancelled work, and requests that never left: the browsers' own words for being offline. */
export function isIgnoredError(error: unknown): boolean {
  return isAbort(error) || /^(Failed to fetch|Load failed)$/.test(messageOf(error));
}

/** The screen that failed was about to go anyway. */
export function isSkippableError(error: unknown): boolean {
  return isAbort(error);
}
