import type { Load } from './MessageCatalogue';

/**
 * The pages by which most people come in. Each has a `pages/<name>.ts` in every language, with the tables that say all
 * of it: those of other screens come while people look at it.
 */
const PAGES = {
  home: /^\/conf\/?$/,
  chat: /^\/conf\/chat\b/,
  room: /^\/(conf\/call|breakout|studio)\//,
  shows: /^\/(show|episode|browse|user)\//,
  console: /^\/admin(\/company(\/general)?)?\/?$/,
};
type Page = keyof typeof PAGES;

const first = (Object.keys(PAGES) as Page[]).find((name) => PAGES[name].test(globalThis.location?.pathname));

/** What fetches the tables of the page by which somebody has come in, if it is one of these. */
export const pageAmong = (pages: Record<Page, Load>): Load | undefined => first && pages[first];
