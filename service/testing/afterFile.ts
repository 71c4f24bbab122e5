import { afterAll, vi } from 'vitest';

/** The next file runs in the same process: the clock and the settings of a test that failed must not reach it. */
afterAll(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});
