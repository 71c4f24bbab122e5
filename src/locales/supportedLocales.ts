import { extraLocales } from './extraLocales.ts';

/** The languages that the client has texts in. A brand may offer fewer of them. */
export const SUPPORTED_LOCALES: readonly string[] = ['en', ...Object.keys(extraLocales)];
