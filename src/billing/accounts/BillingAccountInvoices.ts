import {
  PaginatedResourceStore,
  ResourceActions,
  ResourceApi,
  ResourceServerActions,
} from '@/core/resources';

/** One month's bill. Its amounts count the smallest unit of its currency. */
export interface BillingAccountInvoice {
  readonly id: number;
  readonly number: string;
  readonly billing_date: string;
  readonly organization_id: number;
  readonly organization_name?: string | null;
  readonly customer_id?: string | null;
  readonly package_code?: string | null;
  readonly currency: string;
  readonly subscription_charge: number;
  readonly usage_charge: number;
  readonly one_time_charges: number;
  readonly storage_charge: number;
  readonly taxes: number;
  readonly current_charge_including_tax: number;
  /** The balance before; the service spells it so. */
  readonly pervious: number;
  readonly credits: number;
  readonly debits: number;
  readonly payments: number;
  /** The balance after it. */
  readonly current: number;
  /** How much of what was paid is for this invoice. */
  readonly payment_allocated: number;
  readonly promocode?: string | null;
  readonly discount?: number | null;
  readonly automatic_billing?: boolean | null;
}

declare module '@/core/resources' {
  interface ListResources {
    BILLING_ACCOUNT_INVOICE: BillingAccountInvoice;
  }
}

const NONE: readonly unknown[] = [];

class BillingAccountInvoices extends PaginatedResourceStore<'BILLING_ACCOUNT_INVOICE'> {
  /** What the service says about all invoices that were asked for. */
  readonly #total = (key: string) => (this.getTotals()[key] as readonly unknown[] | undefined) ?? NONE;
  getAccountCharges = () => this.#total('account_charges');
  getCallUsageCharges = () => this.#total('call_usage_charges');
  getOneTimeCharges = () => this.#total('one_time_charges');
  getTaxCharges = () => this.#total('tax_charges');
  getTotalCharges = () => this.#total('total_charges');
  getTotalDebits = () => this.#total('debits');
  getTotalCredits = () => this.#total('credits');
  getTotalBalance = () => this.#total('balance');
}
export const BillingAccountInvoicesStore = new BillingAccountInvoices('BILLING_ACCOUNT_INVOICE');

export const BillingAccountInvoiceActions = new ResourceActions(
  new ResourceApi('/billing_account_invoices', new ResourceServerActions('BILLING_ACCOUNT_INVOICE')),
  'BILLING_ACCOUNT_INVOICE',
);
