/*
 * Loads the signed-in person's subscriptions and holds them for the session.
 * `AccountSubscriptionActions.getAll` makes the request and dispatches its result, and the store,
 * which makes no requests itself, takes the list from that action. Signing out puts it back to its
 * initial state.
 */
import { dispatch, type Nothing, Store } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestHelper, settle } from '@/core/requests';
import type { OrganizationSubscription } from '../subscriptions';

/** What the signed-in person has of the catalogue. */
export interface AccountSubscription
  extends Pick<OrganizationSubscription, 'id' | 'product_id' | 'plan' | 'free' | 'status'> {
  /** Names the product. */
  readonly product_slug: string;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_SUBSCRIPTIONS: { subscriptions: readonly AccountSubscription[] };
    RECEIVE_SUBSCRIPTIONS_ERROR: Nothing;
  }
}

interface State {
  readonly subscriptions: readonly AccountSubscription[];
  /**
   * Tells an empty answer from no answer yet: both have an empty list, but only the first has true
   * here.
   */
  readonly loaded: boolean;
}

class AccountSubscriptions extends Store<State> {
  protected override handlers = this.handle({
    // The whole list takes the place of the old one, so that what has ended doesn't stay.
    RECEIVE_SUBSCRIPTIONS: (state, { subscriptions }) => {
      // A copy, so that the store's array isn't the one in the payload.
      state.subscriptions = [...subscriptions];
      state.loaded = true;
    },
    // Neither the list nor `loaded` is touched, so what an earlier answer brought stays readable.
    RECEIVE_SUBSCRIPTIONS_ERROR: (_, __, emit) => emit('ERROR', 'errors.subscription.receive_error'),
    ACCOUNT_SIGN_OUT: (state) => {
      state.subscriptions = [];
      state.loaded = false;
    },
  });

  getAll = () => this.state.subscriptions;
  loaded = () => this.state.loaded;
  /**
   * The first plan in the order of the answer, or undefined where there are only add-ons or
   * nothing.
   */
  getValidPlan = () => this.state.subscriptions.find(({ plan }) => plan);
}
export const AccountSubscriptionsStore = new AccountSubscriptions({ subscriptions: [], loaded: false });

export const AccountSubscriptionActions = {
  getAll: () =>
    settle(() => RequestHelper.getJSON<AccountSubscription[]>('/subscriptions/'), {
      succeed: (subscriptions) => dispatch({ type: 'RECEIVE_SUBSCRIPTIONS', subscriptions }),
      // The store's listeners get a message id; the error itself goes to the reporter only.
      fail(_, error) {
        dispatch({ type: 'RECEIVE_SUBSCRIPTIONS_ERROR' });
        errorReporter.sendError('api/subscription#getAll', error);
      },
    }),
};
