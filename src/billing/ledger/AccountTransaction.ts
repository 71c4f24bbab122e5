import type { AccountTransactionPaymentType, AccountTransactionType } from '@/core/constants';

/**
 * One entry of a company's ledger. Amounts count the currency's smallest unit: above 0 is what the company owes,
 * below 0 what takes away from it.
 */
export interface AccountTransaction {
  readonly id: number;
  /** The company; null while a reseller has received a payment and hasn't said whose it is. */
  readonly organization_id: number | null;
  readonly organization_name?: string | null;
  readonly transaction_type: AccountTransactionType;
  readonly amount: number;
  readonly currency: string;
  readonly created_at: string;
  /** A message id. */
  readonly description: string;
  /** What it was for: a plan, a group of dial-in numbers. */
  readonly item?: string | null;
  readonly note?: string | null;
  /** What the card company calls it. */
  readonly gateway_txn_id?: string | null;
  /** The last digits of the card that paid. Older entries don't say. */
  readonly card_last4?: string | null;
  readonly billing_account_invoice_id?: number | null;
  readonly billing_account_invoice_number?: string | null;
  readonly host_limit?: number | null;
  readonly organizer_limit?: number | null;
  /** The price a minute of a usage charge, with one digit more than the currency has, and its minutes. */
  readonly rate?: number | null;
  readonly quantity?: number | null;
  readonly free_quantity?: number | null;
  readonly cheque_transaction_id?: string | null;
  readonly account_deposited?: string | null;
  readonly payment_type?: AccountTransactionPaymentType | null;
}
