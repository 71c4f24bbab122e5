/*
 * Checks that the numbers of the weekdays start with Sunday in English and with Monday in German.
 */
import { expect, it } from 'vitest';
import { weekIn } from './weekdays';

it.each([
  ['en', [0, 1, 2, 3, 4, 5, 6]],
  ['de', [1, 2, 3, 4, 5, 6, 0]],
])('begins the week in %s as the calendar does', (locale, week) => {
  expect(weekIn(locale)).toEqual(week);
});
