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

export const AccountTransactionType = {
  SUBSCRIPTION_CHARGE: 0,
  USAGE_CHARGE: 1,
  CREDIT: 2,
  REFUND: 3,
  OTHER_DEBIT: 4,
  TAX: 5,
  PAYMENT: 6,
  FAILED_PAYMENT: 7,
  ONE_TIME_CHARGE: 8,
  STORAGE_CHARGE: 9,
} as const;
export type AccountTransactionType = ValueOf<typeof AccountTransactionType>;

/** What an administrator may put into the ledger by hand. */
export const TYPES_BY_HAND: readonly AccountTransactionType[] = [
  AccountTransactionType.CREDIT,
  AccountTransactionType.OTHER_DEBIT,
  AccountTransactionType.PAYMENT,
];

/** Message ids of the ways to pay, by code. */
export const ACCOUNT_TRANSACTION_PAYMENT_TYPES = [
  'account_transaction_payment_types.cheque',
  'account_transaction_payment_types.eft',
  'account_transaction_payment_types.other',
  'account_transaction_payment_types.ach',
  'account_transaction_payment_types.cc',
  'account_transaction_payment_types.wire',
] as const;

export const AccountTransactionPaymentType = { CHEQUE: 0, EFT: 1, OTHER: 2, ACH: 3, CC: 4, WIRE: 5 } as const;
export type AccountTransactionPaymentType = ValueOf<typeof AccountTransactionPaymentType>;

/** The first is the default. */
export const CURRENCIES = [
  { value: 0, label: 'usd' },
  { value: 1, label: 'cad' },
] as const;

/** In which currencies a company can be billed. */
export const BILLING_CURRENCIES = ['usd', 'cad', 'gbp', 'eur', 'inr', 'dkk'] as const;
