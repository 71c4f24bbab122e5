/*
 * Fetches single invoices and keeps them by id until something makes them out of date.
 * getInvoiceSummary asks the service and dispatches the answer; the store files it, and find reads
 * it back. A failure is reported and leaves the kept invoices alone, while the store emits ERROR
 * with a message id.
 */
import { dispatch, type Nothing, Store } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestHelper, settle } from '@/core/requests';
import type { BillingAccountInvoice } from './BillingAccountInvoices';
import type { InvoiceSheet } from './InvoiceSheet';

/** One invoice: what stands on it, and where its PDF is. */
export interface InvoiceSummary {
  readonly id: number;
  readonly s3_url: string;
  readonly pdf_filename: string;
  readonly sheet?: InvoiceSheet;
  /** The figures of the bill before, if there is one, and of this one. */
  readonly bills?: readonly BillingAccountInvoice[];
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_INVOICE_SUMMARY: { invoiceSummary: InvoiceSummary };
    RECEIVE_INVOICE_SUMMARY_ERROR: Nothing;
  }
}

/**
 * Drops all invoices at once, as a changed address or a sign-out concerns more than one. Whoever
 * still needs one has to request it again.
 */
const forget = (state: { byId: object }) => {
  state.byId = {};
};

class InvoiceSummaries extends Store<{ readonly byId: Readonly<Record<number, InvoiceSummary>> }> {
  protected override handlers = this.handle({
    RECEIVE_INVOICE_SUMMARY: (state, { invoiceSummary }) => {
      state.byId[invoiceSummary.id] = invoiceSummary as never;
    },
    RECEIVE_INVOICE_SUMMARY_ERROR: (_, __, emit) => emit('ERROR', 'invoices.errors.receive'),
    // An invoice names the addresses as they are now.
    BILLING_ADDRESS_CREATE_SUCCESS: forget,
    BILLING_ADDRESS_UPDATE_SUCCESS: forget,
    ACCOUNT_SIGN_OUT: forget,
  });
  /**
   * Accepts an id as text too: "42" and 42 find the same invoice. Text without a leading number
   * becomes NaN and finds nothing.
   */
  find = (id: number | string): InvoiceSummary | undefined => this.state.byId[Number.parseInt(`${id}`, 10)];
}
export const InvoiceSummaryStore = new InvoiceSummaries({ byId: {} });

export const getInvoiceSummary = (id: number | string) =>
  settle(
    () => RequestHelper.getJSON<InvoiceSummary>(`/billing_account_invoice_summary/${encodeURIComponent(id)}`),
    {
      reason: 'invoices.errors.receive',
      succeed: (invoiceSummary) => dispatch({ type: 'RECEIVE_INVOICE_SUMMARY', invoiceSummary }),
      fail(_, error) {
        errorReporter.sendError('api/InvoiceSummary#getInvoiceSummary', error);
        dispatch({ type: 'RECEIVE_INVOICE_SUMMARY_ERROR' });
      },
    },
  );
