import { TimerMessage, type TimerOrder } from './timerMessages';

const createWorker = () =>
  new Worker(new URL('./intervalTimer.worker.ts', import.meta.url), { type: 'module' });

/**
 * Calls again and again, also while the page lies in the background, where its own timers sleep. For one run: whoever
 * starts anew makes a new one.
 */
export class WorkerTimer {
  readonly #worker: Pick<Worker, 'postMessage' | 'terminate' | 'onmessage'>;
  /** The call that comes next. Ticks meanwhile are dropped, so that they never pile up behind a slow one. */
  #pending: ReturnType<typeof setTimeout> | undefined;

  constructor(
    onTick: () => void,
    worker: Pick<Worker, 'postMessage' | 'terminate' | 'onmessage'> = createWorker(),
  ) {
    this.#worker = worker;
    worker.onmessage = ({ data }: MessageEvent<{ id: number }>) => {
      if (data.id !== TimerMessage.TICK || this.#pending !== undefined) return;
      this.#pending = setTimeout(() => {
        try {
          onTick();
        } finally {
          this.#pending = undefined;
        }
      });
    };
  }

  start(timeMs: number, startNow = false): void {
    this.#tell({ id: TimerMessage.START, timeMs, startNow });
  }

  stop(): void {
    this.#worker.onmessage = null;
    clearTimeout(this.#pending);
    this.#tell({ id: TimerMessage.STOP });
    this.#worker.terminate();
  }

  #tell(order: TimerOrder): void {
    this.#worker.postMessage(order);
  }
}
