export {
  type BillingTransaction,
  BillingTransactionsStore,
  fetchBillingTransactions,
} from './BillingTransactions';
