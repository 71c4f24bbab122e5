import { errorReporter } from '@/core/errors';
import { type Failure, RequestError } from '@/core/requests';

/** The HTTP status of a refused request; nothing when no answer came. */
export const statusOf = (error: unknown) => (error instanceof RequestError ? error.status : undefined);

/** What a person reads about a failure that is also reported; `expected` statuses are answers, no faults. */
export const reported =
  (operation: string, reason: Failure | ((error: unknown) => Failure), expected: readonly number[] = []) =>
  (error: unknown): Failure => {
    if (!expected.includes(statusOf(error) ?? 0)) errorReporter.sendError(`api/Account#${operation}`, error);
    return typeof reason === 'function' ? reason(error) : reason;
  };
