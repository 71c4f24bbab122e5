/** Sends events at once, or holds them back until the service has confirmed an unmute. */
export class HeldEvents {
  #held: (() => void)[] | undefined;

  hold(): void {
    this.#held ??= [];
  }
  send(event: () => void): void {
    if (this.#held) this.#held.push(event);
    else event();
  }
  release(): void {
    const held = this.#held ?? [];
    this.#held = undefined;
    for (const event of held) event();
  }
  /** What was held back in one meeting is none of the next one's business. */
  drop(): void {
    this.#held = undefined;
  }
}
