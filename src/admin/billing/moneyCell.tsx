import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import type { Column } from '@/ui/table/tableColumns';

/** The cell of an amount: `Cell: moneyCell((row) => row.amount)`. */
export const moneyCell =
  <T extends { readonly currency: string }>(read: (row: T) => number): NonNullable<Column<T>['Cell']> =>
  ({ row }) => <CurrencyAmount value={read(row)} code={row.currency} />;
