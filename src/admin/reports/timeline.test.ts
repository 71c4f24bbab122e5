/*
 * Checks timeline against a fixed today, so the clock can't change the results.
 */
import { expect, test } from 'vitest';
import { timeline } from './timeline';

/**
 * Newest first, with one day twice.
 */
const rows = [{ day: '2026-12-31' }, { day: '2026-12-29' }, { day: '2026-12-29' }];
const told = (range?: unknown, figures = rows) =>
  timeline(figures, { range, today: '2027-01-01' }).map(
    ({ key, rows, isNow }) => `${key}:${rows.length}${isNow ? ' now' : ''}`,
  );

test('shows every day that was asked for, months where these are many, and what is now', () => {
  // Without a range, the rows' own first and last days are the bounds.
  expect(told()).toEqual(['2026-12-29:2', '2026-12-30:0', '2026-12-31:1']);
  expect(told({ start_range: 'December 28, 2026 PST', end_range: 'January 1, 2027 GMT+2' })).toEqual([
    '2026-12-28:0',
    '2026-12-29:2',
    '2026-12-30:0',
    '2026-12-31:1',
    '2027-01-01:0 now',
  ]);
  // These 89 days come as four months.
  expect(told({ start_range: 'October 5, 2026 PST', end_range: 'January 1, 2027 PST' })).toEqual([
    '2026-10:0',
    '2026-11:0',
    '2026-12:3',
    '2027-01:0 now',
  ]);
  // An unreadable range without rows gives nothing.
  expect(told({ start_range: 'no day' }, [])).toEqual([]);
});
