/*
 * Checks that the same five values, sent through the console's texts and formatters, reach
 * English, German and French readers as they expect them.
 */
import { expect, it } from 'vitest';
import { longDay, say, written } from './sheetText';

it.each([
  ['en', 'Invoice #7', 'January 31, 2027', '$12,345.60', '8.875%', 'Minutes'],
  ['de', 'Rechnung 7', '31. Januar 2027', '12.345,60 $', '8,875 %', 'Minuten'],
  ['fr', 'Facture #7', '31 janvier 2027', '12 345,60 $US', '8,875 %', 'Minutes'],
] as const)('in %s papers speak the language of their reader', (language, ...said) => {
  const sheet = { currency: 'usd' };
  const texts = [
    say('invoice.title', { id: '7' }, language),
    longDay('2027-01-31T00:00:00Z', language),
    written({ amount: 1234560 }, sheet, language),
    written({ percent: 8.875 }, sheet, language),
    written({ message: 'invoice.usage.chargeable.qty' }, sheet, language),
  ];
  // The narrow blank of French numbers would bring another font onto the paper.
  expect(texts.join()).not.toContain('\u202f');
  // Formatters part digits and signs with no-break blanks, so each blank is made plain before it
  // is compared with the row.
  expect(texts.map((text) => text.replace(/\s/g, ' '))).toEqual(said);
});
