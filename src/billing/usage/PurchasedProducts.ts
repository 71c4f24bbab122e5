/*
 * Requests the purchased products and turns the outcome into an action. A list, or a 401 read as
 * an empty one, is dispatched as received; other failures become the error action.
 */
import { dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { isRequestError, RequestHelper, settle } from '@/core/requests';
import type { PurchasedProduct } from './PurchasedProductsStore';

const PurchasedProductsServerActions = {
  receivePurchasedProducts: (purchasedProducts: readonly PurchasedProduct[]) =>
    dispatch({ type: 'RECEIVE_PURCHASED_PRODUCTS', purchasedProducts }),
  receivePurchasedProductsError: () => dispatch({ type: 'RECEIVE_PURCHASED_PRODUCTS_ERROR' }),
};

/** Asks what the account pays for. The answer goes to `PurchasedProductsStore`. */
export const PurchasedProducts = {
  getAll: () =>
    settle(() => RequestHelper.getJSON<PurchasedProduct[]>('/purchased_products/'), {
      succeed: PurchasedProductsServerActions.receivePurchasedProducts,
      fail: (_, error) => {
        // Guests have bought nothing.
        if (isRequestError(error, 401)) return PurchasedProductsServerActions.receivePurchasedProducts([]);
        // Only failures other than a 401 get here. The error action leaves the held products as
        // they were, whereas the empty list above replaces them and marks the store as loaded.
        errorReporter.sendError('api/PurchasedProducts#getAll', error);
        return PurchasedProductsServerActions.receivePurchasedProductsError();
      },
    }),
};
