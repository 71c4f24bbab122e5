import { minBy } from 'es-toolkit';
import { Allowance } from '../Allowance';

interface Turn {
  readonly person: string;
  begin(): Promise<unknown>;
}

/**
 * Work for many people, some of it at a time. Next is whoever has least going on and has taken least time lately, and the
 * last free place is kept for somebody who has taken none: whoever brings much, or what takes long, waits for themselves.
 */
export class FairLine {
  readonly #places: number;
  /** What waits, in the order in which it came. */
  readonly #waiting: Turn[] = [];
  readonly #going: Turn[] = [];
  readonly #allowances = new Map<string, Allowance>();

  constructor(places: number) {
    this.#places = places;
  }

  take<Result>(person: string, work: () => Promise<Result>): Promise<Result> {
    return new Promise((resolve, reject) => {
      this.#waiting.push({ person, begin: () => work().then(resolve, reject) });
      this.#beginNext();
    });
  }

  /** How much somebody takes from the others: nothing, while they have nothing going on and took little time lately. */
  #burden(person: string): number {
    const going = this.#going.filter((turn) => turn.person === person).length;
    return going * 1e9 + (this.#allowances.get(person)?.wait ?? 0);
  }

  #beginNext(): void {
    const free = this.#places - this.#going.length;
    const burdens = new Map(this.#waiting.map(({ person }) => [person, 0]));
    for (const person of burdens.keys()) burdens.set(person, this.#burden(person));
    const next = minBy(this.#waiting, ({ person }) => burdens.get(person)!);
    if (!next || free < 1 || (free === 1 && burdens.get(next.person)! > 0)) return;
    this.#waiting.splice(this.#waiting.indexOf(next), 1);
    void this.#go(next);
    this.#beginNext();
  }

  async #go(turn: Turn): Promise<void> {
    const began = performance.now();
    this.#going.push(turn);
    await turn.begin();
    this.#going.splice(this.#going.indexOf(turn), 1);
    const { person } = turn;
    const allowance = this.#allowances.get(person) ?? new Allowance();
    allowance.spend(performance.now() - began);
    this.#allowances.set(person, allowance);
    for (const [other, { wait }] of this.#allowances)
      if (wait === 0 && other !== person) this.#allowances.delete(other);
    this.#beginNext();
  }
}
