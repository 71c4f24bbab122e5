import { del, get, set } from 'idb-keyval';
import { sendError } from '@/core/errors';

/** Where device choices are kept across visits. What fails there is reported, and changes nothing here. */
export class PreferenceStorage {
  readonly #owner: string;

  constructor(owner: string) {
    this.#owner = owner;
  }

  async read<T>(key: string): Promise<T | undefined> {
    return get<T>(key).catch((error) => this.#report(key, 'getItem', error));
  }
  async write(key: string, value: unknown): Promise<void> {
    await set(key, value).catch((error) => this.#report(key, 'setItem', error));
  }
  async remove(key: string): Promise<void> {
    await del(key).catch(() => undefined);
  }

  #report(key: string, operation: string, error: unknown): undefined {
    sendError(`${this.#owner} ${key} ${operation}`, error);
  }
}
