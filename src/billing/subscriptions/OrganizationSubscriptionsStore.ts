/*
 * Keeps lists of subscriptions by organization and announces how billing requests went. Dispatched
 * actions reach the handlers, which either change the lists or only emit an event for listeners.
 * The queries read the same state; those about one organization start from its list, and most of
 * them first narrow it with isCurrent.
 */
import { merge } from 'es-toolkit';
import { type Nothing, Store, type StoreEvents } from '@/core/dispatcher';
import { isCurrent, type OrganizationSubscription } from './OrganizationSubscription';

type Id = number | string;
export type SubscriptionRequestType =
  | 'RECEIVE_ORGANIZATION_SUBSCRIPTIONS'
  | 'CREATE_SUBSCRIPTION'
  | 'UPDATE_SUBSCRIPTION'
  | 'DESTROY_SUBSCRIPTION';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    SUBSCRIPTION_API_REQUEST_STARTING: { requestType: SubscriptionRequestType };
    SUBSCRIPTION_API_REQUEST_DONE: { requestType: SubscriptionRequestType };
    RECEIVE_ORGANIZATION_SUBSCRIPTIONS: {
      organizationID: Id;
      subscriptions: readonly OrganizationSubscription[];
    };
    RECEIVE_ORGANIZATION_SUBSCRIPTIONS_ERROR: Nothing;
    CREATE_SUBSCRIPTION: Nothing;
    CREATE_SUBSCRIPTION_ERROR: { error: unknown };
    UPDATE_SUBSCRIPTION: { organizationID: Id; subscription: OrganizationSubscription };
    UPDATE_SUBSCRIPTION_ERROR: Nothing;
    DESTROY_SUBSCRIPTION: Nothing;
    DESTROY_SUBSCRIPTION_ERROR: Nothing;
    FETCH_SUBSCRIPTION_RELATED_DATA_ERROR: Nothing;
    SUBSCRIBE_INVALID_BILLING_GROUPS: Nothing;
    SUBSCRIBE_INVALID_HOST_LIMIT: Nothing;
    SUBSCRIBE_INVALID_ORGANIZER_LIMIT: Nothing;
  }
}

interface State {
  readonly byOrganization: Readonly<Record<string, readonly OrganizationSubscription[]>>;
}
/**
 * Crosses the four request types with two phases into eight event names without arguments, such as
 * CREATE_SUBSCRIPTION_REQUEST_DONE. A new request type gets its two events here by itself.
 */
type Phases = { [P in `${SubscriptionRequestType}_REQUEST_${'STARTING' | 'DONE'}`]: [] };
interface Events extends StoreEvents, Phases {
  CREATE: [];
  UPDATE: [];
  DELETE: [];
}

/**
 * One shared empty list, so that repeated questions about an organization without a list get the
 * same reference, not a new array that looks like a change.
 */
const NONE: readonly OrganizationSubscription[] = [];

