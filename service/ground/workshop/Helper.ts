import type { ChildProcess } from 'node:child_process';
import { createRequire } from 'node:module';
import { fileURLToPath, pathToFileURL } from 'node:url';
import { kill, spawnConfined } from './confined';

export interface Task {
  /** The address of the module whose function `name` does it. */
  readonly tools: string;
  readonly name: string;
  readonly given: readonly unknown[];
  /** What takes longer is broken, or made to keep the service busy. */
  readonly longest: number;
}

export interface Done {
  readonly answer?: unknown;
  readonly error?: string;
  /** Whether the next task needs another helper: what has failed may have left this one in any state. */
  readonly isSpent: boolean;
}

/** How long a helper waits for more: what it has read so far needn't be read again. */
const IDLE_MS = 30_000;
/** A small file can unfold to any size. */
const BOUNDS = { memory: 1024 * 1024, seconds: 300 };
/** The working time after which another helper takes its place, long before its bounds end it. */
const LONGEST_LIFE_MS = 120_000;

const HAND = fileURLToPath(new URL('./hand.ts', import.meta.url));
const LOADER = pathToFileURL(createRequire(import.meta.url).resolve('tsx')).href;

/** A process that opens strangers' files, one after the other. */
export class Helper {
  /** What it has looked at last. */
  about: unknown;
  isBusy = false;
  readonly #process: ChildProcess;
  readonly #ended: () => void;
  #worked = 0;
  #isSpent = false;
  #timer: NodeJS.Timeout | undefined;
  #fail: (problem: Error) => void = () => undefined;

  constructor(ended: () => void) {
    this.#ended = ended;
    const command = [process.execPath, '--max-old-space-size=512', '--import', LOADER, HAND];
    this.#process = spawnConfined(BOUNDS, command, {
      stdio: ['ignore', 'ignore', 'ignore', 'ipc'],
      serialization: 'advanced',
    });
    this.#process.on('error', (problem) => this.end(problem));
    this.#process.on('exit', () => this.end());
    this.#process.unref();
    this.#process.channel?.unref();
  }

  /** Does a task. The one before has to be done. */
  async do(task: Task): Promise<unknown> {
    const began = performance.now();
    this.isBusy = true;
    this.about = task.given[0];
    this.#endIn(task.longest);
    try {
      return await new Promise((resolve, reject) => {
        this.#fail = reject;
        this.#process.once('message', ({ answer, error, isSpent }: Done) => {
          this.#isSpent = isSpent;
          if (error === undefined) resolve(answer);
          else reject(new Error(error));
        });
        this.#process.send(task, (problem) => problem && this.end(problem));
      });
    } finally {
      this.isBusy = false;
      this.#worked += performance.now() - began;
      if (this.#isSpent || this.#worked > LONGEST_LIFE_MS) this.end();
      else this.#endIn(IDLE_MS);
    }
  }

  end(problem = new Error('The file could not be read.')): void {
    clearTimeout(this.#timer);
    this.#fail(problem);
    this.#ended();
    kill(this.#process);
  }

  #endIn(time: number): void {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => this.end(), time).unref();
  }
}
