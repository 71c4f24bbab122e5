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
export { CreditCardActions, CreditCardStore } from './CreditCards';
export type { InvoiceSheet, SheetValue } from './InvoiceSheet';
export { getInvoiceSummary, InvoiceSummaryStore } from './InvoiceSummaries';
export { type PaymentAllocation, PaymentAllocationsResource } from './PaymentAllocations';
