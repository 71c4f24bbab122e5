import { messageOf } from '@/core/errors/messageOf';
import { RequestError } from './RequestError';

/**
 * What people read when a request has failed: a text's id, a lead phrase's id with those that complete it, or a record
 * whose `message` is the service's own words.
 */
export type Failure =
  | string
  | readonly string[]
  | { readonly message: string; readonly field?: string | undefined; readonly status?: number };

/** The answer to the caller who made a request. */
export type Outcome<T = unknown> =
  { readonly data: T; readonly error?: undefined } | { readonly error: Failure; readonly data?: undefined };

export interface RequestPhases<T> {
  starting?: (() => unknown) | undefined;
  /** Hears the answer before the caller has it: here it goes to the stores. */
  succeed?: ((data: T) => unknown) | undefined;
  /** What people read, where it isn't the service's own refusal. */
  reason?: Failure | ((error: unknown) => Failure) | undefined;
  fail?: ((reason: Failure, error: unknown) => unknown) | undefined;
  done?: (() => unknown) | undefined;
}

/** A request that came too slowly, or one of too many: the service never looked at what it asks. */
const NOT_LOOKED_AT = [408, 429];

const isTurnedDown = (error: unknown): error is RequestError =>
  error instanceof RequestError && error.status >= 400 && error.status < 500;

/** The service looked and said no, as against not having been reached or having failed. */
export const isRefusal = (error: unknown): error is RequestError =>
  isTurnedDown(error) && !NOT_LOOKED_AT.includes(error.status);

/** The service's own words where it refused, else a text of ours. What it says of its own failures would tell people nothing. */
export const refusalOf = (error: unknown, otherwise: Failure = 'errors.generic_error'): Failure =>
  isTurnedDown(error) && error.isWorded ? error : otherwise;

/** The same where a text is wanted: what the service said, or the id of ours. Never a browser's or a proxy's words. */
export const refusalText = (error: unknown): string => messageOf(refusalOf(error));

/**
 * The life of every request: starting, succeed or fail, done. It never rejects for what the service said:
 *
 *   const { error } = await settle(() => RequestHelper.putJSON('/notes/1', note), { succeed: keep });
 *
 * A fault in `succeed` is none of the request's: it isn't taken for a failure, and rejects.
 */
export async function settle<T>(
  send: () => Promise<T>,
  { starting, succeed, reason = refusalOf, fail, done }: RequestPhases<T> = {},
): Promise<Outcome<T>> {
  starting?.();
  let answer: { data: T } | { failure: unknown };
  try {
    answer = { data: await send() };
  } catch (failure) {
    answer = { failure };
  }
  try {
    if ('data' in answer) {
      await succeed?.(answer.data);
      return answer;
    }
    const error = typeof reason === 'function' ? reason(answer.failure) : reason;
    await fail?.(error, answer.failure);
    return { error };
  } finally {
    done?.();
  }
}
