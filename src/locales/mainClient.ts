import first from './en/first';
import type { DefaultCatalogue } from './MessageCatalogue';

/** What the sign-in form says comes with the page itself: it can neither be late nor fail. */
export const defaultLocale: DefaultCatalogue = {
  first,
  rest: () => import('./en/rest').then((module) => module.default),
};
