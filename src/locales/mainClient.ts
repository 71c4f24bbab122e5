import first from './en/first';
import type { DefaultCatalogue, ExtraCatalogue } from './MessageCatalogue';

/** What the sign-in form says comes with the page itself: it can neither be late nor fail. */
export const defaultLocale: DefaultCatalogue = {
  first,
  rest: () => import('./en/rest').then((module) => module.default),
};

/**
 * The translations, by language; a language without one speaks English. One that has its tables joins like this:
 *
 *   fr: {
 *     first: () => import('./fr/first').then((module) => module.default),
 *     rest: () => import('./fr/rest').then((module) => module.default),
 *     dates: () => import('dayjs/locale/fr'),
 *   },
 */
export const extraLocales: Readonly<Record<string, ExtraCatalogue>> = {};
