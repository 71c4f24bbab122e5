export type { AccountTransaction } from './AccountTransaction';
export { AccountTransactionActions, AccountTransactionsStore } from './AccountTransactions';
export { useIntent } from './useIntent';
