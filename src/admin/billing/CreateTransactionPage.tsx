import { TYPES_BY_HAND } from '@/core/constants';
import { CreateTransactionForm } from './CreateTransactionForm';

/** What a reseller's administrator writes into the ledger of the company in view. */
export const CreateTransactionPage = () => (
  <CreateTransactionForm
    CREATE_ACCOUNT_TRANSACTION_AVAILABLE_TYPES={TYPES_BY_HAND}
    showPaymentAllocationsTable
  />
);
