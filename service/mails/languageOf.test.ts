/*
 * Checks how a browser's list of languages, a brand's offer and the tables of words together
 * decide the language of a mail.
 */
import { expect, it } from 'vitest';
import type { Service } from '../ground/service';
import { languageOf } from './index';

const service = { data: { site: { supported_locales: ['en', 'de', 'fr'] } } } as Pick<Service, 'data'>;

// In the second case nl is not offered, so FR, lowercased, is the first match; the order counts,
// not the q values. Spanish has a table, but this brand doesn't offer it, so English remains.
it.each([
  ['de-CH,de;q=0.9,en;q=0.8', 'de'],
  ['nl-BE, nl;q=0.9, FR;q=0.8, de;q=0.7', 'fr'],
  ['es', 'en'],
  ['*', 'en'],
  [undefined, 'en'],
])('for a browser that would like "%s" it is "%s"', (asked, language) =>
  expect(languageOf(service, asked)).toBe(language),
);
