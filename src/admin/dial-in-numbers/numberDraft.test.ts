/*
 * Holds digitsOf to a table of typed text, country and wanted digits: '030 23125990' with DE drops
 * its leading zero and gains 49, while the short '12' stays bare.
 */
import { expect, it } from 'vitest';
import { digitsOf } from './NumberDraft';

it('begins a number with its calling code, however it was typed', () => {
  const cases = [
    ['14155550112', 'US', '14155550112'],
    ['+1 (415) 555-0112', 'US', '14155550112'],
    ['(415) 555-0112', 'US', '14155550112'],
    ['493023125990', 'DE', '493023125990'],
    ['030 23125990', 'DE', '493023125990'],
    ['+49 30 23125990', 'US', '493023125990'],
    ['12', 'US', '12'],
  ] as const;
  expect(cases.map(([typed, country]) => digitsOf(typed, country))).toEqual(
    cases.map(([, , digits]) => digits),
  );
});
