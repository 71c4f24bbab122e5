import type { HistoryTarget } from './AppHistory';
import { type ListForm, parseQuery, type Query, stringifyQuery } from './queryText';

interface Address {
  pathname?: string;
  search: string;
  hash?: string;
}

/** Names are ours: "joinToken", "join_token". */
const camelCase = (name: string) => name.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase());
const snakeCase = (name: string) => name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);

let remembered: Record<string, string> = {};

/** Reads and writes query texts in the form that the service expects: ids[]=1&ids[]=2, filter[name]=x. */
export const QueryString = {
  parse: (search: string): Query => parseQuery(search),

  stringify: (query: object | null | undefined, { arrayFormat }: { arrayFormat?: ListForm } = {}): string =>
    stringifyQuery(query, arrayFormat),

  /** The address with these parameters, which replace those it has. */
  createURL(url: string, params: Record<string, string | number | boolean>): string {
    const address = new URL(url);
    for (const [key, value] of Object.entries(params)) address.searchParams.set(key, String(value));
    return address.href;
  },

  /**
   * Takes one-off parameters out of the address and answers them in camel case, however the address wrote them.
   * With `remember` they stay readable through `getHistory` until `clearHistory`.
   */
  parseAndRemove<N extends string>(
    location: Address | null | undefined,
    names: readonly N[],
    history: { replace(target: HistoryTarget): void } | null = null,
    remember = false,
  ): Partial<Record<N, string>> {
    const found: Record<string, string> = {};
    if (!location) return found as Partial<Record<N, string>>;
    const query = parseQuery(location.search);
    for (const name of names) {
      const camel = camelCase(name);
      const keys = [camel, snakeCase(name), name];
      const value = keys.map((key) => query[key]).find((held) => typeof held === 'string' && held !== '');
      for (const key of keys) delete query[key];
      if (typeof value === 'string') found[camel] = value;
    }
    if (remember) remembered = { ...remembered, ...found };
    if (history && Object.keys(found).length > 0) {
      const search = stringifyQuery(query);
      history.replace({ ...location, search: search && `?${search}` });
    }
    return found as Partial<Record<N, string>>;
  },

  getHistory: (): Readonly<Record<string, string>> => remembered,
  clearHistory(): void {
    remembered = {};
  },
};
