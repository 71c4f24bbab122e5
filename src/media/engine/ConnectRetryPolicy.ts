import type { RetryOptions } from './EngineOptions';

/** How often the engine tries to reach the conferencing service. A caller may change `Retry` for the page's life. */
export const ConnectRetryPolicy: {
  readonly InitialRetryTotal: number;
  Retry: Required<Omit<RetryOptions, 'Callback'>> & RetryOptions;
} = {
  /** At the start somebody waits for the answer. */
  InitialRetryTotal: 2,
  Retry: { Total: 40, Delay: 5_000, DelayIncrement: 2_000 },
};
