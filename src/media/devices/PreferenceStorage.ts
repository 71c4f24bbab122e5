import { del, get, set } from 'idb-keyval';
import { sendError } from '@/core/errors';
import { Platform } from '@/core/platform';

/** Where device choices are kept across visits. What fails there is reported, and changes nothing here. */
export class PreferenceStorage {
  readonly #owner: string;

  constructor(owner: string) {
    this.#owner = owner;
  }

  read<T>(key: string): Promise<T | undefined> {
    return this.#guard(key, 'getItem', () => get<T>(key));
  }
  async write(key: string, value: unknown): Promise<void> {
    await this.#guard(key, 'setItem', () => set(key, value));
  }
  async remove(key: string): Promise<void> {
    try {
      await del(key);
    } catch {}
  }

  /** Where the browser gives no storage at all, asking for it fails at once. */
  async #guard<T>(key: string, operation: string, work: () => Promise<T>): Promise<T | undefined> {
    try {
      return await work();
    } catch (error) {
      // In another site's page the browser may well forbid it.
      if (!Platform.local.isBlocked()) sendError(`${this.#owner} ${key} ${operation}`, error);
      return undefined;
    }
  }
}
