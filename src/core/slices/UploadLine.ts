/** So many files go out at once: more of them would only slow each other down. */
const AT_ONCE = 3;

/** Sends files one after the other, a few at a time, in the order in which they came. */
export class UploadLine {
  #going = 0;
  readonly #waiting: (() => void)[] = [];

  async take(send: () => Promise<void>): Promise<void> {
    if (this.#going < AT_ONCE) this.#going += 1;
    else await new Promise<void>((go) => this.#waiting.push(go));
    try {
      await send();
    } finally {
      // the next one takes this place
      const next = this.#waiting.shift();
      if (next) next();
      else this.#going -= 1;
    }
  }
}
