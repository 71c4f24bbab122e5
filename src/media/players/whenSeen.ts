import { page } from '@/core/platform';

/** Calls back each time when people come back to the page: from another tab or app, or a phone call. Answers the function that ends it. */
export function whenSeen(listener: () => void): () => void {
  const { document } = page;
  const look = () => {
    if (document.visibilityState === 'visible') listener();
  };
  document.addEventListener('visibilitychange', look);
  return () => document.removeEventListener('visibilitychange', look);
}
