import { keepPage } from '../requests';

/** How many files go out at once: more of them would only slow each other down. */
const AT_ONCE = 3;

/** Sends files one after the other, a few at a time, in the order in which they came. */
export class UploadLine {
  readonly #most: number;
  #going = 0;
  readonly #waiting: (() => void)[] = [];

  constructor(most = AT_ONCE) {
    this.#most = most;
  }

  async take(send: () => Promise<void>): Promise<void> {
    if (this.#going < this.#most) this.#going += 1;
    else await new Promise<void>((go) => this.#waiting.push(go));
    try {
      await keepPage(send);
    } finally {
      // the next one takes this place
      const next = this.#waiting.shift();
      if (next) next();
      else this.#going -= 1;
    }
  }
}
