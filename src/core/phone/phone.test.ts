/*
 * Tests parsing and formatting with the number library, then how callers are shown before and
 * after that library has loaded. The last test depends on its order: its first expectation needs
 * `PhoneNumberDisplay` not to be loaded yet.
 */
import { describe, expect, it } from 'vitest';
import { PhoneNumberDisplay, PhoneNumberUtils } from './index';

describe('PhoneNumberUtils', () => {
  // With no country a plus is put before the digits. An unknown country such as "zz" prevents that
  // plus and is then ignored, so nothing can be parsed.
  it.each([
    ['442083661177', undefined, '+442083661177'],
    ['+44 20 8366 1177', undefined, '+442083661177'],
    ['(213) 373-4253', 'us', '+12133734253'],
    ['(213) 373-4253', 'zz', undefined],
    ['abc', undefined, undefined],
  ])('%s in %s is %s', (number, country, e164) => {
    expect(PhoneNumberUtils.parsePhoneNumber(number, country)?.number).toBe(e164);
  });

  it('formats, validates and knows calling codes', () => {
    const { formatInternationalPhoneNumber, getCountryCallingCode, isValidPhoneNumber } = PhoneNumberUtils;
    expect(['', 'abc', '12133734253'].map((it) => formatInternationalPhoneNumber(it))).toEqual([
      null,
      'abc',
      '+1 213 373 4253',
    ]);
    expect([getCountryCallingCode('gb'), getCountryCallingCode('zz')]).toEqual(['44', '1']);
    expect([isValidPhoneNumber('2133734253', 'us'), isValidPhoneNumber('213', 'us')]).toEqual([true, false]);
  });
});

it('shows whole numbers to moderators alone, and lets others tell callers apart', async () => {
  const caller = (number: string) => ({ isPhone: true, name: number, e164_ani: number });
  const show = PhoneNumberDisplay.displayCallerIdByRole;
  // before the numbers' looks have come, too
  expect([true, false].map((full) => show(caller('+12133734253'), full))).toEqual([
    '+12133734253',
    '+1213373****',
  ]);
  // Showing a number above has already begun the loading; this waits for the same promise.
  await PhoneNumberDisplay.load();
  const shown = [
    '+12133734253',
    '+1213373****',
    '+4930123456',
    '+493012****',
    '+33123456789',
    '+3312345****',
  ];
  // Hidden digits are parsed as zeros and starred again after formatting, so whole and hidden
  // numbers come out alike.
  expect(shown.map((number) => show(caller(number), false))).toEqual([
    '(213) 373-****',
    '(213) 373-****',
    '030 12****',
    '030 12****',
    '01 23 45 ** **',
    '01 23 45 ** **',
  ]);
  expect(show(caller('+12133734253'), true)).toBe('(213) 373-4253');
  expect(show({ ...caller('+12133734253'), name: 'Ada' }, false)).toBe('Ada');
});
