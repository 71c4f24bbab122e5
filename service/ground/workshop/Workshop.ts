import { availableParallelism } from 'node:os';
import { FairLine } from './FairLine';
import { Helper } from './Helper';

/** How many helpers work at once. More would take the processor from requests; with one, all wait for one file. */
const PLACES = Math.max(2, Math.min(4, availableParallelism() - 1));

/** How long one task may take, unless its tools need more. */
const LONGEST_MS = 20_000;

// biome-ignore lint/suspicious/noExplicitAny: whatever a module's functions take
type Tools<Module> = { [Name in keyof Module]: Module[Name] extends (...given: any[]) => any ? Name : never };

/**
 * Where strangers' files are opened: in processes of their own, with little time and memory, so that the worst of them
 * costs nobody else anything. `person` is whoever has to answer for the file: they have a share, and wait for themselves.
 */
export class Workshop {
  readonly #line = new FairLine(PLACES);
  readonly #helpers = new Set<Helper>();
  readonly #ends = new AbortController();
  readonly pictures = this.tools<typeof import('./readPicture')>(
    new URL('./readPicture.ts', import.meta.url),
  );

  /**
   * The functions of a module, to be called there. They get and give plain data:
   *
   *     const pages = workshop.tools<typeof import('./readPages')>(new URL('./readPages.ts', import.meta.url));
   *     await pages('account 7', 'measure', path);
   */
  tools<Module>(place: URL, longest = LONGEST_MS) {
    return <Name extends Tools<Module>[keyof Module] & string>(
      person: string,
      name: Name,
      // biome-ignore lint/suspicious/noExplicitAny: the same
      ...given: Module[Name] extends (...given: infer Given) => any ? Given : never
      // biome-ignore lint/suspicious/noExplicitAny: the same
    ): Promise<Module[Name] extends (...given: any[]) => infer Answer ? Awaited<Answer> : never> =>
      this.take(person, () => {
        const task = { tools: place.href, name, given, longest };
        return this.#helper(given[0]).do(task) as never;
      });
  }

  /** A turn for work that starts a program of its own (`spawnConfined`). It ends with the signal. */
  take<Result>(person: string, work: (signal: AbortSignal) => Promise<Result>): Promise<Result> {
    return this.#line.take(person, async () => {
      this.#ends.signal.throwIfAborted();
      return work(this.#ends.signal);
    });
  }

  /** The service ends: what failed since may be read when it is there again. */
  get isClosed(): boolean {
    return this.#ends.signal.aborted;
  }

  close(): void {
    this.#ends.abort();
    for (const helper of this.#helpers) helper.end();
  }

  /** A helper that has this file open already, or any that is idle. */
  #helper(about: unknown): Helper {
    const idle = [...this.#helpers].filter(({ isBusy }) => !isBusy);
    const known = idle.find((helper) => helper.about === about) ?? idle[0];
    if (known) return known;
    const helper: Helper = new Helper(() => this.#helpers.delete(helper));
    this.#helpers.add(helper);
    return helper;
  }
}
