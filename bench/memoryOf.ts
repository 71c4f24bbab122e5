import { readFileSync } from 'node:fs';

/**
 * How many megabytes a process holds, with its share of what several hold together: twenty pages have the browser's
 * code in memory once. Nothing where the system doesn't tell.
 */
export function memoryOf(process: number): number {
  try {
    return (
      Number(/^Pss:\s+(\d+)/m.exec(readFileSync(`/proc/${process}/smaps_rollup`, 'utf8'))?.[1] ?? 0) / 1024
    );
  } catch {
    return 0;
  }
}
