/** One of the browser's two storages, which may be blocked or full: reads then give the default, writes are lost. */
export class StorageArea {
  readonly #storage: () => Storage;

  constructor(storage: () => Storage) {
    this.#storage = storage;
  }

  /** An empty entry counts as none. */
  get(key: string): string | null;
  get<D>(key: string, byDefault: D, onError?: D | null): string | D;
  get(key: string, byDefault: unknown = null, onError: unknown = null): unknown {
    try {
      return this.#storage().getItem(key) || byDefault;
    } catch {
      return onError ?? byDefault;
    }
  }

  set(key: string, value: string): void {
    try {
      this.#storage().setItem(key, value);
    } catch {}
  }

  remove(key: string): void {
    try {
      this.#storage().removeItem(key);
    } catch {}
  }
}
