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

/** A sound for Chromium's fake microphone, from its height (-1 to 1) at each second. The browser plays it again and again. */
function writeSound(path: string, heightAt: (second: number) => number): string {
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
  for (let at = 44; at < file.length; at += 2)
    file.writeInt16LE(Math.round(heightAt((at - 44) / 2 / rate) * 32_767), at);
  writeFileSync(path, file);
  return `--use-file-for-fake-audio-capture=${path}`;
}

const breath = () => (Math.random() - 0.5) / 500;

/** The sound of a room in which nobody speaks: in life most people listen. */
export const writeQuiet = (path: string) => writeSound(path, breath);

/** How loud a speaker's words are, one after the other. */
const WORDS = [0.5, 0.1, 0.4, 0, 0.3, 0.5, 0.05, 0.2, 0, 0.5];

/**
 * Somebody who speaks. The microphone's own beep is too short to count as speech, and of two who are equally loud all the
 * time only one would ever have the floor.
 */
export const writeVoice = (path: string) =>
  writeSound(path, (second) => {
    const tone = [1, 2, 3].reduce(
      (sum, pitch) => sum + Math.sin(2 * Math.PI * 180 * pitch * second) / pitch,
      0,
    );
    return breath() + (WORDS[Math.floor(second)]! * tone) / 2;
  });
