import first from './en/first';
import type { DefaultCatalogue } from './MessageCatalogue';
import { pageIn } from './pages';

/** What the sign-in form says comes with the page itself: it can neither be late nor fail. */
export const defaultLocale: DefaultCatalogue = {
  first,
  page: pageIn('en'),
  rest: () => import('./en/rest').then((module) => module.default),
};
