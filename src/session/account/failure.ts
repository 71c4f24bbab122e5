import { RequestError } from '@/core/requests';

/** The HTTP status of a refused request; nothing when no answer came. */
export const statusOf = (error: unknown) => (error instanceof RequestError ? error.status : undefined);

/** What a person reads: the service's own words, or a text's id when no answer came. */
export const reasonOf = (error: unknown) =>
  error instanceof RequestError ? error.message : 'errors.generic_error';

/** A request that came too slowly, or one of too many: the service never looked at what it asks. */
const NOT_LOOKED_AT = [408, 429];

/** The service looked and said no, as against not having been reached or having failed. */
export function isRefusal(error: unknown): boolean {
  const status = statusOf(error) ?? 0;
  return status >= 400 && status < 500 && !NOT_LOOKED_AT.includes(status);
}
