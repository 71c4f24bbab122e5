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
    return this.#add(key, () => {
      if (action && undo) this.#undos.set(key, undo);
      else this.#undos.delete(key);
      return (action ?? undo)?.();
    });
  }

  /** Queues the key's undo. An action that still waits for its turn is undone after it: nothing stays on. */
  runUndo(key: string): Promise<void> {
    return this.#add(key, () => {
      const undo = this.#undos.get(key);
      this.#undos.delete(key);
      return undo?.();
    });
  }

  clear(): void {
    this.#undos.clear();
  }

  #add(key: string, step: Step): Promise<void> {
    Logger.debug('Enqueue Action', key);
    this.#last = this.#last.then(async () => {
      if (!this.#isReady()) return;
      try {
        await step();
      } catch (error) {
        Logger.warn('A queued action failed:', key, error);
      }
    });
    return this.#last;
  }
}
