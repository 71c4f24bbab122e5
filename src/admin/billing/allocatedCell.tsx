import type { BillingAccountInvoice } from '@/billing/accounts';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { Text } from '@/ui/text';

/** What has come in for an invoice; all of it is said in a word. */
export const allocatedCell = ({ row }: { row: BillingAccountInvoice }) =>
  row.payment_allocated === row.current_charge_including_tax ? (
    <Text id="invoices.table.column.row.paid" />
  ) : (
    <CurrencyAmount value={row.payment_allocated} code={row.currency} />
  );
