import type { ExtraCatalogue } from './MessageCatalogue';

/**
 * The translations, by language: these and English are offered. One that has its tables joins like this:
 *
 *   fr: {
 *     first: () => import('./fr/first').then((module) => module.default),
 *     rest: () => import('./fr/rest').then((module) => module.default),
 *     dates: () => import('dayjs/locale/fr'),
 *   },
 */
export const extraLocales: Readonly<Record<string, ExtraCatalogue>> = {};
