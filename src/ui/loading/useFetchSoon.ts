import { useEffect } from 'react';

/** As long as a page needs to come on a slow line. */
export const SOON_MS = 1_500;

/**
 * Gets the code of something that people may open next. Until they have seen the page, the line belongs to that; who is
 * faster waits for the code as if nobody had asked for it yet.
 */
export function useFetchSoon(fetch: () => Promise<unknown>): void {
  useEffect(() => {
    const timer = setTimeout(() => void fetch().catch(() => undefined), SOON_MS);
    return () => clearTimeout(timer);
  }, [fetch]);
}
