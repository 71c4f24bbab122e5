/*
 * Turns a stored invoice and its ledger entries into a sheet ready for drawing. Charges are found
 * by the invoice's id, payments and credits by the time in which they were made. The texts of the
 * sheet stay message ids and its figures plain values, so one sheet serves every language. The
 * sums are taken from the invoice as stored and aren't added up again from the rows.
 */
import type { InvoiceSheet, SheetPart, SheetValue } from '../../../../src/billing/accounts/InvoiceSheet';
import { AccountTransactionType as T } from '../../../../src/core/constants/billing';
import type { MessageId } from '../../../../src/locales';
import type { Service } from '../../../ground/service';
import { findCompany } from '../../people/organizations/Company';
import { addressLines } from '../billingAddresses';
import type { Invoice, LedgerEntry } from './Ledger';
import { say } from './sheetText';

/**
 * The name comes first, then a value for each head, and the amount last. An undefined value leaves
 * its cell empty but keeps its place, so that the later ones stay under their heads.
 */
type Row = readonly (SheetValue | undefined)[];

/** Groups of numbers that the reseller has made have no text, and are called by their names. */
function groupNamed(name: string): SheetValue {
  // `say` is taken to give back the id itself where there is no text for it, and that is how a
  // group without one is recognized.
  const message = `billing_groups.names.${name}`;
  return say(message) === message ? { text: name } : { message };
}

/** What stands on an invoice: its charges, and what was paid and credited since the one before. */
export function invoiceSheet(service: Service, invoice: Invoice): InvoiceSheet {
  const { data, tables } = service;
  const { organization_id, currency } = invoice;
  const charges = tables.transactions.find({ billing_account_invoice_id: invoice.id });
  // These entries are chosen by time and not by invoice id: from `since` on, and before the
  // billing date.
  const since = tables.transactions.find({
    organization_id,
    created_at: { from: invoice.since, below: invoice.billing_date },
    transaction_type: [T.PAYMENT, T.CREDIT, T.OTHER_DEBIT, T.REFUND],
  });
  // Gives a list of one part or of none, to be spread into `parts`, so that a title never stands
  // over an empty table.
  const part = (
    title: MessageId,
    heads: readonly MessageId[],
    entries: LedgerEntry[],
    row: (entry: LedgerEntry) => Row,
  ) => (entries.length > 0 ? [{ title, heads, rows: entries.map(row) } satisfies SheetPart] : []);
  const those = (...types: T[]) => charges.filter(({ transaction_type }) => types.includes(transaction_type));
  // An entry without an item, or with an empty one, goes by its description, which is used as a
  // message id.
  const named = ({ item, description }: LedgerEntry): SheetValue =>
    item ? { text: item } : { message: description };
  const subscriptions = those(T.SUBSCRIPTION_CHARGE);
  // What the entry itself says counts first, even when it is false. Only where it says nothing are
  // the products asked, by comparing their display name with the item.
  const isPerHost = ({ is_per_user, item }: LedgerEntry) =>
    is_per_user ?? data.products.some((one) => one.per_user_pricing && one.display_name === item);
  // One subscription priced by host is enough to give the whole table a price column; the others
  // leave their cell in it empty.
  const hasHostPrices = subscriptions.some(isPerHost);
  const from = addressLines(data, { site_domain_id: data.site.id }, data.site.display_name);
  // Something must be due, and this invoice's own charges not yet covered: with charges of 5000
  // and 5000 allocated it is no longer open, even if `current` is above 0.
  const isOpen = invoice.current > 0 && invoice.payment_allocated < invoice.current_charge_including_tax;
  // Checks are asked for only where no automatic billing will settle the invoice and the sender
  // has more than a single line of address. The payee is then the first of those lines.
  const takesChecks = isOpen && !invoice.automatic_billing && from.length > 1;

  return {
    number: invoice.number,
    billing_date: invoice.billing_date,
    currency,
    total: invoice.current,
    automatic_billing: isOpen && invoice.automatic_billing,
    brand: data.site.display_name,
    payee: takesChecks ? from[0]! : null,
    from,
    to: addressLines(data, { organization_id }, findCompany(service, organization_id).name),
    parts: [
      ...part(
        'invoice.subscriptions.title',
        [
          'invoice.subscriptions.heading.hosts',
          ...(hasHostPrices ? (['invoice.subscriptions.heading.price_per_host'] as const) : []),
        ],
        subscriptions,
        (entry) => {
          const { host_limit, amount } = entry;
          // An amount of 12000 for 10 hosts gives 1200 each. A limit of null or 0 gives no price,
          // which also avoids dividing by zero; a limit of 0 is still shown as a count.
          const price = host_limit && isPerHost(entry) ? { amount: amount / host_limit } : undefined;
          return [
            named(entry),
            host_limit === null ? undefined : { count: host_limit },
            ...(hasHostPrices ? [price] : []),
            { amount },
          ];
        },
      ),
      ...part(
        'invoice.usage.chargeable.title',
        ['invoice.usage.chargeable.qty', 'invoice.usage.chargeable.rate'],
        those(T.USAGE_CHARGE),
        ({ item, quantity, rate, amount }) => [
          groupNamed(item),
          { count: quantity ?? 0 },
          { amount: rate ?? 0, added: 1 },
          { amount },
        ],
      ),
      ...part('invoice.one_time_charges.title', [], those(T.ONE_TIME_CHARGE, T.STORAGE_CHARGE), (entry) => [
        named(entry),
        { amount: entry.amount },
      ]),
      ...part('invoice.taxes.title', ['invoice.taxes.heading.rate'], those(T.TAX), (entry) => [
        named(entry),
        { percent: entry.tax_rate ?? 0 },
        { amount: entry.amount },
      ]),
      ...part('invoice.payments.title', ['invoice.payments.heading.date'], since, (entry) => [
        named(entry),
        { day: entry.created_at },
        { amount: entry.amount },
      ]),
    ],
    sums: [
      { title: 'invoice.totals.pervious', amount: invoice.pervious },
      { title: 'invoice.totals.payments', amount: invoice.payments },
      { title: 'invoice.totals.debits_or_credits', amount: invoice.debits + invoice.credits },
      { title: 'invoice.totals.current_charge', amount: invoice.current_charge_including_tax },
      { title: 'invoice.totals.total_due', amount: invoice.current },
    ],
  };
}
