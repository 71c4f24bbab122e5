import { Logger, sendError } from '@/core/errors';
import type { RetryOptions } from './EngineOptions';

/** What the engine couldn't do, for those who look into it. `operation` says where it happened. */
export function reportVideoError(
  operation: string | readonly string[],
  error: unknown,
  data?: unknown,
): void {
  const name = typeof operation === 'string' ? operation : operation.join('.');
  Logger.warn(`api/Video#${name}`, (error as Error | undefined)?.message ?? error);
  sendError(`api/Video#${name}.`, error, data);
}

/** The engine was stopped while something was under way: nobody waits for that any more. */
export class StoppedError extends Error {
  override name = 'StoppedError';
}

/** Waits; fails with a `StoppedError` as soon as the signal says so. */
export function sleep(ms = 0, signal?: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const stop = () => {
      clearTimeout(timer);
      reject(new StoppedError());
    };
    if (signal?.aborted) return reject(new StoppedError());
    const timer = setTimeout(() => {
      signal?.removeEventListener('abort', stop);
      resolve();
    }, ms);
    signal?.addEventListener('abort', stop, { once: true });
  });
}

/** Calls back when the network or the service has just returned. Answers the function that ends it. */
export type Wake = (onReturn: () => void) => () => void;

/** Waits, but no longer than until the next attempt makes sense. */
async function pauseUntil(
  ms: number,
  signal: AbortSignal | undefined,
  wake: Wake | undefined,
): Promise<void> {
  let end: (() => void) | undefined;
  const returned = new Promise<void>((resolve) => {
    end = wake?.(resolve);
  });
  try {
    await Promise.race([sleep(ms, signal), returned]);
  } finally {
    end?.();
  }
}

const atLeastNothing = (value: unknown) => (typeof value === 'number' && value >= 0 ? value : 0);

/** Tries a step until it succeeds, with growing pauses. The last failure is the caller's. */
export async function retryWithDelay<T>(
  step: () => Promise<T>,
  onAttempt: RetryOptions['Callback'],
  options: RetryOptions,
  { signal, wake }: { readonly signal?: AbortSignal; readonly wake?: Wake } = {},
): Promise<T> {
  const attempts = atLeastNothing(options.Total) || 1;
  let pause = atLeastNothing(options.Delay);
  for (let attempt = 1; ; attempt += 1) {
    Logger.warn(`Connecting (attempt #${attempt})`);
    try {
      return await step();
    } catch (error) {
      if (attempt >= attempts || signal?.aborted) throw error;
      options.Callback?.(attempt, attempts);
      onAttempt?.(attempt, attempts);
    }
    await pauseUntil(pause, signal, wake);
    pause += atLeastNothing(options.DelayIncrement);
  }
}

/** Each time as the distance from one of them. */
export const relativeTimes = (times: object, base: string): Record<string, number> => {
  const values = times as Record<string, number>;
  return Object.fromEntries(
    Object.entries(values).map(([key, time]) => [key, Math.round((time - (values[base] ?? 0)) * 10) / 10]),
  );
};
