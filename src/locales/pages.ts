import type { MessageCatalogue } from './MessageCatalogue';

/**
 * The pages by which most people come in. Each has a `pages/<name>.ts` in every language, with the tables that say all
 * of it: those of other screens come while people look at it.
 */
const PAGES = [
  ['home', /^\/conf\/?$/],
  ['shows', /^\/(show|episode|browse|user)\//],
  ['console', /^\/admin(\/company(\/general)?)?\/?$/],
] as const;

const first = PAGES.find(([, address]) => address.test(globalThis.location?.pathname))?.[0];

/** What fetches the tables of the page by which somebody has come in, if it is one of these. */
export const pageIn = (language: string) =>
  first && (async (): Promise<MessageCatalogue> => (await import(`./${language}/pages/${first}.ts`)).default);
