/*
 * Keeps a page of ledger entries in a paginated store and adds one request to the usual resource
 * actions: assigning a payment to a company. That request ends in one of two actions, which the
 * store turns into a success or an error event for whoever waits for the outcome. The module
 * declarations give the shared resource and dispatcher types their entries for this, so names and
 * payloads are checked by the compiler.
 */
import type { Nothing } from '@/core/dispatcher';
import { RequestHelper, settle } from '@/core/requests';
import {
  PaginatedResourceStore,
  ResourceActions,
  ResourceApi,
  ResourceServerActions,
} from '@/core/resources';
import type { AccountTransaction } from './AccountTransaction';

declare module '@/core/resources' {
  interface ListResources {
    ACCOUNT_TRANSACTION: AccountTransaction;
  }
}
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    ACCOUNT_TRANSACTION_ASSIGNED: { transaction: AccountTransaction };
    ACCOUNT_TRANSACTION_NOT_ASSIGNED: Nothing;
  }
}

/**
 * Neither event carries data: listeners read the changed entry from the store.
 */
interface Events extends Record<string, unknown[]> {
  ACCOUNT_TRANSACTION_UPDATE_SUCCESS: [];
  ACCOUNT_TRANSACTION_UPDATE_ERROR: [];
}

/** The page of the ledger that is shown, and what was booked since. */
class AccountTransactions extends PaginatedResourceStore<'ACCOUNT_TRANSACTION', Events> {
  protected override handlers = this.handle({
    ACCOUNT_TRANSACTION_ASSIGNED: (state, { transaction }, emit) => {
      // An entry that isn't on the held page has place -1. It isn't added, but success is still
      // emitted, since the assignment itself went through.
      const place = state.list.findIndex(({ id }) => id === transaction.id);
      if (place >= 0) state.list[place] = transaction;
      emit('ACCOUNT_TRANSACTION_UPDATE_SUCCESS');
    },
    // The list stays as it was, so the payment still shows without its company.
    ACCOUNT_TRANSACTION_NOT_ASSIGNED: (_, __, emit) => emit('ACCOUNT_TRANSACTION_UPDATE_ERROR'),
  });
}
export const AccountTransactionsStore = new AccountTransactions('ACCOUNT_TRANSACTION');

const PATH = '/account_transactions';
const api = new ResourceApi(PATH, new ResourceServerActions('ACCOUNT_TRANSACTION'));

class Actions extends ResourceActions<'ACCOUNT_TRANSACTION'> {
  /** Says whose a payment is that came without a company. */
  assignPaymentToOrganization({
    organization_id,
    transaction_id,
  }: {
    readonly organization_id: number | string;
    readonly transaction_id: number;
  }) {
    // The outcome goes through the same dispatcher as the resource's other server actions.
    const { dispatcher } = api.ServerActions;
    return settle(
      () =>
        RequestHelper.putJSON<AccountTransaction>(`${PATH}/${transaction_id}/organization`, {
          organization_id,
        }),
      {
        // The service's answer is the whole entry, and it takes the place of the old one; nothing
        // is patched locally beforehand.
        succeed: (transaction) => dispatcher.dispatch({ type: 'ACCOUNT_TRANSACTION_ASSIGNED', transaction }),
        fail: () => dispatcher.dispatch({ type: 'ACCOUNT_TRANSACTION_NOT_ASSIGNED' }),
      },
    );
  }
}

/**
 * `create` books something. What moves money names its intent (`useIntent`), and is done once however often it is
 * sent.
 */
export const AccountTransactionActions = new Actions(api, 'ACCOUNT_TRANSACTION');
