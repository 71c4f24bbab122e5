import { compareNames } from '@/core/formats/compareNames';
import { type Column, type FilterMethod, type FilterRule, type SortRule, valueIn } from './tableColumns';

export interface PlacedRow<T> {
  /** Its place in the data: the row keeps it wherever it is shown. */
  readonly id: number;
  readonly row: T;
}

/** Numbers and dates by size, all else as people file it: "Host 9" before "Host 10". What is missing comes first. */
function compare(a: unknown, b: unknown): number {
  if (a == null || b == null) return Number(a != null) - Number(b != null);
  if (typeof a === 'string' || typeof b === 'string') return compareNames(String(a), String(b));
  return Number(a) - Number(b);
}

const holds = (value: unknown, words: unknown) =>
  String(value ?? '')
    .toLowerCase()
    .includes(String(words).toLowerCase());

/** The rows that pass every filter, by the first rule that tells them apart. */
export function arrangeRows<T>(
  data: readonly T[],
  columns: readonly Column<T>[],
  filters: readonly FilterRule[],
  sorting: readonly SortRule[],
  byDefault?: FilterMethod<T>,
): PlacedRow<T>[] {
  const columnOf = ({ id }: { id: string }) => columns.filter((column) => column.id === id);
  const tests = filters.flatMap((rule) =>
    columnOf(rule).map((column) => {
      const method = column.filterMethod ?? byDefault;
      return (row: T) => (method ? method(rule, row) : holds(valueIn(column, row), rule.value));
    }),
  );
  const orders = sorting.flatMap((rule) =>
    columnOf(rule).map((column) => {
      // read once: each is compared many times
      const values = data.map((row) => valueIn(column, row));
      const sign = rule.desc ? -1 : 1;
      return (a: PlacedRow<T>, b: PlacedRow<T>) => sign * compare(values[a.id], values[b.id]);
    }),
  );
  return data
    .map((row, id) => ({ id, row }))
    .filter(({ row }) => tests.every((test) => test(row)))
    .sort((a, b) => orders.reduce((found, order) => found || order(a, b), 0));
}
