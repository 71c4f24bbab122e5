export {
  type BillingAccount,
  BillingAccountActions,
  BillingAccountAPI,
  BillingAccountStore,
} from './BillingAccount';
export {
  type BillingAccountInvoice,
  BillingAccountInvoiceActions,
  BillingAccountInvoicesStore,
} from './BillingAccountInvoices';
export { type BillingAddress, BillingAddressActions, BillingAddressStore } from './BillingAddress';
export { type CreditCard, CreditCardActions, CreditCardStore, type TypedCard } from './CreditCards';
export type { InvoiceSheet, SheetPart, SheetValue } from './InvoiceSheet';
export { getInvoiceSummary, type InvoiceSummary, InvoiceSummaryStore } from './InvoiceSummaries';
export { type PaymentAllocation, PaymentAllocationsResource } from './PaymentAllocations';
