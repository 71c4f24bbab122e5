import { useEffect, useState } from 'react';
import type { UpcomingConferenceEntry } from './UpcomingConferenceEntry';

/** How long before its hour people can come into a meeting. One that is open earlier has people in it. */
const EARLY_MS = 15 * 60_000;

/** Which of the meetings that can be gone to have begun. The others are only about to, until their hour comes. */
export function useBegun<Conference extends Pick<UpcomingConferenceEntry, 'start_time'>>(
  active: readonly Conference[],
): readonly Conference[] {
  const [, refresh] = useState(0);
  const now = Date.now();
  const waits = ({ start_time }: Conference) => {
    const left = Date.parse(start_time) - now;
    return left > 0 && left <= EARLY_MS;
  };
  const next = Math.min(...active.filter(waits).map(({ start_time }) => Date.parse(start_time)));
  useEffect(() => {
    if (next === Number.POSITIVE_INFINITY) return undefined;
    const timer = setTimeout(() => refresh((count) => count + 1), next - Date.now());
    return () => clearTimeout(timer);
  }, [next]);
  return active.filter((one) => !waits(one));
}
