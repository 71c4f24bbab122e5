/** So many files go out at once: more of them would only slow each other down. */
const AT_ONCE = 3;

/** How many files all lines of this page are sending. */
let going = 0;
/** Where nobody closes a window, there is nobody to ask. */
const page: Partial<Pick<Window, 'addEventListener' | 'removeEventListener'>> = globalThis;
/** Whoever closes the page now loses what is on its way: browsers ask them first. */
const ask = (event: BeforeUnloadEvent) => event.preventDefault();
function follow(change: 1 | -1): void {
  going += change;
  if (going === 0) page.removeEventListener?.('beforeunload', ask);
  else page.addEventListener?.('beforeunload', ask);
}

/** Sends files one after the other, a few at a time, in the order in which they came. */
export class UploadLine {
  #going = 0;
  readonly #waiting: (() => void)[] = [];

  async take(send: () => Promise<void>): Promise<void> {
    if (this.#going < AT_ONCE) this.#going += 1;
    else await new Promise<void>((go) => this.#waiting.push(go));
    follow(1);
    try {
      await send();
    } finally {
      follow(-1);
      // the next one takes this place
      const next = this.#waiting.shift();
      if (next) next();
      else this.#going -= 1;
    }
  }
}
