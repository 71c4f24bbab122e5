/*
 * Turns entries of the ledger into what the people of a company get to see: a row for their list
 * of transactions, or a receipt as an HTML table. The receipt is built from such a row, so both
 * show the same tax and plan. Payments stand in the ledger as negative amounts, and the sign is
 * turned round here for reading. Nothing is written.
 */
import type { BillingTransaction } from '../../../../src/billing/transactions/BillingTransactions';
import { AccountTransactionType as T } from '../../../../src/core/constants/billing';
import { escaped } from '../../../ground/plainPage';
import type { Service } from '../../../ground/service';
import { type Language, wordsFor } from '../../../mails';
import type { LedgerEntry } from './Ledger';
import { longDay, money, say } from './sheetText';

/** What the panel "Transactions" lists: money that has moved, either way, and credits. */
export const MOVED = [T.PAYMENT, T.REFUND, T.CREDIT];

/** The part of a payment that was tax: as much of it as of its invoice. */
function taxIn({ tables }: Service, { transaction_type, amount, billing_account_invoice_id }: LedgerEntry) {
  const invoice = billing_account_invoice_id ? tables.invoices.get(billing_account_invoice_id) : undefined;
  // This also keeps the division below from a total of zero.
  if (transaction_type !== T.PAYMENT || !invoice?.current_charge_including_tax) return 0;
  const { taxes, current_charge_including_tax: all } = invoice;
  // A payment of 5650 on an invoice of 11300 with 1300 of tax holds 5650 × 1300 / 11300 = 650. One
  // of 22600 would come to 2600, so the invoice's own tax is the ceiling.
  return Math.min(Math.round((-amount * taxes) / all), taxes);
}

/** What the invoice was for that a payment has paid, in the first place. */
const planOn = ({ tables }: Service, billing_account_invoice_id: number | null) =>
  billing_account_invoice_id !== null &&
  tables.transactions.find({ billing_account_invoice_id, transaction_type: T.SUBSCRIPTION_CHARGE })[0]?.item;

export function ownTransaction(service: Service, entry: LedgerEntry, language: Language): BillingTransaction {
  const { id, transaction_type, amount, currency, created_at, billing_account_invoice_id } = entry;
  const isCredit = transaction_type === T.CREDIT;
  const plan = transaction_type === T.PAYMENT && planOn(service, billing_account_invoice_id);
  // A refund is positive in the ledger and so shows as a negative payment. A credit fills its own
  // column and leaves the payment at 0.
  return {
    id,
    payment_date: created_at,
    txn_type: transaction_type === T.REFUND ? 'Refund' : isCredit ? 'service_credit' : 'payment',
    payment_amount: isCredit ? 0 : -amount,
    service_credit_amount: isCredit ? -amount : 0,
    promotional_credit_amount: 0,
    tax: taxIn(service, entry),
    currency,
    'has_invoice?': transaction_type === T.PAYMENT && billing_account_invoice_id !== null,
    subscription: plan ? { product: { name: plan } } : null,
    description: say(entry.description, {}, language),
  };
}

/** The receipt as a page of its own. */
export function receiptBody(service: Service, entry: LedgerEntry, language: Language): string {
  const own = ownTransaction(service, entry, language);
  const amount = (value: number) => money(value, entry.currency, language);
  const { receipt } = wordsFor(service, { language });
  // The first amount is the payment less its tax, so it and the tax add up to what was paid.
  const lines: [string, string][] = [
    [receipt.date, longDay(entry.created_at, language)],
    [receipt.invoice, entry.billing_account_invoice_number ?? ''],
    [own.subscription?.product.name ?? own.description ?? '', amount(own.payment_amount - own.tax)],
    [receipt.tax, amount(own.tax)],
    [receipt.paid, amount(own.payment_amount)],
  ];
  // The filter looks at the finished text: a payment without an invoice number loses that row.
  return `    <table>${lines
    .filter(([, value]) => value)
    .map(([name, value]) => `<tr><th>${escaped(name)}</th><td>${escaped(value)}</td></tr>`)
    .join('')}</table>`;
}
