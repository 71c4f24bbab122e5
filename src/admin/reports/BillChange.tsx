import { formatAmount } from '@/ui/money/amounts';
import { Text, useIntl, useMessage } from '@/ui/text';

const CHARGES = [
  'usage_charge',
  'subscription_charge',
  'one_time_charges',
  'storage_charge',
  'taxes',
] as const;

/** A bill's charges, in whole smallest units of its currency. */
export type Charges = Readonly<Record<(typeof CHARGES)[number] | 'current_charge_including_tax', number>> & {
  readonly billing_date: string;
};

/** The last month's bill beside the one before: what the difference is, and what it is made of, the most first. */
export function billChange(bills: readonly Charges[]) {
  const months = [...new Set(bills.map(({ billing_date }) => billing_date.slice(0, 7)))].sort();
  const [before, month] = months.slice(-2);
  if (!before || !month) return undefined;
  const sum = (of: string, field: keyof Omit<Charges, 'billing_date'>) =>
    bills.reduce((total, bill) => total + (bill.billing_date.startsWith(of) ? bill[field] : 0), 0);
  const change = (field: keyof Omit<Charges, 'billing_date'>) => sum(month, field) - sum(before, field);
  const reasons = CHARGES.map((charge) => ({ charge, amount: change(charge) }))
    .filter(({ amount }) => amount !== 0)
    .sort((a, b) => Math.abs(b.amount) - Math.abs(a.amount));
  return { before, month, amount: change('current_charge_including_tax'), reasons };
}

/** Says why the last bill is higher or lower. */
export function BillChange({ bills, code }: { bills: readonly Charges[]; code: string }) {
  const say = useMessage();
  const { locale, formatDate, formatList } = useIntl();
  const change = billChange(bills);
  if (!change?.amount) return null;
  const { before, month, amount, reasons } = change;
  const nameOf = (key: string) => formatDate(`${key}-01`, { timeZone: 'UTC', month: 'long' });
  const money = (value: number) => formatAmount(Math.abs(value), { locale, code });
  // A word joiner keeps the sign with its amount at the end of a line.
  const words = reasons.map(
    (reason) =>
      `${say(`invoices.table.column.header.${reason.charge}`)} ${reason.amount > 0 ? '+' : '−'}\u2060${money(reason.amount)}`,
  );
  return (
    <p className="report__note">
      <Text
        id="invoices.change"
        values={{
          month: nameOf(month),
          before: nameOf(before),
          direction: amount > 0 ? 'more' : 'less',
          amount: <b>{money(amount)}</b>,
          reasons: formatList(words, { type: 'unit' }),
        }}
      />
    </p>
  );
}
