import type { Numbered } from './protocol';

/** Numbers what goes out and keeps it until it is confirmed; tells what comes in twice. */
export class LosslessQueue<Out> {
  #last = 0;
  #unconfirmed: { n: number; body: Out }[] = [];
  /** The number of the last message that came in. */
  received = 0;

  get length(): number {
    return this.#unconfirmed.length;
  }

  add(body: Out): Numbered<Out> {
    const message = { n: ++this.#last, body };
    this.#unconfirmed.push(message);
    return { ...message, ack: this.received };
  }

  confirm(n: number): void {
    let known = 0;
    while (known < this.#unconfirmed.length && this.#unconfirmed[known]!.n <= n) known += 1;
    if (known > 0) this.#unconfirmed.splice(0, known);
  }

  /** What the other side hasn't got yet, in order, to be sent over a new socket. */
  rest(): Numbered<Out>[] {
    return this.#unconfirmed.map((message) => ({ ...message, ack: this.received }));
  }

  /** Whether this message is new; its confirmation is noted either way. */
  take({ n, ack }: Numbered<unknown>): boolean {
    this.confirm(ack);
    if (n <= this.received) return false;
    this.received = n;
    return true;
  }
}
