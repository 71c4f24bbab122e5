import { Logger } from '@/core/errors';
import {
  type CameraFrame,
  type Picture,
  SegmentationMessage,
  type WorkerAnswer,
  type WorkerOrder,
} from './messages';

type Answer = Pick<Extract<WorkerAnswer, { effect: number }>, 'picture' | 'error'>;
type WorkerLike = Pick<Worker, 'postMessage' | 'terminate' | 'onmessage' | 'onerror'>;

/** The runtime and its model come over slow lines too. */
const LOAD_MS = 60_000;
/** Pictures take some milliseconds. On a computer that is very busy, the first one may take seconds. */
const ANSWER_MS = 10_000;

const createWorker = (): WorkerLike =>
  new Worker(new URL('./background.worker.ts', import.meta.url), { type: 'module' });

/** Draws the backgrounds of all streams of the page. It ends with the first answer that stays away. */
export class SegmentationWorker {
  readonly #worker: WorkerLike;
  readonly #waiting = new Map<number, (answer: Answer) => void>();
  #isEnded = false;

  private constructor(worker: WorkerLike) {
    this.#worker = worker;
  }

  static async start(worker: WorkerLike = createWorker()): Promise<SegmentationWorker> {
    const started = new SegmentationWorker(worker);
    const { READY, ERROR, INIT } = SegmentationMessage;
    try {
      await new Promise<void>((resolve, reject) => {
        const timer = setTimeout(
          () => reject(new Error('The background effect took too long to load.')),
          LOAD_MS,
        );
        worker.onerror = ({ message }) => reject(new Error(message || 'The background effect did not load.'));
        worker.onmessage = ({ data }: MessageEvent<WorkerAnswer>) => {
          clearTimeout(timer);
          if (data.id === READY) resolve();
          else if (data.id === ERROR) reject(new Error(data.error));
        };
        Logger.info('Background effect: loading');
        started.#tell({ id: INIT });
      });
    } catch (error) {
      started.end();
      throw error;
    }
    worker.onmessage = ({ data }: MessageEvent<WorkerAnswer>) => {
      if (data.id !== SegmentationMessage.RESULT) return;
      const answer = started.#waiting.get(data.effect);
      if (answer) answer(data);
      else if (data.picture && 'close' in data.picture) data.picture.close();
    };
    worker.onerror = ({ message }) => {
      Logger.error('Background effect: the worker failed', message);
      started.end();
    };
    return started;
  }

  get isEnded(): boolean {
    return this.#isEnded;
  }

  /** The frame is the worker's from now on. One at a time for each effect. */
  compose(
    effect: number,
    frame: CameraFrame,
    useWebGL = false,
    spare?: ArrayBuffer,
  ): Promise<ImageBitmap | Picture> {
    return new Promise((resolve, reject) => {
      const settle = ({ picture, error }: Answer) => {
        clearTimeout(timer);
        this.#waiting.delete(effect);
        if (picture) resolve(picture);
        else reject(new Error(error ?? 'There is no picture.'));
      };
      const timer = setTimeout(() => {
        settle({ error: 'The background effect does not answer.' });
        this.end();
      }, ANSWER_MS);
      this.#waiting.set(effect, settle);
      if (this.#isEnded) {
        frame.close();
        settle({ error: 'The background effect has ended.' });
      } else
        this.#tell(
          { id: SegmentationMessage.INFER, effect, frame, useWebGL, spare },
          spare ? [frame, spare] : [frame],
        );
    });
  }

  setBackground(effect: number, picture: ImageBitmap | undefined): void {
    this.#tell({ id: SegmentationMessage.BACKGROUND, effect, picture });
  }

  close(effect: number): void {
    this.#waiting.get(effect)?.({ error: 'The effect was stopped.' });
    this.#tell({ id: SegmentationMessage.STOP, effect });
  }

  end(): void {
    this.#isEnded = true;
    this.#worker.terminate();
    for (const settle of [...this.#waiting.values()]) settle({ error: 'The background effect has ended.' });
  }

  #tell(order: WorkerOrder, transfer: Transferable[] = []): void {
    this.#worker.postMessage(order, transfer);
  }
}

let shared: Promise<SegmentationWorker> | undefined;

/** One for the page. All who ask while it loads wait for the same; one that failed or ended gives way to another. */
export async function sharedWorker(start = SegmentationWorker.start): Promise<SegmentationWorker> {
  const current = shared;
  if (current) {
    const worker = await current.catch(() => undefined);
    if (worker && !worker.isEnded) return worker;
    // whoever waited beside this one may have begun anew already
    if (shared !== current) return sharedWorker(start);
  }
  const next = start();
  shared = next;
  next.catch(() => {
    if (shared === next) shared = undefined;
  });
  return next;
}
