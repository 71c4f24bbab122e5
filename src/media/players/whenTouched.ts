import { page } from '@/core/platform';

/** With these the browser takes the page for one that somebody uses. A finger's first contact isn't enough. */
const TOUCHES = ['click', 'keydown'] as const;

/** Before the first touch, a page may not be heard. Calls back with the next one; answers the function that ends it. */
export function whenTouched(listener: () => void): () => void {
  const ends = new AbortController();
  const touched = () => {
    ends.abort();
    listener();
  };
  for (const touch of TOUCHES) page.addEventListener(touch, touched, { signal: ends.signal });
  return () => ends.abort();
}
