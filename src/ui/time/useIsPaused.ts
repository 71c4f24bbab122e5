import { useEffect, useState } from 'react';

/** Timers stand still while a device sleeps, and none lasts for weeks: the clock has the last word. */
const LOOK_MS = 60_000;

/** Whether a pause until then still lasts; says so when it ends. */
export function useIsPaused(end: string | null | undefined): boolean {
  const [now, setNow] = useState(Date.now);
  const until = Date.parse(end ?? '');
  // biome-ignore lint/correctness/useExhaustiveDependencies: each look plans the next one
  useEffect(() => {
    const left = until - Date.now();
    if (!(left > 0)) return;
    const timer = setTimeout(() => setNow(Date.now()), Math.min(left, LOOK_MS));
    return () => clearTimeout(timer);
  }, [until, now]);
  return until > Date.now();
}
