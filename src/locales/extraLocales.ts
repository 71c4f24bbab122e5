/*
 * Maps each language code to functions that fetch its texts and its dayjs locale. The imports are
 * dynamic, so a language costs nothing until one of its functions is called. The closing satisfies
 * ties the keys to TRANSLATED: a language listed there without an entry here doesn't compile.
 */
import type { Translation } from './MessageCatalogue';
import { pageAmong } from './pages';
import type { TRANSLATED } from './supportedLocales';

/**
 * The translations, by language: these and English are offered. The files of each mirror the English ones. A text
 * or a whole file that a translation lacks shows in English; `npx vitest run src/locales` holds the rest against it.
 */
export const extraLocales: Readonly<Record<string, Translation>> = {
  es: {
    first: () => import('./es/first').then((module) => module.default),
    page: pageAmong({
      // pageAmong runs while this module is evaluated and keeps one of the five by the address: at
      // /conf/call/42 it is the room's. At an address that fits none, page is undefined.
      home: () => import('./es/pages/home').then((module) => module.default),
      chat: () => import('./es/pages/chat').then((module) => module.default),
      room: () => import('./es/pages/room').then((module) => module.default),
      shows: () => import('./es/pages/shows').then((module) => module.default),
      console: () => import('./es/pages/console').then((module) => module.default),
    }),
    rest: () => import('./es/rest').then((module) => module.default),
    // Holds all the console's tables, frame and settings among them; the console entry of page
    // fetches just those two.
    console: () => import('./es/console').then((module) => module.default),
    // Passes on the whole module, not its default. Importing a dayjs locale registers it but
    // doesn't switch to it.
    dates: () => import('dayjs/locale/es'),
  },
  fr: {
    first: () => import('./fr/first').then((module) => module.default),
    page: pageAmong({
      home: () => import('./fr/pages/home').then((module) => module.default),
      chat: () => import('./fr/pages/chat').then((module) => module.default),
      room: () => import('./fr/pages/room').then((module) => module.default),
      shows: () => import('./fr/pages/shows').then((module) => module.default),
      console: () => import('./fr/pages/console').then((module) => module.default),
    }),
    rest: () => import('./fr/rest').then((module) => module.default),
    console: () => import('./fr/console').then((module) => module.default),
    dates: () => import('dayjs/locale/fr'),
  },
  de: {
    first: () => import('./de/first').then((module) => module.default),
    page: pageAmong({
      home: () => import('./de/pages/home').then((module) => module.default),
      chat: () => import('./de/pages/chat').then((module) => module.default),
      room: () => import('./de/pages/room').then((module) => module.default),
      shows: () => import('./de/pages/shows').then((module) => module.default),
      console: () => import('./de/pages/console').then((module) => module.default),
    }),
    rest: () => import('./de/rest').then((module) => module.default),
    console: () => import('./de/console').then((module) => module.default),
    dates: () => import('dayjs/locale/de'),
  },
} satisfies Record<(typeof TRANSLATED)[number], Translation>;
