/** The media elements that show a track. */
export class Attachments {
  readonly #elements = new Set<HTMLMediaElement>();
  readonly #stream: MediaStream;

  constructor(stream: MediaStream) {
    this.#stream = stream;
  }

  attach(element: HTMLMediaElement): void {
    this.#elements.add(element);
    element.srcObject = this.#stream;
  }

  /** Without an element: all of them. */
  detach(element?: HTMLMediaElement): void {
    for (const held of element ? [element] : [...this.#elements]) {
      this.#elements.delete(held);
      if (held.srcObject === this.#stream) held.srcObject = null;
    }
  }
}
