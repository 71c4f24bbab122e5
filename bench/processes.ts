import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { cpus } from 'node:os';

/** What this machine has worked so far, on everything, in seconds of one processor. */
export const workDone = () =>
  cpus().reduce((sum, { times }) => sum + times.user + times.nice + times.sys + times.irq, 0) / 1000;

interface Running {
  name: string;
  parent: number;
  /** The processor time it has used so far, in seconds of one processor. */
  work: number;
}

export function readProcess(id: number): Running {
  const [, name, rest] = /\((.*)\) (.*)/s.exec(readFileSync(`/proc/${id}/stat`, 'utf8'))!;
  const fields = rest!.split(' ').map(Number);
  // Linux counts in hundredths
  return { name: name!, parent: fields[1]!, work: (fields[11]! + fields[12]!) / 100 };
}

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

/** What processes have worked so far that belong to this bench and to one that `is` it, in seconds of one processor. */
function workOf(is: (running: Running, id: number) => boolean): number {
  const all = new Map<number, Running>();
  for (const id of readdirSync('/proc').map(Number)) {
    if (!id) continue;
    try {
      all.set(id, readProcess(id));
    } catch {
      // it has just ended
    }
  }
  const parents = (id: number): number[] => (all.has(id) ? [id, ...parents(all.get(id)!.parent)] : []);
  return [...all]
    .filter(([id]) => {
      const line = parents(id);
      return line.includes(process.pid) && line.some((one) => is(all.get(one)!, one));
    })
    .reduce((sum, [, { work }]) => sum + work, 0);
}

/** What the forwarding server has worked so far. */
export const workOfServer = () => workOf(({ name }) => name.startsWith('janus'));

/** What the browser that films for the service has worked so far, with all its processes. */
export const workOfRecorder = () =>
  workOf((_, id) => {
    try {
      return readFileSync(`/proc/${id}/cmdline`, 'utf8').includes('/velmora-browser-');
    } catch {
      return false;
    }
  });

/**
 * The sound of a room in which nobody speaks, as a file for Chromium's fake microphone. That one beeps without end
 * otherwise: in life one speaks and the others listen.
 */
export function writeQuiet(path: string): string {
  const rate = 48_000;
  const file = Buffer.alloc(44 + 2 * rate * 10);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(rate, 24);
  file.writeUInt32LE(2 * rate, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(file.length - 44, 40);
  for (let at = 44; at < file.length; at += 2) file.writeInt16LE(Math.round((Math.random() - 0.5) * 60), at);
  writeFileSync(path, file);
  return `--use-file-for-fake-audio-capture=${path}`;
}
