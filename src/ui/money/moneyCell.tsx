import type { Column } from '../table/tableColumns';
import { CurrencyAmount } from './CurrencyAmount';

/** The cell of an amount: `Cell: moneyCell((row) => row.amount)`. It takes the same digits as a `CurrencyAmount`. */
export const moneyCell =
  <T extends { readonly currency: string }>(
    read: (row: T) => number | null,
    digits: { readonly addedDecimalDigits?: number } = {},
  ): NonNullable<Column<T>['Cell']> =>
  ({ row }) => {
    const value = read(row);
    return value === null ? null : <CurrencyAmount value={value} code={row.currency} {...digits} />;
  };
