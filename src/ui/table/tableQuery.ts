import { FILTER_DATE_FORMAT } from '@/core/constants';
import { dayjs } from '@/core/formats';
import type { Query } from '@/core/requests';
import type { Column, FilterRule } from './tableColumns';

/** Two days as "2027-01-31", both of them included. */
export interface DateRange {
  readonly start_range: string;
  readonly end_range: string;
}

export const isDateRange = (value: unknown): value is DateRange =>
  typeof value === 'object' && value !== null && 'start_range' in value && 'end_range' in value;

/** A day as the service reads it, in English whatever the page speaks: "January 31, 2027 EST". */
const written = (day: string) => dayjs(day).locale('en').format(FILTER_DATE_FORMAT);

function readDay(text: unknown): string | undefined {
  const day = dayjs(new Date(String(text).replace(/ \S+$/, '')));
  return day.isValid() ? day.format('YYYY-MM-DD') : undefined;
}

/** The filters as they travel to the service and stand in the address. */
export const queryOf = (filtered: readonly FilterRule[]): Query =>
  Object.fromEntries(
    filtered.map(({ id, value }) => [
      id,
      isDateRange(value)
        ? { start_range: written(value.start_range), end_range: written(value.end_range) }
        : (value as string),
    ]),
  );

/** The filters that an address carries; what is no column's filter isn't one. */
export function filtersIn<T>(query: Query, columns: readonly Column<T>[]): FilterRule[] {
  // "people[email]" is one column's name, though an address nests it.
  const valueAt = (id: string) =>
    id
      .split(/[[\]]+/)
      .filter(Boolean)
      .reduce<unknown>((held, key) => (held as Record<string, unknown> | undefined)?.[key], query);
  return columns.flatMap(({ id, filterable }): FilterRule[] => {
    const value = filterable === false ? undefined : valueAt(id);
    if (typeof value === 'string' && value) return [{ id, value }];
    if (!isDateRange(value)) return [];
    const [start_range, end_range] = [readDay(value.start_range), readDay(value.end_range)];
    return start_range && end_range ? [{ id, value: { start_range, end_range } }] : [];
  });
}
