import { Worker } from 'node:worker_threads';

export type Question = { readonly page: number; readonly longest: number } | { readonly page?: undefined };

/** A document that takes longer is broken, or made to keep the service busy. */
const LONGEST_WORK_MS = 20_000;
/** How long it stays open for the next question. */
const IDLE_MS = 30_000;
const MOST_PAGES = 1_000;

/**
 * One document that is being read. Nobody knows what is in a stranger's file: it gets a thread of its own, with code
 * that can reach nothing but its own memory, and is closed when that fails.
 */
export class OpenPdf {
  readonly #worker: Worker;
  readonly #closed: () => void;
  #timer: NodeJS.Timeout | undefined;
  #fail: (problem: Error) => void = () => undefined;

  constructor(path: string, closed: () => void) {
    this.#closed = closed;
    this.#worker = new Worker(new URL('./pdf.worker.mjs', import.meta.url), {
      workerData: { path, mostPages: MOST_PAGES },
      execArgv: [],
      env: {},
    });
    this.#worker.unref();
    this.#worker.on('error', (problem) => this.close(problem as Error));
    this.#worker.on('exit', () => this.close());
  }

  /** One question at a time. */
  ask<Answer>(question: Question): Promise<Answer> {
    return new Promise((resolve, reject) => {
      this.#fail = reject;
      this.#closeIn(LONGEST_WORK_MS);
      this.#worker.once('message', ({ answer, error }: { answer: Answer; error?: string }) => {
        this.#closeIn(IDLE_MS);
        if (error === undefined) resolve(answer);
        else reject(new Error(error));
      });
      this.#worker.postMessage(question);
    });
  }

  close(problem = new Error('The document could not be read.')): void {
    clearTimeout(this.#timer);
    this.#fail(problem);
    this.#closed();
    void this.#worker.terminate();
  }

  #closeIn(time: number): void {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => this.close(), time).unref();
  }
}
