/** Things that end by themselves unless they are renewed, each with its own name. */
export class Timers {
  readonly #running = new Map<string, { timer: ReturnType<typeof setTimeout>; end: () => void }>();

  /** Renews the one that runs under this name. */
  start(name: string, ms: number, end: () => void): void {
    this.cancel(name);
    this.#running.set(name, { timer: setTimeout(() => this.end(name), ms), end });
  }
  /** Ends it now, if it runs. */
  end(name: string): void {
    const held = this.#running.get(name);
    this.cancel(name);
    held?.end();
  }
  cancel(name: string): void {
    clearTimeout(this.#running.get(name)?.timer);
    this.#running.delete(name);
  }
  cancelAll(): void {
    for (const name of [...this.#running.keys()]) this.cancel(name);
  }
}