/** What each company has of the catalogue. */
class OrganizationSubscriptions extends Store<State, Events> {
  protected override handlers = this.handle({
    RECEIVE_ORGANIZATION_SUBSCRIPTIONS: ({ byOrganization }, { organizationID, subscriptions }) => {
      // Replaces the whole list, so a subscription that is no longer in the answer goes. The copy
      // keeps a later push out of the payload's array.
      byOrganization[organizationID] = [...subscriptions];
    },
    RECEIVE_ORGANIZATION_SUBSCRIPTIONS_ERROR: (_, __, emit) => emit('ERROR', 'subscriptions.errors.receive'),
    CREATE_SUBSCRIPTION: (_, __, emit) => emit('CREATE'),
    // Passes on the error itself, whereas the other failures send a fixed string; listeners to
    // ERROR must cope with both.
    CREATE_SUBSCRIPTION_ERROR: (_, { error }, emit) => emit('ERROR', error),
    UPDATE_SUBSCRIPTION: ({ byOrganization }, { organizationID, subscription }, emit) => {
      const list = byOrganization[organizationID] ?? [];
      // Puts the list into the state before it is changed; otherwise a push for an organization
      // without one would be lost.
      byOrganization[organizationID] = list;
      const held = list.find(({ id }) => id === subscription.id);
      // Merges deeply into the held object, so fields that the update leaves out keep their
      // values.
      if (held) merge(held, subscription);
      else list.push(subscription);
      emit('UPDATE');
    },
    UPDATE_SUBSCRIPTION_ERROR: (_, __, emit) => emit('ERROR', 'subscriptions.errors.update'),
    SUBSCRIBE_INVALID_BILLING_GROUPS: (_, __, emit) =>
      emit('ERROR', 'add_subscription.invalid_billing_groups'),
    SUBSCRIBE_INVALID_HOST_LIMIT: (_, __, emit) =>
      emit('ERROR', 'add_subscription.invalid_subscription_host_limit'),
    SUBSCRIBE_INVALID_ORGANIZER_LIMIT: (_, __, emit) =>
      emit('ERROR', 'add_subscription.invalid_organizer_limit'),
    DESTROY_SUBSCRIPTION: (_, __, emit) => emit('DELETE'),
    DESTROY_SUBSCRIPTION_ERROR: (_, __, emit) => emit('ERROR', 'subscriptions.errors.destroy'),
    FETCH_SUBSCRIPTION_RELATED_DATA_ERROR: (_, __, emit) => emit('ERROR', 'subscriptions.errors.fetch_data'),
    SUBSCRIPTION_API_REQUEST_STARTING: (_, { requestType }, emit) => emit(`${requestType}_REQUEST_STARTING`),
    SUBSCRIPTION_API_REQUEST_DONE: (_, { requestType }, emit) => emit(`${requestType}_REQUEST_DONE`),
    ACCOUNT_SIGN_OUT: (state) => {
      state.byOrganization = {};
    },
  });

  /**
   * Asks for the key, not for entries: an organization that received an empty list counts as
   * loaded.
   */
  isLoaded = (organization: Id) => organization in this.state.byOrganization;
  all = () => this.state.byOrganization;
  /**
   * Searches all organizations, including subscriptions that are not current. Comparing as strings
   * lets "12" find 12.
   */
  find = (id: Id) =>
    Object.values(this.state.byOrganization)
      .flat()
      .find((one) => String(one.id) === String(id));
  allForOrganization = (organization: Id) => this.state.byOrganization[organization] ?? NONE;
  /**
   * Filters into a new array at each call, so two results are never the same reference.
   */
  getCurrentSubscriptions = (organization: Id) => this.allForOrganization(organization).filter(isCurrent);
  /** A subscription whose payment has failed; suspended ones come first. */
  getUnpaid(organization: Id) {
    // Two searches make the status outrank the position: with Grace Period at index 0 and
    // Suspended at index 1, the second is returned. Without either, the result is undefined.
    const held = this.getCurrentSubscriptions(organization);
    return (
      held.find(({ status }) => status === 'Suspended') ??
      held.find(({ status }) => status === 'Grace Period')
    );
  }
  findByProductId = (organization: Id, product: Id) =>
    this.getCurrentSubscriptions(organization).find(
      ({ product_id }) => String(product_id) === String(product),
    );
  /** The products of its current subscriptions, add-ons too. */
  getSubscribedPlanIDs = (organization: Id) =>
    this.getCurrentSubscriptions(organization).map(({ product_id }) => product_id);
  /** The gigabytes that each subscription brings to all its hosts together. */
  getStorageLimits = (organization: Id) =>
    this.getCurrentSubscriptions(organization).flatMap(
      ({ id, product_name, storage_included, host_limit }) =>
        typeof storage_included === 'number'
          ? [{ id, product_name, storage_limit: storage_included * host_limit }]
          : [],
    );
}

export const OrganizationSubscriptionsStore = new OrganizationSubscriptions({ byOrganization: {} });
