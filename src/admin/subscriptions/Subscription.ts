/*
 * Reads and changes companies' subscriptions on the service and tells the stores by dispatching
 * actions. Creating and updating first check the wish, and every successful change is followed by
 * a fresh read of the data that depends on it. Creating takes two steps: the request is posted,
 * then the company's channel reports whether the setup worked. For that report to arrive, the
 * channel has to be subscribed to; otherwise a time limit ends the wait.
 */
import { BillingAccountAPI } from '@/billing/accounts';
import { BillingGroupActions } from '@/billing/billing-groups';
import { ProductActions } from '@/billing/products';
import {
  type OrganizationSubscription,
  type SubscriptionRequestType,
  SubscriptionsChannel,
} from '@/billing/subscriptions';
import { dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { FeatureActions } from '@/core/features';
import { deleteOnce, type Failure, type Outcome, RequestHelper, refusalOf, settle } from '@/core/requests';
import { User } from '../users/data';
import { validateSubscription } from './validateSubscription';

const PATH = '/organization_subscriptions';

/** Free minutes and price a minute, by group of dial-in numbers. */
export type GroupTerms = Readonly<Record<string, { readonly free_usage: number; readonly rate: number }>>;

/**
 * Sent to the service as it stands, both to create and to update. An update also needs the id,
 * which becomes part of the path.
 */
export interface SubscriptionWish {
  readonly id?: number;
  readonly organization_id: number;
  readonly product_id?: number;
  readonly host_limit?: number;
  readonly billing_period?: 'Monthly' | 'Yearly';
  readonly promo_code?: string;
  readonly billing_groups?: GroupTerms;
}

/** How long the channel may be silent before the list itself is asked what became of a new subscription. */
const SILENCE_MS = 10_000;

/**
 * Gives back a function, as settle takes callbacks; create calls the result itself, because its
 * work goes on after the post has settled.
 */
const starting = (requestType: SubscriptionRequestType) => () =>
  dispatch({ type: 'SUBSCRIPTION_API_REQUEST_STARTING', requestType });
const done = (requestType: SubscriptionRequestType) => () =>
  dispatch({ type: 'SUBSCRIPTION_API_REQUEST_DONE', requestType });

const read = (organization_id: number) =>
  RequestHelper.getJSON<OrganizationSubscription[]>(PATH, { organization_id });
const receive = (organizationID: number, subscriptions: readonly OrganizationSubscription[]) =>
  dispatch({ type: 'RECEIVE_ORGANIZATION_SUBSCRIPTIONS', organizationID, subscriptions });

/** What a change of a company's subscriptions changes besides. */
async function fetchSubscriptionRelatedData(organization_id: number): Promise<void> {
  const query = { organization_id };
  try {
    // Only the subscriptions are taken from the results. If any of these requests fails,
    // Promise.all rejects and the subscriptions just read aren't dispatched either.
    const [subscriptions] = await Promise.all([
      read(organization_id),
      ProductActions.getAll(query),
      BillingAccountAPI.index(query),
      BillingGroupActions.index(query),
      FeatureActions.index(query),
      User.getCounts(organization_id),
    ]);
    receive(organization_id, subscriptions);
  } catch (error) {
    // The error ends here, so a change that the service has accepted still counts as a success
    // when reading afterwards fails.
    errorReporter.sendError('api/Subscription#fetchData', error);
    dispatch({ type: 'FETCH_SUBSCRIPTION_RELATED_DATA_ERROR' });
  }
}

/**
 * The keys are also the action types that refuse dispatches, so a new outcome of the validation
 * needs an entry here.
 */
const REFUSALS = {
  SUBSCRIBE_INVALID_BILLING_GROUPS: 'add_subscription.invalid_billing_groups',
  SUBSCRIBE_INVALID_HOST_LIMIT: 'add_subscription.invalid_subscription_host_limit',
} as const;

/** Says why nothing is sent, if so. */
function refuse(wish: SubscriptionWish): { error: Failure } | undefined {
  // Undefined means that the wish may be sent. Otherwise the stores get the action and the caller
  // the message, without any request.
  const type = validateSubscription(wish);
  if (!type) return undefined;
  dispatch({ type });
  return { error: REFUSALS[type] };
}

/** The service says on the company's channel what came of a new subscription. */
function wordOf(company: number) {
  // Replaced at once, since a promise runs its executor synchronously; the listeners below
  // therefore have the real function.
  let tell: (error?: unknown) => void = () => {};
  // Settles once: the first word or the time limit counts, and later calls of tell change nothing.
  const word = new Promise<unknown>((resolve) => {
    tell = resolve;
  });
  // The listening begins when wordOf is called, not in heard, so a word that comes before the post
  // is answered is kept in the promise. Events about other companies are passed over.
  const ends = [
    SubscriptionsChannel.listen('SUBSCRIPTION_SIGNUP_DONE', ({ organization_id }) => {
      if (organization_id === company) tell();
    }),
    SubscriptionsChannel.listen('SUBSCRIPTION_SIGNUP_ERROR', ({ organization_id, error }) => {
      if (organization_id === company) tell(error);
    }),
  ];
  return {
    /** The error, if it failed. */
    async heard() {
      // The timer calls tell without an argument, so after 10 seconds of silence the result is
      // undefined, the same as for success. The time runs from the call of heard, not from the
      // post.
      const timer = setTimeout(tell, SILENCE_MS);
      const error = await word;
      clearTimeout(timer);
      return error;
    },
    end() {
      // Has to be called once the wait is over, or the listeners stay on the channel with each
      // attempt.
      for (const end of ends) end();
    },
  };
}

// Set up once, when the module loads, so changes reported on the channel reach the stores without
// a request from here.
SubscriptionsChannel.on('UPDATE', ({ organization_id, data }) =>
  dispatch({ type: 'UPDATE_SUBSCRIPTION', organizationID: organization_id, subscription: data }),
);

/** What companies have of the catalogue. Changes are for the reseller's administrators. */
export const Subscription = {
  subscribe: (account_token: string, organization_id: number) =>
    SubscriptionsChannel.subscribe({ account_token, organization_id }),
  unsubscribe: () => SubscriptionsChannel.unsubscribe(),

  // Reads the subscriptions alone, without the products, accounts, features and counts that are
  // read after a change.
  getAll: (organization_id: number) =>
    settle(() => read(organization_id), {
      starting: starting('RECEIVE_ORGANIZATION_SUBSCRIPTIONS'),
      succeed: (subscriptions) => receive(organization_id, subscriptions),
      fail(_, error) {
        errorReporter.sendError('api/Subscription#getAll', error);
        dispatch({ type: 'RECEIVE_ORGANIZATION_SUBSCRIPTIONS_ERROR' });
      },
      done: done('RECEIVE_ORGANIZATION_SUBSCRIPTIONS'),
    }),

  /** Ends when the subscription has been set up, which the service says on the channel. */
  async create(wish: SubscriptionWish): Promise<Outcome> {
    // A refused wish returns before the listeners and the starting action, so there is nothing to
    // end for it.
    const refusal = refuse(wish);
    if (refusal) return refusal;
    const { organization_id } = wish;
    // Must come before the post, as the service may report on the channel before it answers the
    // request.
    const word = wordOf(organization_id);
    starting('CREATE_SUBSCRIPTION')();
    try {
      const answer = await settle(() => RequestHelper.postJSON<{ id: number }>(PATH, wish), {
        fail(_, error) {
          errorReporter.sendError('api/Subscription#create', error);
          dispatch({ type: 'CREATE_SUBSCRIPTION_ERROR', error });
        },
      });
      // A post that failed brings no word on the channel, so there is no waiting. The block below
      // still runs.
      if (answer.error) return answer;
      const error = await word.heard();
      if (error) {
        dispatch({ type: 'CREATE_SUBSCRIPTION_ERROR', error });
        // The channel's error may be a message already; anything else is turned into one by
        // refusalOf.
        return { error: typeof error === 'string' ? error : refusalOf(error) };
      }
      dispatch({ type: 'CREATE_SUBSCRIPTION' });
      await fetchSubscriptionRelatedData(organization_id);
      return answer;
    } finally {
      // Runs on success, failure and exceptions alike, so that no listener is left and each
      // starting action gets its done.
      word.end();
      done('CREATE_SUBSCRIPTION')();
    }
  },

  async update(wish: SubscriptionWish & { readonly id: number }): Promise<Outcome> {
    const refusal = refuse(wish);
    if (refusal) return refusal;
    const { id, organization_id } = wish;
    return settle(() => RequestHelper.putJSON<OrganizationSubscription>(`${PATH}/${id}`, wish), {
      starting: starting('UPDATE_SUBSCRIPTION'),
      // The answer goes to the stores first, so the changed subscription shows before the slower
      // read of everything related.
      async succeed(subscription) {
        dispatch({ type: 'UPDATE_SUBSCRIPTION', organizationID: organization_id, subscription });
        await fetchSubscriptionRelatedData(organization_id);
      },
      fail(_, error) {
        errorReporter.sendError('api/Subscription#update', error);
        dispatch({ type: 'UPDATE_SUBSCRIPTION_ERROR' });
      },
      done: done('UPDATE_SUBSCRIPTION'),
    });
  },

  destroy: (organization_id: number, id: number): Promise<Outcome> =>
    settle(() => deleteOnce(`${PATH}/${id}?organization_id=${organization_id}`), {
      starting: starting('DESTROY_SUBSCRIPTION'),
      // The action names no subscription; the list without it comes with the read that follows.
      async succeed() {
        dispatch({ type: 'DESTROY_SUBSCRIPTION' });
        await fetchSubscriptionRelatedData(organization_id);
      },
      fail(_, error) {
        errorReporter.sendError('api/Subscription#destroy', error);
        dispatch({ type: 'DESTROY_SUBSCRIPTION_ERROR' });
      },
      done: done('DESTROY_SUBSCRIPTION'),
    }),
};
