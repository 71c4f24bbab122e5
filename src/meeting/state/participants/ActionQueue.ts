import { Logger } from '@/core/errors';

type Step = () => unknown;

/** Runs steps one after another. Each may leave its undo behind under a key. */
export class ActionQueue {
  readonly #isReady: () => boolean;
  readonly #undos = new Map<string, Step>();
  #last: Promise<void> = Promise.resolve();

  /** A step whose turn comes while `isReady` says no does nothing. */
  constructor(isReady: () => boolean) {
    this.#isReady = isReady;
  }

  hasUndo(key: string): boolean {
    return this.#undos.has(key);
  }

  enqueue(key: string, action?: Step, undo?: Step): Promise<void> {
    Logger.debug('Enqueue Action', key);
    this.#last = this.#last.then(async () => {
      const step = action ?? undo;
      if (!step || !this.#isReady()) return;
      if (action && undo) this.#undos.set(key, undo);
      else this.#undos.delete(key);
      Logger.debug('Run', key, action ? 'action' : 'anti-action');
      try {
        await step();
      } catch (error) {
        Logger.warn('A queued action failed:', key, error);
      }
    });
    return this.#last;
  }

  /** Queues the undo that waits under the key, if there is one. */
  runUndo(key: string): Promise<void> {
    const undo = this.#undos.get(key);
    return undo ? this.enqueue(key, undefined, undo) : this.#last;
  }

  clear(): void {
    this.#undos.clear();
  }
}
