/*
 * Writes the ledger of the demo's companies month by month. The year's usage is grouped into bills
 * by company, and a company without usage gets empty months from its creation on. For each month
 * billCompany books the charges, then the tax on them, draws up the invoice and books its payment.
 * The last invoice and its payment are carried into the next month, so the months have to run in
 * order of time. The result is kept for each data object.
 */
import { groupBy } from 'es-toolkit';
import { AccountTransactionPaymentType, AccountTransactionType as T } from '../../src/core/constants/billing';
import { drawUp, invoiceNumber, taxOn } from '../areas/money/billing/invoicing';
import {
  type Allocation,
  type Invoice,
  type LedgerEntry,
  ledgerEntry,
  type NewEntry,
} from '../areas/money/billing/Ledger';
import { type UsageBill, usageBills } from '../areas/money/usage/usageBills';
import type { Company } from '../areas/people/organizations/Company';
import type { Data } from '../ground/area';
import { demoPlan } from './plans';
import { usageOfYear } from './usage';

/**
 * A month from the usage may bring its invoice id along; one from monthsSince has none, and
 * billCompany counts one up.
 */
type Month = Pick<UsageBill, 'billing_date' | 'lines'> & { billing_account_invoice_id?: number };
interface Year {
  transactions: LedgerEntry[];
  invoices: Invoice[];
  paymentAllocations: Allocation[];
}

/** Above those that the year's usage has given to its own invoices and transactions. */
const FIRST = { invoice: 8_050_000, transaction: 8_200_000 };
const DAY = 24 * 3600_000;

/** Companies that came with the demo's data, as against those that people have made since. */
const isOfDemo = ({ id }: Pick<Company, 'id'>) => id < 1000;

const years = new WeakMap<Data, Year>();

/** A year of bills for the demo's companies: all are paid, but the last one is due where no card pays it by itself. */
export function billsOfYear(data: Data): Year {
  const held = years.get(data);
  if (held) return held;
  const year: Year = { transactions: [], invoices: [], paymentAllocations: [] };
  // Kept before it is filled, so a call for the same data in between gets this same object.
  years.set(data, year);
  const used = groupBy(usageBills(usageOfYear(data).charges), ({ organization_id }) => organization_id);
  for (const company of data.organizations.filter(isOfDemo))
    billCompany(year, data, company, used[company.id] ?? monthsSince(company.created_at));
  return year;
}

/** For companies that came lately: each month that is over, without minutes. */
function monthsSince(created_at: string): Month[] {
  const months: Month[] = [];
  // Starts on the first of the month, since stepping on from a 31st would skip short months. A
  // company made on 15 January gets its first bill on 1 February, and one made this month gets
  // none.
  const date = new Date(`${created_at.slice(0, 7)}-01T00:00:00Z`);
  date.setUTCMonth(date.getUTCMonth() + 1);
  for (; date.getTime() < Date.now(); date.setUTCMonth(date.getUTCMonth() + 1))
    months.push({ billing_date: date.toISOString(), lines: [] });
  return months;
}

function billCompany(year: Year, { products }: Data, company: Company, months: readonly Month[]) {
  const { currency, automatic_billing, product_id, hosts } = demoPlan(company);
  const product = products.find(({ id }) => id === product_id);
  // Priced for each host or as a flat amount, depending on the product. Without a product the
  // price is 0 and no subscription is charged.
  const price = product ? product.billing_amount * (product.per_user_pricing ? hosts : 1) : 0;
  const add = (entry: Omit<NewEntry, 'organization_id' | 'currency'>, id?: number) => {
    const all = { organization_id: company.id, currency, ...entry };
    // Usage charges bring their own id. Others are numbered by how many transactions the year
    // holds so far, which is why the entry is pushed only afterwards.
    const made = ledgerEntry(id ?? FIRST.transaction + year.transactions.length, all);
    year.transactions.push(made);
    return made;
  };

  // Both reach into the next month: what the last invoice came to, and the payment that settled
  // it.
  let last: Invoice | undefined;
  let paid: LedgerEntry[] = [];
  const ordered = [...months].sort((a, b) => (a.billing_date < b.billing_date ? -1 : 1));
  for (const [index, { billing_date, lines, ...month }] of ordered.entries()) {
    const id = month.billing_account_invoice_id ?? FIRST.invoice + year.invoices.length;
    // Shared by all entries of the month. A payment puts its own later created_at over this one.
    const on = {
      created_at: billing_date,
      billing_account_invoice_id: id,
      billing_account_invoice_number: invoiceNumber(company.id, billing_date),
    };
    const charges = lines.map(
      ({ account_transaction_id, billing_group, rate, quantity, free_quantity, amount }) =>
        add(
          {
            ...on,
            transaction_type: T.USAGE_CHARGE,
            item: billing_group,
            rate,
            quantity,
            free_quantity,
            amount,
          },
          account_transaction_id,
        ),
    );
    if (product && price > 0)
      charges.push(
        add({
          ...on,
          transaction_type: T.SUBSCRIPTION_CHARGE,
          item: product.display_name,
          host_limit: hosts,
          amount: price,
        }),
      );
    // Summed before the tax entry joins the charges, so that tax isn't taxed itself.
    const untaxed = charges.reduce((sum, { amount }) => sum + amount, 0);
    // A month that costs nothing gets no invoice, and the next one follows on from the last that
    // did.
    if (untaxed === 0) continue;
    charges.push(add({ ...on, transaction_type: T.TAX, ...taxOn(untaxed, currency) }));
    const since = last?.billing_date ?? company.created_at;
    const pervious = last?.current ?? 0;
    const invoice = drawUp(
      { id, billing_date, since, currency, automatic_billing, pervious },
      company,
      charges,
      paid,
    );
    year.invoices.push(invoice);
    last = invoice;
    // Without automatic billing the newest invoice stays open, so no payment or allocation is
    // written for it.
    if (index === ordered.length - 1 && !automatic_billing) return;

    // Cards are charged the same day; people need some days, and once a card had expired.
    const days = automatic_billing ? 0 : 2 + (index % 5);
    // Payments are booked with a negative amount, at nine hours past the start of the billing time
    // plus the given days.
    const payment = (transaction_type: T, day: number) =>
      add({
        ...on,
        created_at: new Date(Date.parse(billing_date) + day * DAY + 9 * 3600_000).toISOString(),
        transaction_type,
        amount: -invoice.current,
        payment_type: AccountTransactionPaymentType.CC,
        gateway_txn_id: `pay_${company.id}${id}${day}`,
        card_last4: '4242',
      });
    // In the fourth month the first attempt fails and the payment follows a day later. Where
    // people pay themselves, that is day 2 + 3 = 5 for the failure and day 6 for the payment. Only
    // the successful one is kept in paid.
    if (index === 3) payment(T.FAILED_PAYMENT, days);
    paid = [payment(T.PAYMENT, days + Number(index === 3))];
    // The invoice is already in the year's list, and this changes that same object. The payment
    // covers all that was open, while only this invoice's own charges are allocated to it.
    invoice.payment_allocated = invoice.current_charge_including_tax;
    year.paymentAllocations.push({
      id: year.paymentAllocations.length + 1,
      organization_id: company.id,
      invoice_id: id,
      number: invoice.number,
      account_transaction_id: paid[0]!.id,
      payment_id: paid[0]!.id,
      amount: invoice.current_charge_including_tax,
      currency,
    });
  }
}
