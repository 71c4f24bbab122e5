import first from './en/first';
import type { DefaultCatalogue } from './MessageCatalogue';
import { pageAmong } from './pages';

/** What the first page says, wherever that is. */
export const page = pageAmong({
  home: () => import('./en/pages/home').then((module) => module.default),
  chat: () => import('./en/pages/chat').then((module) => module.default),
  room: () => import('./en/pages/room').then((module) => module.default),
  shows: () => import('./en/pages/shows').then((module) => module.default),
  console: () => import('./en/pages/console').then((module) => module.default),
});

/** What the sign-in form says comes with the page itself: it can neither be late nor fail. */
export const defaultLocale: DefaultCatalogue = {
  first,
  page,
  rest: () => import('./en/rest').then((module) => module.default),
};
