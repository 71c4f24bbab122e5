/*
 * Checks what `phoneOf` makes of a typed number, and whether `hasWrongPhone` then objects to it.
 */
import { expect, it } from 'vitest';
import { hasWrongPhone, phoneOf } from './HostDraft';

// The columns are the typed number, the country, the number sent, and whether it is wrong.
it.each([
  ['', 'US', '', false],
  ['+1', 'US', '', false],
  ['+49 30 901820', 'US', '+4930901820', false],
  ['(213) 373-4253', 'US', '+12133734253', false],
  ['030 901820', 'de', '+4930901820', false],
  ['12133734253', '', '+12133734253', false],
  ['+1555', 'US', '+1555', true],
])('sends the phone number "%s" of a host in "%s" as "%s"', (phone, country_code, sent, isWrong) => {
  const draft = { phone, country_code };
  expect([phoneOf(draft), hasWrongPhone(draft)]).toEqual([sent, isWrong]);
});
