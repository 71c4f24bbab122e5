export { PurchasedProducts, PurchasedProductsServerActions } from './PurchasedProducts';
export { type PurchasedProduct, PurchasedProductsStore } from './PurchasedProductsStore';
export { UsagePlanHeaderCell, UsagePlanMinutesCell, UsagePlanTotalCell } from './UsagePlanCells';
export { UsageSummaries } from './UsageSummaries';
export { type PlanBillingGroup, UsageSummariesStore, type UsageSummary } from './UsageSummariesStore';
