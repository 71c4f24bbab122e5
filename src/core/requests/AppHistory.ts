import type { Page } from '@/core/platform';
import { currentAddress } from './currentAddress';

interface HistoryPath {
  pathname: string;
  search: string;
  hash: string;
}
export interface HistoryLocation extends HistoryPath {
  state: unknown;
  key: string;
}
/** A path text, or those of its parts that are wanted. */
export type HistoryTarget = string | Partial<HistoryPath>;
export type HistoryAction = 'POP' | 'PUSH' | 'REPLACE';
export type HistoryListener = (update: { location: HistoryLocation; action: HistoryAction }) => void;

/**
 * The client's one way through its pages, which the router follows too. In the phone shell the route lives in the
 * address's fragment, elsewhere in its path.
 */
export class AppHistory {
  action: HistoryAction = 'POP';
  location: HistoryLocation;
  readonly #page: Page;
  readonly #inFragment: boolean;
  readonly #listeners = new Set<HistoryListener>();
  /** Where the screen that stands now belongs; none while no router draws. */
  #drawn: HistoryLocation | undefined;
  #onArrival: (() => void)[] = [];

  constructor(page: Page, inFragment = Boolean(page.phoneShell)) {
    this.#page = page;
    this.#inFragment = inFragment;
    this.location = this.#read();
    page.addEventListener?.('popstate', () => this.#follow('POP'));
  }

  createHref = (target: HistoryTarget): string => {
    const text =
      typeof target === 'string'
        ? target
        : `${target.pathname ?? '/'}${withSign('?', target.search)}${withSign('#', target.hash)}`;
    return this.#inFragment ? `#${text}` : text;
  };

  push = (target: HistoryTarget, state?: unknown): void => {
    this.#page.history.pushState(entry(state), '', this.createHref(this.#complete(target)));
    this.#follow('PUSH');
  };

  replace = (target: HistoryTarget, state?: unknown): void => {
    this.#page.history.replaceState(entry(state), '', this.createHref(this.#complete(target)));
    this.#follow('REPLACE');
  };

  go = (steps: number): void => this.#page.history.go(steps);

  /** Calls the listener after each move; answers the function that ends it. */
  listen = (listener: HistoryListener): (() => void) => {
    this.#listeners.add(listener);
    return () => void this.#listeners.delete(listener);
  };

  /** The router tells whose screen it has drawn. */
  arriveAt = (location: HistoryLocation): void => {
    this.#drawn = location;
    if (location === this.location) for (const tell of this.#onArrival.splice(0)) tell();
  };
  /** Done when the screen of the current place stands. Until then the one before is there, and all its buttons work. */
  arrival = async (): Promise<void> => {
    if (this.#drawn && this.#drawn !== this.location)
      await new Promise<void>((resolve) => this.#onArrival.push(resolve));
  };

  /** A target without a path stays on the current one. */
  #complete(target: HistoryTarget): HistoryTarget {
    if (typeof target !== 'string') return { pathname: this.location.pathname, ...target };
    return /^[?#]/.test(target) ? this.location.pathname + target : target;
  }

  #read(): HistoryLocation {
    const { pathname, search, hash } = currentAddress(this.#page, this.#inFragment);
    const { state = null, key = 'default' } = (this.#page.history?.state ?? {}) as Partial<HistoryLocation>;
    return { pathname, search, hash, state, key };
  }

  #follow(action: HistoryAction): void {
    this.action = action;
    this.location = this.#read();
    for (const listener of [...this.#listeners]) listener({ location: this.location, action });
  }
}

const withSign = (sign: string, text = '') => (text && !text.startsWith(sign) ? sign + text : text);
const entry = (state: unknown) => ({ state, key: Math.random().toString(36).slice(2, 10) });
