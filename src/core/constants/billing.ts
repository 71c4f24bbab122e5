import type { ValueOf } from './ValueOf';

/** Message ids of the transaction types, by code. */
export const ACCOUNT_TRANSACTION_TYPES = [
  'account_transaction_types.subscription_charge',
  'account_transaction_types.usage_charge',
  'account_transaction_types.credit',
  'account_transaction_types.refund',
  'account_transaction_types.other_debit',
  'account_transaction_types.tax',
  'account_transaction_types.payment',
  'account_transaction_types.failed_payment',
  'account_transaction_types.one_time_charge',
  'account_transaction_types.storage_charge',
] as const;

/** The codes that the code asks for by name. */
export const AccountTransactionType = {
  USAGE_CHARGE: 1,
  REFUND: 3,
  PAYMENT: 6,
  ONE_TIME_CHARGE: 8,
} as const;
export type AccountTransactionType = ValueOf<typeof AccountTransactionType>;

/** Message ids of the ways to pay, by code. */
export const ACCOUNT_TRANSACTION_PAYMENT_TYPES = [
  'account_transaction_payment_types.cheque',
  'account_transaction_payment_types.eft',
  'account_transaction_payment_types.other',
  'account_transaction_payment_types.ach',
  'account_transaction_payment_types.cc',
  'account_transaction_payment_types.wire',
] as const;

/** The first is the default. */
export const CURRENCIES = [
  { value: 0, label: 'usd' },
  { value: 1, label: 'cad' },
] as const;
