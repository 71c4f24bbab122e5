/** Remembers what has to be given back to the graphics processor. */
export class GLResourceManager {
  readonly #ends: (() => void)[] = [];

  protected manage<T>(made: T, destroy: (made: T) => void): T {
    this.#ends.push(() => destroy(made));
    return made;
  }

  release(): void {
    for (const end of this.#ends.splice(0)) end();
  }
}
