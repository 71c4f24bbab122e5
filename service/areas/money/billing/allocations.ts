import { groupBy } from 'es-toolkit';
import { AccountTransactionType as T } from '../../../../src/core/constants/billing';
import type { Service } from '../../../ground/service';
import { type LedgerEntry, nextId } from './Ledger';

type Books = Pick<Service, 'tables'>;

export const total = (parts: readonly { amount: number }[]) =>
  parts.reduce((sum, { amount }) => sum + amount, 0);

/** What is left of a payment or a credit: neither put to an invoice nor given back. */
function leftOf({ tables }: Books, { id, amount }: LedgerEntry): number {
  const given = total(tables.transactions.find({ refunded_transaction_id: id }));
  return -amount - given - total(tables.paymentAllocations.find({ payment_id: id }));
}

/** Puts a payment or a credit to the invoices that are still open, the oldest first, or to those that are named. */
export function allocate(
  service: Books,
  payment: LedgerEntry,
  named?: readonly { invoice_id: number; amount: number }[],
): LedgerEntry {
  const { tables } = service;
  let left = leftOf(service, payment);
  const wishes =
    named ??
    tables.invoices
      .find({ organization_id: payment.organization_id! }, { order: 'billing_date' })
      .map(({ id, current_charge_including_tax, payment_allocated }) => ({
        invoice_id: id,
        amount: current_charge_including_tax - payment_allocated,
      }));
  let first: number | undefined;
  for (const { invoice_id, amount } of wishes) {
    const part = Math.min(amount, left);
    if (part <= 0) continue;
    putPart(service, invoice_id, part, payment.id, payment.id);
    first ??= invoice_id;
    left -= part;
  }
  const invoice = first === undefined ? undefined : tables.invoices.get(first);
  if (!invoice || payment.billing_account_invoice_id !== null) return payment;
  return tables.transactions.put({
    ...payment,
    billing_account_invoice_id: invoice.id,
    billing_account_invoice_number: invoice.number,
  });
}

/** Puts to open invoices what was paid or credited and lies there still: before a new one came, for instance. */
export function allocateAhead(service: Books, organization_id: number): void {
  const ahead = service.tables.transactions.find(
    { organization_id, transaction_type: [T.PAYMENT, T.CREDIT] },
    { order: 'created_at' },
  );
  for (const entry of ahead) if (leftOf(service, entry) > 0) allocate(service, entry);
}

/** What was given back pays no invoice any more. */
export function takeBack(service: Books, payment: LedgerEntry, refund: LedgerEntry): void {
  const parts = service.tables.paymentAllocations.find({ payment_id: payment.id }, { order: '-id' });
  let tooMuch = -leftOf(service, payment);
  for (const own of Object.values(groupBy(parts, ({ invoice_id }) => invoice_id)).reverse()) {
    const part = Math.min(total(own), tooMuch);
    if (part <= 0) continue;
    putPart(service, own[0]!.invoice_id, -part, refund.id, payment.id);
    tooMuch -= part;
  }
}

function putPart(
  { tables }: Books,
  invoice_id: number,
  amount: number,
  account_transaction_id: number,
  payment_id: number,
): void {
  const { number, organization_id, currency, payment_allocated } = tables.invoices.get(invoice_id)!;
  tables.invoices.change(invoice_id, { payment_allocated: payment_allocated + amount });
  tables.paymentAllocations.put({
    id: nextId(tables.paymentAllocations),
    organization_id,
    invoice_id,
    number,
    account_transaction_id,
    payment_id,
    amount,
    currency,
  });
}
