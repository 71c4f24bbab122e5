import { TimerMessage, type TimerOrder } from './timerMessages';

const createWorker = () =>
  new Worker(new URL('./intervalTimer.worker.ts', import.meta.url), { type: 'module' });

/**
 * Calls again and again, also while the page lies in the background, where its own timers sleep. For one run: whoever
 * starts anew makes a new one.
 */
export class WorkerTimer {
  readonly #worker: Pick<Worker, 'postMessage' | 'terminate' | 'onmessage'>;
  /** The way back to this page, behind all that waits there already. A timeout would sleep in the background too. */
  readonly #way = new MessageChannel();
  /** A call comes next. Ticks meanwhile are dropped, so that they never pile up behind a slow one. */
  #isPending = false;

  constructor(
    onTick: () => void,
    worker: Pick<Worker, 'postMessage' | 'terminate' | 'onmessage'> = createWorker(),
  ) {
    this.#worker = worker;
    worker.onmessage = ({ data }: MessageEvent<{ id: number }>) => {
      if (data.id !== TimerMessage.TICK || this.#isPending) return;
      this.#isPending = true;
      this.#way.port2.postMessage(undefined);
    };
    this.#way.port1.onmessage = () => {
      try {
        onTick();
      } finally {
        this.#isPending = false;
      }
    };
  }

  start(timeMs: number, startNow = false): void {
    this.#tell({ id: TimerMessage.START, timeMs, startNow });
  }

  stop(): void {
    this.#worker.onmessage = null;
    this.#way.port1.close();
    this.#tell({ id: TimerMessage.STOP });
    this.#worker.terminate();
  }

  #tell(order: TimerOrder): void {
    this.#worker.postMessage(order);
  }
}
