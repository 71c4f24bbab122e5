import {
  type AccountTransactionPaymentType,
  AccountTransactionType,
} from '../../../../src/core/constants/billing';
import type { Service } from '../../../ground/service';

declare module '../../../ground/area' {
  interface Tables {
    transactions: LedgerEntry;
    invoices: Invoice;
    paymentAllocations: Allocation;
  }
}

/** One line of a company's ledger. Above 0 is what the company owes, below 0 what takes away from it. */
export interface LedgerEntry {
  id: number;
  /** Null: a payment that the reseller has received, and nobody has said whose it is. */
  organization_id: number | null;
  transaction_type: AccountTransactionType;
  /** In the currency's smallest unit, as every amount here. */
  amount: number;
  currency: string;
  created_at: string;
  /** A message id. */
  description: string;
  note: string;
  /** What the card company calls it. */
  gateway_txn_id: string | null;
  /** The last digits of the card that paid. Older entries don't say. */
  card_last4?: string;
  billing_account_invoice_id: number | null;
  billing_account_invoice_number: string | null;
  host_limit: number | null;
  /** Whether each host of a subscription costs the same. Older entries don't say. */
  is_per_user?: boolean;
  /** A minute's price in the smallest unit, with a tenth, where the entry is about usage. */
  rate: number | null;
  quantity: number | null;
  free_quantity: number | null;
  cheque_transaction_id: string;
  account_deposited: string;
  payment_type: AccountTransactionPaymentType | null;
  /** What an invoice calls it: a plan, a group of numbers, a tax. */
  item: string;
  /** The rate of a tax, in percent. */
  tax_rate: number | null;
  /** The payment that a refund gives back. */
  refunded_transaction_id: number | null;
}

/** One month's bill, with the figures as they were when it was made. */
export interface Invoice {
  id: number;
  number: string;
  billing_date: string;
  /** From here on the payments and credits are counted that stand on it. */
  since: string;
  organization_id: number;
  customer_id: string;
  package_code: string;
  currency: string;
  subscription_charge: number;
  usage_charge: number;
  one_time_charges: number;
  storage_charge: number;
  taxes: number;
  current_charge_including_tax: number;
  /** The balance before: the client spells it so. */
  pervious: number;
  credits: number;
  debits: number;
  payments: number;
  current: number;
  payment_allocated: number;
  promocode: string;
  discount: number | null;
  automatic_billing: boolean;
}

/** The part of a payment that is for one invoice. What a refund takes back again stands below 0. */
export interface Allocation {
  id: number;
  organization_id: number;
  invoice_id: number;
  /** The invoice's. */
  number: string;
  /** The payment, or the refund. */
  account_transaction_id: number;
  payment_id: number;
  amount: number;
  currency: string;
}

const T = AccountTransactionType;
const NAMES = Object.fromEntries(
  Object.entries(T).map(([name, type]) => [type, name.toLowerCase()]),
) as Record<AccountTransactionType, string>;

export type NewEntry = Pick<LedgerEntry, 'organization_id' | 'transaction_type' | 'amount' | 'currency'> &
  Partial<LedgerEntry>;

export const ledgerEntry = (id: number, entry: NewEntry): LedgerEntry => ({
  created_at: new Date().toISOString(),
  description: `account_transaction.${NAMES[entry.transaction_type]}.description.default`,
  note: '',
  gateway_txn_id: null,
  billing_account_invoice_id: null,
  billing_account_invoice_number: null,
  host_limit: null,
  rate: null,
  quantity: null,
  free_quantity: null,
  cheque_transaction_id: '',
  account_deposited: '',
  payment_type: null,
  item: '',
  tax_rate: null,
  refunded_transaction_id: null,
  ...entry,
  id,
});

/** Ledgers, invoices and allocations count on, so that the newest has the highest number. */
export const nextId = (table: { last(): { id: number } | undefined }) => (table.last()?.id ?? 0) + 1;

/** Puts something into the ledger. The next invoice takes what is a charge and stands on none. */
export const book = ({ tables }: Pick<Service, 'tables'>, entry: NewEntry): LedgerEntry =>
  tables.transactions.put(ledgerEntry(nextId(tables.transactions), entry));

/** What a company owes. A failed payment has moved nothing. */
export const balanceOf = ({ tables }: Pick<Service, 'tables'>, organization_id: number): number =>
  tables.transactions
    .sums('amount', 'organization_id', { organization_id, transaction_type: { not: T.FAILED_PAYMENT } })
    .get(organization_id) ?? 0;
