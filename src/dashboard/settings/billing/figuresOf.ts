import type { BillingTransaction } from '@/billing/transactions';

type Amounts = Pick<
  BillingTransaction,
  'txn_type' | 'payment_amount' | 'service_credit_amount' | 'promotional_credit_amount' | 'tax'
>;
const CREDITS = ['service_credit', 'promotional_credit'];

/** What a payment is made of. Credits are paid by nobody: there the amount takes away. */
export function figuresOf(transaction: Amounts) {
  const { payment_amount, service_credit_amount, promotional_credit_amount, tax, txn_type } = transaction;
  const credit = service_credit_amount + promotional_credit_amount;
  const total = credit + payment_amount;
  const paid = CREDITS.includes(txn_type) ? 0 - payment_amount : payment_amount;
  return { subtotal: total - tax, tax, total, credit, paid };
}
