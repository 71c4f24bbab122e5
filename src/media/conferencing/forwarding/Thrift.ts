import type { Layer } from '../signalling/protocol';

/** How much each step leaves: the largest size, and whether for all or only for what is shown large. */
const STEPS: readonly { largest: Layer; all: boolean }[] = [
  { largest: 3, all: true },
  { largest: 2, all: true },
  { largest: 1, all: true },
  { largest: 1, all: false },
  // speech alone
  { largest: 0, all: false },
];
const POOR = { loss: 8, delay: 400 };
/** Looks, of two seconds each. */
const BAD_LOOKS = 2;
const CALM_LOOKS = { first: 5, most: 40 };

/**
 * On a line that can't carry everything, speech goes first. The server sends what it is asked for and doesn't look at the
 * line: so this page asks for less when much gets lost or is late, and slowly for more again.
 */
export class Thrift {
  #step = 0;
  #bad = 0;
  #calm = 0;
  /** How many calm looks it takes before more is tried: this grows each time that more was too much. */
  #patience = CALM_LOOKS.first;
  #shortest = Number.POSITIVE_INFINITY;

  /** Takes how the line is: loss in per cent, round trip in ms. True when that changes what to ask for. */
  follow({ loss, rtt }: { loss: number; rtt: number }): boolean {
    this.#shortest = Math.min(this.#shortest, rtt);
    const isBad = loss >= POOR.loss || rtt >= this.#shortest + POOR.delay;
    this.#bad = isBad ? this.#bad + 1 : 0;
    this.#calm = isBad ? 0 : this.#calm + 1;
    if (this.#bad >= BAD_LOOKS && this.#step < STEPS.length - 1) {
      this.#step += 1;
      this.#bad = 0;
      this.#patience = Math.min(2 * this.#patience, CALM_LOOKS.most);
      return true;
    }
    if (this.#calm < this.#patience || this.#step === 0) return false;
    this.#step -= 1;
    this.#calm = 0;
    return true;
  }

  /** What is left of the wishes. */
  limit(wishes: Readonly<Record<string, Layer>>): Record<string, Layer> {
    const { largest, all } = STEPS[this.#step]!;
    const shown = Math.max(0, ...Object.values(wishes));
    const left = Object.entries(wishes)
      .filter(([, layer]) => all || (layer === shown && layer > 1))
      .map(([source, layer]) => [source, Math.min(layer, largest) as Layer] as const);
    return Object.fromEntries(left.filter(([, layer]) => layer > 0));
  }
}
