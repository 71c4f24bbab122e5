import { sumBy } from 'es-toolkit';
import { type Nothing, Store } from '@/core/dispatcher';
import { Analytics } from '@/session/analytics';
import type { PlanBillingGroup } from './UsageSummariesStore';

/** What the account pays for. */
export interface PurchasedProduct {
  readonly id: number;
  readonly name: string;
  /** A plan, as against an add-on. */
  readonly plan: boolean;
  /** For one cycle, in the currency's smallest unit. */
  readonly billing_amount: number;
  readonly currency?: string;
  readonly billing_group: readonly PlanBillingGroup[];
  readonly subscription_id: number;
  readonly start_billing_date: string;
  readonly end_billing_date: string;
  readonly priority?: number | null;
}
type Products = readonly PurchasedProduct[];

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_PURCHASED_PRODUCTS: { purchasedProducts: Products };
    RECEIVE_PURCHASED_PRODUCTS_ERROR: Nothing;
    DELETE_SUBSCRIPTION: { subscriptionId: number };
  }
}

interface State {
  readonly loaded: boolean;
  readonly products: Products;
}
const NONE: State = { loaded: false, products: [] };
const DAY_MS = 24 * 3600_000;

const isPaid = ({ billing_amount }: PurchasedProduct) => billing_amount > 0;

class PurchasedProductsHeld extends Store<State> {
  protected override handlers = this.handle({
    // The answer is the whole list: a cancelled plan is no longer in it.
    RECEIVE_PURCHASED_PRODUCTS: (state, { purchasedProducts }) => {
      state.loaded = true;
      state.products = purchasedProducts as never;
      Analytics.setUserType(purchasedProducts.some(isPaid) ? 'premium' : 'free');
    },
    RECEIVE_PURCHASED_PRODUCTS_ERROR: (_, __, emit) => emit('ERROR'),
    DELETE_SUBSCRIPTION: (state, { subscriptionId }) => {
      state.products = state.products.filter(({ subscription_id }) => subscription_id !== subscriptionId);
    },
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, NONE),
  });

  #paid: { of: Products; products: Products } = { of: [], products: [] };
  #cycle = () => this.getAll()[0] ?? this.state.products[0];

  loaded = () => this.state.loaded;
  /** Products that cost something. */
  getAll = (): Products => {
    if (this.#paid.of !== this.state.products)
      this.#paid = { of: this.state.products, products: this.state.products.filter(isPaid) };
    return this.#paid.products;
  };
  hasPurchases = () => this.getAll().length > 0;
  analyticsUserType = () => (this.hasPurchases() ? 'premium' : 'free');
  getTotalBillingAmount = () => sumBy([...this.state.products], ({ billing_amount }) => billing_amount);
  getPurchasedProductPriority = (): number | false =>
    this.state.products.find(({ priority }) => priority != null)?.priority ?? false;
  getValidPlan = () => this.state.products.find(({ plan }) => plan);

  getTotalFreePremiumMinutes = ({ billing_group }: Pick<PurchasedProduct, 'billing_group'>) =>
    sumBy([...billing_group], ({ free_usage }) => free_usage);
  /** What a minute costs when the included ones are gone. */
  getOverageRateofFreeUsageMinites = ({ billing_group }: Pick<PurchasedProduct, 'billing_group'>) =>
    billing_group.filter(({ free_usage }) => free_usage > 0).at(-1)?.rate ?? 0;
  hasPremiumMinutes = () =>
    this.state.products.some(({ billing_group }) =>
      billing_group.some(({ free_usage, rate }) => free_usage > 0 || rate > 0),
    );

  /** The billing cycle, in GMT. Without any product it is no date. */
  getStartBillingDate = () => new Date(this.#cycle()?.start_billing_date ?? Number.NaN);
  getEndBillingDate = () => new Date(this.#cycle()?.end_billing_date ?? Number.NaN);
  /** Whole days to the end of the cycle; below 0 when it is over. */
  getRemainingDays = ({ end_billing_date }: Pick<PurchasedProduct, 'end_billing_date'>) =>
    Math.trunc((Date.parse(end_billing_date) - Date.now()) / DAY_MS);
}

export const PurchasedProductsStore = new PurchasedProductsHeld(NONE);
