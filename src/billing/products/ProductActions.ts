/*
 * Reads the catalogue and changes single products, reporting each step through dispatched actions
 * that `ProductsStore` handles. Both requests are framed by a starting and a done action with the
 * same `requestType`, so that listeners can follow them separately. The results also come back to
 * the caller as the outcome of `settle`.
 */
import { dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { type Outcome, RequestHelper, settle } from '@/core/requests';
import type { CatalogProduct } from './CatalogProduct';
import './ProductsStore';

const PATH = '/organization_products';

/**
 * The id says which product; the other two fields may be left out, and only what is given is sent.
 */
export type ProductChanges = Pick<CatalogProduct, 'id'> &
  Partial<Pick<CatalogProduct, 'post_subscribe_url' | 'billing_amount'>>;

const isAddress = (url: string | null | undefined) => !url || url.startsWith('https') || url.startsWith('/');

/** Counts the questions: another company's prices that come late aren't those of this one. */
let asked = 0;

export const ProductActions = {
  /** The catalogue; for a company in its own currency, and with what a promo `code` takes off. */
  getAll: (query: { organization_id?: number; code?: string | undefined } = {}) => {
    // Taken before the request starts. If call 1 is answered after call 2 was made, 1 is no longer
    // equal to `asked` (2), and its products are dropped.
    const mine = ++asked;
    return settle(() => RequestHelper.getJSON<CatalogProduct[]>(PATH, query), {
      starting: () => dispatch({ type: 'PRODUCT_API_REQUEST_STARTING', requestType: 'RECEIVE_PRODUCTS' }),
      // Only the products are held back for a late answer; a late failure and the done action are
      // still dispatched.
      succeed: (products) => mine === asked && dispatch({ type: 'RECEIVE_PRODUCTS', products }),
      fail(_, error) {
        errorReporter.sendError('api/Product#getAll', error);
        dispatch({ type: 'RECEIVE_PRODUCTS_ERROR' });
      },
      done: () => dispatch({ type: 'PRODUCT_API_REQUEST_DONE', requestType: 'RECEIVE_PRODUCTS' }),
    });
  },

  async update(changes: ProductChanges): Promise<Outcome<CatalogProduct>> {
    // Refused before any request, so no starting or done action follows. The error goes both to
    // the store's listeners and to the caller.
    if (!isAddress(changes.post_subscribe_url)) {
      const error = 'errors.validation.invalid.url';
      dispatch({ type: 'UPDATE_PRODUCT_ERROR', error });
      return { error };
    }
    return settle(() => RequestHelper.putJSON<CatalogProduct>(`${PATH}/${changes.id}`, changes), {
      starting: () => dispatch({ type: 'PRODUCT_API_REQUEST_STARTING', requestType: 'UPDATE_PRODUCT' }),
      succeed: (product) => dispatch({ type: 'UPDATE_PRODUCT', product }),
      reason: 'products.errors.update',
      fail(_, error) {
        errorReporter.sendError('api/Product#update', error);
        dispatch({ type: 'UPDATE_PRODUCT_ERROR', error: 'products.errors.update' });
      },
      done: () => dispatch({ type: 'PRODUCT_API_REQUEST_DONE', requestType: 'UPDATE_PRODUCT' }),
    });
  },
};
