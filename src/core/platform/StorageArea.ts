/**
 * One of the browser's two storages, which may be full, or blocked: browsers keep it from frames in other sites' pages.
 * What can't be stored holds as long as this page.
 */
export class StorageArea {
  readonly #storage: () => Storage;
  readonly #unstored = new Map<string, string>();

  constructor(storage: () => Storage) {
    this.#storage = storage;
  }

  isBlocked(): boolean {
    try {
      return !this.#storage();
    } catch {
      return true;
    }
  }

  /** An empty entry counts as none. */
  get(key: string): string | null;
  get<D>(key: string, byDefault: D, onError?: D | null): string | D;
  get(key: string, byDefault: unknown = null, onError: unknown = null): unknown {
    try {
      return this.#unstored.get(key) || this.#storage().getItem(key) || byDefault;
    } catch {
      return onError ?? byDefault;
    }
  }

  set(key: string, value: string): void {
    this.#unstored.delete(key);
    try {
      this.#storage().setItem(key, value);
    } catch {
      this.#unstored.set(key, value);
    }
  }

  remove(key: string): void {
    this.#unstored.delete(key);
    try {
      this.#storage().removeItem(key);
    } catch {}
  }
}
