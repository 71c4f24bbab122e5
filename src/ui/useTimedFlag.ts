import { useCallback, useEffect, useState } from 'react';

/**
 * A flag that goes off by itself: `const [copied, showCopied] = useTimedFlag(3000)`.
 * Switched on again in time, it stays on for the whole duration once more.
 */
export function useTimedFlag(duration = 2000, initial = false): [on: boolean, trigger: () => void] {
  // Each switching on is a new number, so that the clock starts anew.
  const [run, setRun] = useState(initial ? 1 : 0);
  const [on, setOn] = useState(initial);
  useEffect(() => {
    if (!run) return;
    const timer = setTimeout(() => setOn(false), duration);
    return () => clearTimeout(timer);
  }, [run, duration]);
  const trigger = useCallback(() => {
    setOn(true);
    setRun((last) => last + 1);
  }, []);
  return [on, trigger];
}
