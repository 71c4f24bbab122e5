import { de } from './de';
import { en } from './en';
import { es } from './es';
import { fr } from './fr';

const tables = { en, es, fr, de };
export type Language = keyof typeof tables;

/** A service, as far as its readers' languages need it: those that the brand offers. */
interface Brand {
  readonly data: { readonly site: { readonly supported_locales: readonly string[] } };
}

/**
 * The language for a reader: that of their account, or the first of a guest's browser ("nl,de-CH;q=0.9") that the
 * brand offers, as the client chooses it too. Everybody else reads English.
 */
export function languageOf({ data }: Brand, asked: string | undefined): Language {
  const wanted = (asked ?? '').split(',').map((one) => one.trim().split(/[-;]/)[0]!.toLowerCase());
  const offered = wanted.find(
    (one) => data.site.supported_locales.includes(one) && Object.hasOwn(tables, one),
  );
  return (offered as Language | undefined) ?? 'en';
}

/** What a mail says, in a reader's language. */
export const wordsFor = (service: Brand, reader: { readonly language?: string | undefined } | undefined) =>
  tables[languageOf(service, reader?.language)];
