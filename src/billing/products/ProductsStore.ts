/*
 * Holds the catalogue, each product together with the message id for its price, and answers
 * questions about it. Actions come in from the dispatcher; the handlers change the state or pass
 * errors and request phases on as events. What a company has subscribed to isn't kept here: it is
 * looked up in `OrganizationSubscriptionsStore` at each call and matched with the catalogue by id.
 */
import { type Nothing, Store, type StoreEvents } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { OrganizationSubscriptionsStore } from '../subscriptions/OrganizationSubscriptionsStore';
import type { CatalogProduct } from './CatalogProduct';

type RequestType = 'RECEIVE_PRODUCTS' | 'UPDATE_PRODUCT';
/** With the sentence that tells its price. */
export type HeldProduct = CatalogProduct & { readonly price_message: MessageId };

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_PRODUCTS: { products: readonly CatalogProduct[] };
    RECEIVE_PRODUCTS_ERROR: Nothing;
    UPDATE_PRODUCT: { product: CatalogProduct };
    UPDATE_PRODUCT_ERROR: { error: string };
    PRODUCT_API_REQUEST_STARTING: { requestType: RequestType };
    PRODUCT_API_REQUEST_DONE: { requestType: RequestType };
  }
}

interface State {
  readonly products: readonly HeldProduct[];
  readonly loaded: boolean;
}
/**
 * Builds the four event names from the request types, such as `UPDATE_PRODUCT_REQUEST_DONE`. A new
 * request type gets its two events by being added to `RequestType`.
 */
type Phases = { [P in `${RequestType}_REQUEST_${'STARTING' | 'DONE'}`]: [] };
interface Events extends StoreEvents, Phases {
  UPDATE: [];
}

const priceMessage = ({ billing_amount, has_usage_charge, per_user_pricing }: CatalogProduct): MessageId => {
  // Free means neither an amount nor charged minutes. With an amount of 0 and a usage charge, the
  // flat form gives `product.price_message.flat_pricing.plus_usage`.
  if (!billing_amount && !has_usage_charge) return 'product.price_message.free';
  const form = per_user_pricing ? 'per_user_pricing' : 'flat_pricing';
  return has_usage_charge ? `product.price_message.${form}.plus_usage` : `product.price_message.${form}`;
};
const withMessage = (product: CatalogProduct): HeldProduct => ({
  ...product,
  price_message: priceMessage(product),
});

/** The plans and add-ons that companies can be subscribed to, the cheapest first. */
class Products extends Store<State, Events> {
  protected override handlers = this.handle({
    RECEIVE_PRODUCTS: (state, { products }) => {
      // `map` makes a new array first, so sorting in place leaves the action's payload alone.
      const sorted = products.map(withMessage).sort((a, b) => a.billing_amount - b.billing_amount);
      // The cast only gets readonly types past the compiler; it changes nothing at run time.
      state.products = sorted as never;
      state.loaded = true;
    },
    RECEIVE_PRODUCTS_ERROR: (_, __, emit) => emit('ERROR', 'products.errors.receive'),
    UPDATE_PRODUCT: (state, { product }, emit) => {
      const place = state.products.findIndex(({ id }) => id === product.id);
      // A product that isn't held is ignored, without an `UPDATE` event. This is also what happens
      // before the catalogue has arrived.
      if (place < 0) return;
      // The price message is derived again, because a new amount can change it: from 0 to 500
      // without usage charge, "free" becomes "flat_pricing".
      state.products[place] = withMessage(product) as never;
      emit('UPDATE');
    },
    UPDATE_PRODUCT_ERROR: (_, { error }, emit) => emit('ERROR', error),
    // The name is put together at run time and must match a key of `Phases`.
    PRODUCT_API_REQUEST_STARTING: (_, { requestType }, emit) => emit(`${requestType}_REQUEST_STARTING`),
    PRODUCT_API_REQUEST_DONE: (_, { requestType }, emit) => emit(`${requestType}_REQUEST_DONE`),
    // `loaded` goes back too, so an emptied catalogue isn't taken for one that was received empty.
    ACCOUNT_SIGN_OUT: (state) => {
      state.products = [];
      state.loaded = false;
    },
  });

  isLoaded = () => this.state.loaded;
  all = () => this.state.products;
  getSelectOptions = () => this.state.products.map(({ id, name }) => ({ value: id, label: name }));
  /**
   * Takes ids as text as well, for instance from an address: "12" finds product 12. Text that
   * isn't a number becomes NaN, which equals no id, and the result is undefined.
   */
  find = (id: number | string) =>
    this.state.products.find((one) => one.id === Number.parseInt(String(id), 10));
  findBySlug = (slug: string | undefined) => this.state.products.find((one) => one.slug === slug);
  getSubscribedProducts = (organization: number | string) => {
    // The result follows the catalogue's order, not that of the subscriptions, and a subscribed
    // product that the catalogue doesn't hold is missing from it. Before the catalogue is loaded
    // it is empty.
    const ids = new Set(OrganizationSubscriptionsStore.getSubscribedPlanIDs(organization));
    return this.state.products.filter(({ id }) => ids.has(id));
  };
  getSubscribedPlans = (organization: number | string) =>
    this.getSubscribedProducts(organization).filter(({ plan }) => plan);
  getSubscribedAddOns = (organization: number | string) =>
    this.getSubscribedProducts(organization).filter(({ plan }) => !plan);
  isFree = (id: number | string) => {
    const product = this.find(id);
    // An unknown product isn't free: the answer is false until the catalogue holds it. A product
    // at 0 whose minutes are charged isn't free either.
    return product !== undefined && product.billing_amount <= 0 && !product.has_usage_charge;
  };
  getOneTimeChargeProducts = () => this.state.products.filter((product) => product.one_time_charge);
}

export const ProductsStore = new Products({ products: [], loaded: false });
