export type { BillingGroupTerms, CatalogProduct } from './CatalogProduct';
export { ProductActions } from './ProductActions';
export { type HeldProduct, ProductsStore } from './ProductsStore';
export { priceOf, shareOf } from './prices';
