export { PurchasedProducts } from './PurchasedProducts';
export { type PurchasedProduct, PurchasedProductsStore } from './PurchasedProductsStore';
export { UsagePlanHeaderCell, UsagePlanMinutesCell, UsagePlanTotalCell } from './UsagePlanCells';
export { UsageSummaries } from './UsageSummaries';
export { UsageSummariesStore, type UsageSummary } from './UsageSummariesStore';
export { usedMinutes } from './usedMinutes';
