import type { MessageId } from '@/locales';
/** One value on an invoice's sheet: words, a message, minutes or hosts, money, or a share in percent. */
export type SheetValue =
  | { readonly text: string }
  | { readonly message: string }
  | { readonly count: number }
  | { readonly amount: number; readonly added?: number }
  | { readonly percent: number }
  | { readonly day: string };

/** A table of the sheet. Its last column is the sum; heads and titles are message ids. */
export interface SheetPart {
  readonly title: MessageId;
  readonly heads: readonly MessageId[];
  readonly rows: readonly (readonly (SheetValue | undefined)[])[];
}

/** What stands on an invoice, however it is drawn: on the page, as a receipt, as a PDF. */
export interface InvoiceSheet {
  readonly number: string;
  readonly billing_date: string;
  readonly currency: string;
  readonly total: number;
  /** The card on file is still to be charged for it, by itself. */
  readonly automatic_billing: boolean;
  /** Who takes checks for it, by mail to where it comes from; null where nothing is due, or the card pays. */
  readonly payee: string | null;
  readonly brand: string;
  readonly from: readonly string[];
  readonly to: readonly string[];
  readonly parts: readonly SheetPart[];
  /** Message ids with their amounts; the last one is what is due. */
  readonly sums: readonly { readonly title: MessageId; readonly amount: number }[];
}
