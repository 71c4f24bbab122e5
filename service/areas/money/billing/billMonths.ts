/*
 * Draws up the monthly invoices out of usage, subscriptions and waiting ledger charges, mails them
 * and starts automatic card payments. billEverybody goes company by company: it lists the months
 * still to bill, lets billCompany make each invoice in one transaction, moves billed_until on,
 * sends the mails and pays the whole balance once. The ledger entries carry the new invoice's id
 * before the invoice itself is stored, so the steps within billCompany depend on their order.
 * Moments are compared as ISO strings in UTC, which sort by time as long as they have the same
 * form.
 */
import { UserRole } from '../../../../src/core/constants/accounts';
import { AccountTransactionType as T } from '../../../../src/core/constants/billing';
import { formatAmount } from '../../../../src/ui/money/amounts';
import type { Service } from '../../../ground/service';
import { languageOf, wordsFor } from '../../../mails';
import type { Company } from '../../people/organizations/Company';
import { linkTo } from '../../people/site/addresses';
import { findProduct } from '../plans/products';
import { amountOf, currentSubscriptions } from '../plans/subscriptions';
import { markBilled, unbilledCharges } from '../usage/usageBills';
import { allocateAhead } from './allocations';
import { billingAccountOf } from './BillingAccount';
import { CHARGES, drawUp, invoiceNumber, pdfName, taxOn } from './invoicing';
import { balanceOf, book, type Invoice, nextId } from './Ledger';
import { automaticKey, type Payments } from './payments';

/** The first moment of this month: what was before is billed. */
const thisMonth = () => `${new Date().toISOString().slice(0, 7)}-01T00:00:00.000Z`;

/** The first moment after each month that is over and not billed: several where no service ran for long. */
function monthsToBill(billed_until: string | undefined): string[] {
  const last = thisMonth();
  if (!billed_until) return [last];
  const months: string[] = [];
  const date = new Date(billed_until);
  // With 2024-03-01 stored and June running, this gives the first of April, May and June; with
  // June stored it gives none. Stepping by month keeps the day, so it counts on a stored first of
  // the month.
  while (date.toISOString() < last) {
    date.setUTCMonth(date.getUTCMonth() + 1);
    months.push(date.toISOString());
  }
  return months;
}

/** What the company's subscriptions cost from this day on. A promo code is in the price already. */
function subscribed(service: Service, organization_id: number, billing_date: string) {
  const monthOf = (date: string) => Number(date.slice(0, 4)) * 12 + Number(date.slice(5, 7));
  return currentSubscriptions(service, organization_id).flatMap((held) => {
    const months = monthOf(billing_date) - monthOf(held.next_billing_date);
    // A yearly plan due in 2024-03 gives 12 for 2025-03 and is charged, but 6 for 2024-09 and is
    // skipped. A monthly one is charged from its first due month on.
    const isDue = months >= 0 && (held.billing_period !== 'Yearly' || months % 12 === 0);
    const amount = amountOf(held);
    if (!isDue || amount <= 0) return [];
    const promo = service.data.promoCodes.find(({ id }) => id === held.promo_code_id);
    const discount = promo && {
      promocode: promo.code,
      discount: held.promo_percentage ?? promo.percentage_discount,
    };
    const item = findProduct(service, held.product_id).display_name;
    const { host_limit, is_per_user } = held;
    return [{ item, host_limit, is_per_user, amount, discount }];
  });
}

