import { dispatch, type Nothing, Store } from '@/core/dispatcher';
import { RequestHelper, settle } from '@/core/requests';

/** What was paid, paid back or credited, as the service tells it. */
export interface BillingTransaction {
  readonly id: number;
  /** In UTC. */
  readonly payment_date: string;
  /** "Refund", "service_credit" and "promotional_credit"; all else are charges. */
  readonly txn_type: string;
  readonly payment_amount: number;
  readonly service_credit_amount: number;
  readonly promotional_credit_amount: number;
  readonly tax: number;
  readonly currency: string;
  readonly 'has_invoice?': boolean;
  readonly subscription?: { readonly product: { readonly name: string } } | null;
  /** Says what it was for, where there is no subscription. */
  readonly description?: string | null;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_TRANSACTIONS: { transactions: readonly BillingTransaction[] };
    RECEIVE_TRANSACTIONS_ERROR: Nothing;
  }
}

interface State {
  readonly transactions: readonly BillingTransaction[];
}

/** The payments of the signed-in person. Each reading replaces the list, and ends with CHANGE or ERROR. */
class BillingTransactions extends Store<State> {
  protected override handlers = this.handle({
    RECEIVE_TRANSACTIONS: (state, { transactions }) => {
      state.transactions = transactions as BillingTransaction[];
    },
    RECEIVE_TRANSACTIONS_ERROR: (_, __, emit) => emit('ERROR'),
    ACCOUNT_SIGN_OUT: (state) => {
      state.transactions = [];
    },
  });
  all = () => this.state.transactions;
}

export const BillingTransactionsStore = new BillingTransactions({ transactions: [] });

const receiveTransactions = (transactions: readonly BillingTransaction[]): void =>
  dispatch({ type: 'RECEIVE_TRANSACTIONS', transactions });
const receiveTransactionsError = (): void => dispatch({ type: 'RECEIVE_TRANSACTIONS_ERROR' });

export const fetchBillingTransactions = () =>
  settle(
    () => RequestHelper.getJSON<readonly BillingTransaction[]>('/billing_transactions/?include_product=true'),
    { succeed: receiveTransactions, fail: receiveTransactionsError },
  );
