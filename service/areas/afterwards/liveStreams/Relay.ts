import { type ChildProcessWithoutNullStreams, spawn } from 'node:child_process';
import type { Fragment, Header } from './readFragments';

const FIRST_MS = 2_000;
const LAST_MS = 60_000;
/** The most bytes that a slow network may fall behind. */
const MOST_WAITING = 16 * 1024 * 1024;

/**
 * Sends a film on to another network while it is made. The picture goes as it is; the sound is coded as those networks
 * want it. A connection that breaks off is opened anew.
 */
export class Relay {
  readonly #program: string;
  readonly #address: string;
  readonly #changed: () => void;
  #process: ChildProcessWithoutNullStreams | undefined;
  #header: Buffer | undefined;
  #failures = 0;
  #timer: NodeJS.Timeout | undefined;
  #isOver = false;
  /** Since when the other network takes it; null while it doesn't. */
  startedAt: string | null = null;

  constructor(program: string, address: string, changed: () => void) {
    this.#program = program;
    this.#address = address;
    this.#changed = changed;
  }

  add(found: readonly (Header | Fragment)[]): void {
    for (const { kind, bytes } of found) {
      if (kind === 'header') {
        this.#header = bytes;
        this.#open();
        continue;
      }
      if (!this.#process) continue;
      this.#process.stdin.write(bytes);
      if (this.#process.stdin.writableLength > MOST_WAITING) this.#process.kill('SIGKILL');
    }
  }
  end(): void {
    this.#isOver = true;
    clearTimeout(this.#timer);
    this.#process?.stdin.end();
  }

  #open(): void {
    if (this.#isOver || this.#process || !this.#header) return;
    const input = ['-loglevel', 'error', '-f', 'mp4', '-i', 'pipe:0'];
    const output = [
      '-c:v',
      'copy',
      '-c:a',
      'aac',
      '-b:a',
      '128k',
      '-ar',
      '44100',
      '-f',
      'flv',
      this.#address,
    ];
    const child = spawn(this.#program, [...input, '-progress', 'pipe:1', ...output]);
    this.#process = child;
    // it reports how far it has come once the other side has taken something
    child.stdout.on('data', (report) => {
      if (this.startedAt || !/total_size=[1-9]/.test(String(report))) return;
      this.startedAt = new Date().toISOString();
      this.#failures = 0;
      this.#changed();
    });
    // its own words can hold the address, and that the key
    child.stderr.resume();
    child.stdin.on('error', () => undefined);
    child.on('error', () => this.#lose(child));
    child.on('exit', () => this.#lose(child));
    child.stdin.write(this.#header);
  }

  #lose(child: ChildProcessWithoutNullStreams): void {
    if (this.#process !== child) return;
    this.#process = undefined;
    const wasStarted = this.startedAt !== null;
    this.startedAt = null;
    if (this.#isOver) return;
    if (wasStarted) this.#changed();
    this.#timer = setTimeout(() => this.#open(), Math.min(LAST_MS, FIRST_MS * 2 ** this.#failures));
    this.#failures += 1;
  }
}
