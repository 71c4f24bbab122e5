/** Lets one asynchronous step at a time go on, in the order in which they asked. */
export class Mutex {
  readonly name: string;
  #tail: Promise<void> = Promise.resolve();

  constructor(name = '') {
    this.name = name;
  }

  /** Ends when the latest holder releases. */
  get current(): Promise<void> {
    return this.#tail;
  }

  /** Waits for all earlier holders and gives the function that releases. */
  async acquire(): Promise<() => void> {
    const before = this.#tail;
    let release!: () => void;
    this.#tail = new Promise((resolve) => {
      release = resolve;
    });
    await before;
    return release;
  }

  async run<T>(work: () => Promise<T> | T): Promise<T> {
    const release = await this.acquire();
    try {
      return await work();
    } finally {
      release();
    }
  }
}
