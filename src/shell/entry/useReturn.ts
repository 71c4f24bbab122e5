import { useEffect, useRef } from 'react';

/**
 * Calls back when somebody comes back to this page by the browser's button and finds it as they left it: waiting
 * for a page that has long been there.
 */
export function useReturn(onReturn: () => void): void {
  const latest = useRef(onReturn);
  useEffect(() => {
    latest.current = onReturn;
  });
  useEffect(() => {
    const show = (event: PageTransitionEvent) => event.persisted && latest.current();
    window.addEventListener('pageshow', show);
    return () => window.removeEventListener('pageshow', show);
  }, []);
}