/** Makes the bill of a month that is over, once, when there is anything to bill. */
export function billCompany(
  service: Service,
  company: Company,
  billing_date = thisMonth(),
): Invoice | undefined {
  const { tables, transaction } = service;
  const organization_id = company.id;
  return transaction(() => {
    const last = tables.invoices.find({ organization_id }, { order: '-billing_date', limit: 1 })[0];
    // Leaves a second run for the same month nothing to do, and also refuses a month before the
    // newest invoice.
    if (last && last.billing_date >= billing_date) return undefined;
    const { currency, automatic_billing } = billingAccountOf(service, organization_id);
    const used = unbilledCharges(service, organization_id, billing_date);
    // Taken now so that the entries can point to the invoice. It stays right because the invoice
    // is stored under it in the same transaction.
    const id = nextId(tables.invoices);
    const on = {
      organization_id,
      currency,
      billing_account_invoice_id: id,
      billing_account_invoice_number: invoiceNumber(organization_id, billing_date),
    };
    const lineOf = new Map<string, number>();
    const usage = used.lines.map(({ billing_group, grouped_billing_id, ...line }) => {
      const entry = book(service, { ...on, ...line, transaction_type: T.USAGE_CHARGE, item: billing_group });
      // Usage of one group can have several rates and so several lines; markBilled finds the entry
      // of a charge again by the group and the rate together.
      lineOf.set(`${grouped_billing_id} ${line.rate}`, entry.id);
      return entry;
    });
    // Charges already in the ledger but on no invoice are moved onto this one instead of being
    // booked again. The usage booked above already has an invoice id, so it isn't found here.
    const waiting = tables.transactions
      .find({
        organization_id,
        billing_account_invoice_id: null,
        transaction_type: [...CHARGES],
        created_at: { below: billing_date },
      })
      .map((entry) => tables.transactions.put({ ...entry, ...on }));
    const subscriptions = subscribed(service, organization_id, billing_date);
    const discount = subscriptions.find((one) => one.discount)?.discount;
    const plans = subscriptions.map(({ discount: _, ...charge }) =>
      book(service, { ...on, ...charge, transaction_type: T.SUBSCRIPTION_CHARGE }),
    );
    const charges = [...plans, ...usage, ...waiting];
    const untaxed = charges.reduce((sum, { amount }) => sum + amount, 0);
    // Has to come before the tax, or a company without charges would get a bill with a lone tax
    // line.
    if (charges.length === 0) return undefined;
    charges.push(book(service, { ...on, transaction_type: T.TAX, ...taxOn(untaxed, currency) }));
    const since = last?.billing_date ?? company.created_at;
    const others = tables.transactions.find({
      organization_id,
      created_at: { from: since, below: billing_date },
      transaction_type: [T.PAYMENT, T.CREDIT, T.OTHER_DEBIT, T.REFUND],
    });
    const invoice = drawUp(
      { id, billing_date, since, currency, automatic_billing, pervious: last?.current ?? 0 },
      company,
      charges,
      others,
    );
    markBilled(service, used.charges, id, ({ grouped_billing_id, rate }) =>
      grouped_billing_id === null ? null : (lineOf.get(`${grouped_billing_id} ${rate}`) ?? null),
    );
    tables.invoices.put({ ...invoice, ...discount });
    // Needs the stored invoice, as it looks for open ones in the table. It can raise
    // payment_allocated there, which is why the invoice is read again for the result.
    allocateAhead(service, organization_id);
    return tables.invoices.get(id);
  });
}

/** How long a bookkeeper can open an invoice from its mail. */
const INVOICE_LINK_S = 400 * 24 * 3600;

/** Mails an invoice to the company's administrators, and to the people whom they have named besides. */
function sendInvoice(service: Service, company: Company, { id, number, current, currency: code }: Invoice) {
  const { accounts, site } = service.data;
  const administrators = accounts.filter(
    ({ organization_id, role, deleted_at }) =>
      organization_id === company.id && role === UserRole.ORGANIZATION_ADMIN && !deleted_at,
  );
  const others = site.billing_contact_invoicing ? company.billing_contacts : [];
  // Administrators come second so that their language wins where an address is in both lists. The
  // map also keeps it to one mail per address.
  const languages = new Map([
    ...others.map((to) => [to, undefined] as const),
    ...administrators.map(({ person, language }) => [person.email, language] as const),
  ]);
  const file = `/billing_account_invoice_summary/${id}/${pdfName(number)}`;
  const isAdministrator = new Set(administrators.map(({ person }) => person.email));
  for (const [to, language] of languages) {
    const words = wordsFor(service, { language });
    // Whoever is only named to get invoices has no account here: the link itself opens this one.
    const path = isAdministrator.has(to)
      ? `/admin/company/invoice?invoice=${id}`
      : `${file}?token=${service.tokens.sign('invoice', id, INVOICE_LINK_S)}`;
    const total = formatAmount(current, { locale: languageOf(service, language), code });
    service.mailbox.send({
      to,
      subject: words.invoiceFor(number, company.name),
      text: `${words.totalDue(total)}\n\n${linkTo(service, path)}`,
    });
  }
}

/** Bills every company for the months that are over, and charges the cards that pay by themselves. */
export async function billEverybody(service: Service, payments: Payments): Promise<void> {
  for (const company of service.data.organizations) {
    if (company.deleted_at) continue;
    const account = billingAccountOf(service, company.id);
    const months = monthsToBill(account.billed_until);
    const invoices = months.flatMap((month) => billCompany(service, company, month) ?? []);
    // Moves on even where no invoice came out, so a month without charges isn't looked at again.
    account.billed_until = thisMonth();
    for (const invoice of invoices) sendInvoice(service, company, invoice);
    const newest = invoices.at(-1);
    const due = balanceOf(service, company.id);
    // Only a run that made an invoice charges the card, and once for the whole balance, not once
    // per month.
    if (!newest || !account.automatic_billing || !account.card || due <= 0) continue;
    // What the card company answers late is booked when it comes.
    await payments.pay(company.id, due, automaticKey(newest)).catch(() => undefined);
  }
}
