/*
 * Takes message texts apart with the real ICU parser, fills them through `fillText` in a language
 * made by `createLanguage`, and compares the words that come out. Plurals, selections, number and
 * date forms, quoting and a missing value all go down this one path.
 */
import { parse } from '@formatjs/icu-messageformat-parser';
import { expect, test } from 'vitest';
import { fillText } from './fillText';
import { createLanguage } from './useIntl';

const PEOPLE = '{count, plural, =0 {Nobody} one {# person} other {# people}}';
/**
 * `=1` is compared with the value itself, while the rule and `#` use it less the offset: a count
 * of 2 gives 2 - 1 = 1, so `one` and "1 more". A `room` of null becomes the key "null".
 */
const OTHERS =
  '{count, plural, offset:1 =1 {You} one {You and # more{room, select, null {} other { in {room}}}} other {You and # more}}';
const when = new Date(2027, 0, 2, 15, 4, 5);

test.each([
  ['en', PEOPLE, { count: 0 }, 'Nobody'],
  ['en', PEOPLE, { count: 1 }, '1 person'],
  ['de', PEOPLE, { count: 1234 }, '1.234 people'],
  ['en', OTHERS, { count: 1, room: null }, 'You'],
  ['en', OTHERS, { count: 2, room: 'Oslo' }, 'You and 1 more in Oslo'],
  ['en', OTHERS, { count: 2, room: null }, 'You and 1 more'],
  ['en', '{place, selectordinal, one {#st} two {#nd} few {#rd} other {#th}}', { place: 22 }, '22nd'],
  ['fr', '{part, number, percent}, {sum, number}', { part: 0.5, sum: 1.5 }, '50 %, 1,5'],
  ['en', '{price, number, ::currency/EUR .00}', { price: 3 }, '€3.00'],
  ['en', '{when, date, long}, {when, time, short}', { when }, 'January 2, 2027, 3:04 PM'],
  ['en', '{when, date, ::MMMd}', { when }, 'Jan 2'],
  ['en', "{name}, {nothing}it''s '{'you'}'", { name: 7, nothing: undefined }, "7, it's {you}"],
  ['en', 'Hello {name}', {}, 'Hello '],
  ['de', 'Seit {year}: {seconds} s', { year: 2027, seconds: 0.4 }, 'Seit 2027: 0,4 s'],
])('in %s, "%s" with %j reads "%s"', (locale, text, values, expected) => {
  // The table must hold the parsed parts: `fillText` gives back a plain string unfilled.
  const language = createLanguage(locale, { text: parse(text, { captureLocation: false }) });
  // The blank before "PM" and "%" differs between browsers.
  expect(String(fillText(language, 'text', values)).replace(/\s/g, ' ')).toBe(expected);
});
