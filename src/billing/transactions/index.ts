export {
  type BillingTransaction,
  BillingTransactionsStore,
  fetchBillingTransactions,
  receiveTransactions,
  receiveTransactionsError,
} from './BillingTransactions';
