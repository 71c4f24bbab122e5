import { type ChildProcess, type SpawnOptions, spawn } from 'node:child_process';

/** The most memory in KB, and the most seconds of the processor: they hold even when the service itself is gone. */
export interface Bounds {
  readonly memory: number;
  readonly seconds: number;
}

/**
 * The service itself goes before: it answers everybody. There is no network where the system lets a program have one of
 * its own.
 */
const CONFINED = `ulimit -d "$1" 2>/dev/null
ulimit -t "$2" 2>/dev/null
ulimit -c 0 2>/dev/null
shift 2
if unshare -rn true 2>/dev/null; then exec unshare -rn nice -n 5 "$@"; fi
exec nice -n 5 "$@"`;

/** Starts a program that opens what strangers have sent. It knows none of the service's secrets. */
export function spawnConfined(
  { memory, seconds }: Bounds,
  command: readonly string[],
  { env, ...options }: SpawnOptions = {},
): ChildProcess {
  const [program = '', ...given] =
    process.platform === 'win32'
      ? command
      : ['sh', '-c', CONFINED, 'sh', String(memory), String(seconds), ...command];
  return spawn(program, given, {
    ...options,
    env: { PATH: process.env.PATH, LANG: 'C.UTF-8', ...env },
    // others that it starts end with it
    detached: true,
  });
}

/** Ends a confined program at once, and those that it has started. */
export function kill({ pid }: ChildProcess): void {
  if (pid === undefined) return;
  try {
    process.kill(process.platform === 'win32' ? pid : -pid, 'SIGKILL');
  } catch {
    // it has ended by itself
  }
}
