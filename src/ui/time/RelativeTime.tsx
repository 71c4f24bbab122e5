import { useEffect, useState } from 'react';
import { getRelativeTime, type TimeInput } from '@/core/formats';

/** How far an instant lies from now ("in 5 minutes"), kept true by itself. */
export function RelativeTime({ time, className }: { time: TimeInput; className?: string }) {
  const [, refresh] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => refresh((count) => count + 1), 60_000);
    return () => clearInterval(timer);
  }, []);
  return <span className={className}>{getRelativeTime(time)}</span>;
}
