import type { Service } from '../ground/service';
import { de } from './de';
import { en } from './en';
import { es } from './es';
import { fr } from './fr';

const tables = { en, es, fr, de };
export type Language = keyof typeof tables;

/**
 * The language for a reader: that of their account, or of a guest's browser ("de-CH,de;q=0.9"), where the brand
 * offers it. Everybody else reads English.
 */
export function languageOf({ data }: Pick<Service, 'data'>, asked: string | undefined): Language {
  const language = asked?.split(/[-,;]/)[0] ?? '';
  const isOffered = data.site.supported_locales.includes(language) && language in tables;
  return isOffered ? (language as Language) : 'en';
}

/** What a mail says, in a reader's language. */
export const wordsFor = (
  service: Pick<Service, 'data'>,
  reader: { readonly language?: string | undefined } | undefined,
) => tables[languageOf(service, reader?.language)];
