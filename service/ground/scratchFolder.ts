import { mkdtempSync, readdirSync, statSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

function isAlive(pid: number) {
  try {
    process.kill(pid, 0);
    return true;
  } catch {
    return false;
  }
}

/** In a container the next service often has the number of the last one: its folders are older than this process. */
const isOlderThanUs = (path: string) => {
  const made = statSync(path, { throwIfNoEntry: false })?.birthtimeMs;
  return made !== undefined && made < Date.now() - process.uptime() * 1000;
};

/** Programs that used it may still write there for a moment. What stays all the same goes with a later folder. */
export const removeScratch = (path: string) =>
  rm(path, { recursive: true, force: true, maxRetries: 5, retryDelay: 100 }).catch(() => {});

/**
 * A folder of its own for a program that works for us: a document, a browser's profile. It names our process, so that a
 * service which was killed leaves nothing of its people behind: what is found of one goes when the next folder is made.
 */
export function scratchFolder(kind: string): string {
  const prefix = `velmora-${kind}-`;
  for (const name of readdirSync(tmpdir())) {
    const pid = name.startsWith(prefix) && Number(name.slice(prefix.length).split('-')[0]);
    const path = join(tmpdir(), name);
    if (pid && (pid === process.pid ? isOlderThanUs(path) : !isAlive(pid))) void removeScratch(path);
  }
  return mkdtempSync(join(tmpdir(), `${prefix}${process.pid}-`));
}
