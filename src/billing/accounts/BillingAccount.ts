import { errorReporter, messageOf } from '@/core/errors';
import { isRequestError, type Outcome, refusalOf, refusalText } from '@/core/requests';
import {
  type RecordId,
  ResourceActions,
  ResourceApi,
  ResourceListStore,
  ResourceServerActions,
} from '@/core/resources';

/** How a company pays, and what it owes. */
export interface BillingAccount {
  readonly id: number;
  readonly organization_id: number;
  readonly currency: string;
  /** The currencies in which the company could be billed: the catalogue has prices in them. */
  readonly currencies?: readonly string[];
  /** The card on file is charged by itself; otherwise invoices are sent. */
  readonly automatic_billing: boolean;
  readonly organizer_limit: number | null;
  readonly organizer_limit_locked: boolean;
  /** The amount due, in the currency's smallest unit; below 0 is money to spare. */
  readonly current_balance: number;
}

declare module '@/core/resources' {
  interface ListResources {
    BILLING_ACCOUNT: BillingAccount;
  }
}

const PATH = '/billing_account';
const BILLED_ALREADY = 'payment_method.change_currency_not_allowed';

class Api extends ResourceApi<'BILLING_ACCOUNT'> {
  override update(id: RecordId, attributes: object): Promise<Outcome<BillingAccount>> {
    return super.update(id, attributes, {
      // The service names the text instead of saying it.
      reason: (error) => (messageOf(error) === BILLED_ALREADY ? BILLED_ALREADY : refusalOf(error)),
      onFailure: (error) => {
        const message = messageOf(error);
        if (!isRequestError(error, 422) && message !== BILLED_ALREADY)
          errorReporter.sendError(`${PATH}#update`, error);
        this.ServerActions.updateError(message === BILLED_ALREADY ? message : refusalText(error));
      },
    });
  }
}
export const BillingAccountAPI = new Api(PATH, new ResourceServerActions('BILLING_ACCOUNT'));
export const BillingAccountActions = new ResourceActions(BillingAccountAPI, 'BILLING_ACCOUNT');

class BillingAccounts extends ResourceListStore<'BILLING_ACCOUNT'> {
  /** What to say about a new host limit, by how much it changes the bill. */
  getUserLimitWarningMessage = (change: number) =>
    change < 0 ? 'user_limit.new_value_warning.decrease' : 'user_limit.new_value_warning.increase';
}
export const BillingAccountStore = new BillingAccounts('BILLING_ACCOUNT');
