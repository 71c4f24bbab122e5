/*
 * Fetches message tables by name and keeps them for later reading, telling listeners of each
 * success and failure. A name that is loaded or under way is not fetched twice. Callers learn the
 * outcome from the events, since a failed fetch doesn't reject `load`.
 */
import { Emitter } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import type { MessageCatalogue } from '@/locales';

type Load = () => Promise<MessageCatalogue>;

/** Loads message tables, and asks again for one that doesn't come, with ever longer waits, while it is wanted. */
export class TableLoads extends Emitter<{
  LOADED: [name: string];
  FAILED: [name: string, attempt: number, error: unknown];
}> {
  readonly #loaded = new Map<string, MessageCatalogue>();
  readonly #underWay = new Set<string>();
  readonly #pause: (ms: number) => Promise<void>;

  constructor(pause: (ms: number) => Promise<void>) {
    super();
    this.#pause = pause;
  }

  get = (name: string) => this.#loaded.get(name);

  async load(name: string, load: Load, isWanted: () => boolean): Promise<void> {
    if (this.#loaded.has(name) || this.#underWay.has(name)) return;
    this.#underWay.add(name);
    for (let attempt = 1; isWanted(); attempt++) {
      try {
        this.#loaded.set(name, await load());
        break;
      } catch (error) {
        sendError('IntlProvider#load', error);
        this.emit('FAILED', name, attempt, error);
        // Waits 1, 2, 4, 8 and 16 seconds, then 30 from the sixth failure on, where doubling would
        // give 32.
        await this.#pause(Math.min(1000 * 2 ** (attempt - 1), 30_000));
      }
    }
    this.#underWay.delete(name);
    if (this.#loaded.has(name)) this.emit('LOADED', name);
  }
}
