/*
 * Takes in transactions and passes them to Payments, which sees that an intent is carried out
 * once. One address serves three ways: a payment by card, open to the company's own administrator,
 * then refunds and entries by hand, which are for resellers. Entries by hand are checked and
 * booked by enter, inside the transaction that Payments.once opens. A payment that was entered
 * without a company can be given one later, and allocations to invoices can be listed.
 */
import { z } from 'zod';
import {
  AccountTransactionPaymentType,
  AccountTransactionType as T,
} from '../../../../src/core/constants/billing';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { languageOf } from '../../../mails';
import { languageAsked } from '../../../refusals';
import { resellerAdministrator } from '../../people/accounts/rights';
import { administeredCompany, administration } from '../../people/console/administration';
import { type Company, findCompany } from '../../people/organizations/Company';
import { allocate } from './allocations';
import { billingAccountOf } from './BillingAccount';
import { book, type LedgerEntry } from './Ledger';
import type { Payments } from './payments';

/**
 * Amounts come without a sign; enter sets it by type. The ceiling keeps sums exact: even 500
 * allocations of the highest amount add up to half of MAX_SAFE_INTEGER. Zero passes here and is
 * refused later on.
 */
const amount = z
  .number()
  .int()
  .min(0)
  .max(Number.MAX_SAFE_INTEGER / 1000);
/**
 * Coercion takes "12" as well as 12, while 0, -3 and 1.5 are refused.
 */
const id = z.coerce.number().int().positive();
const text = z.string().trim().max(1000).default('');
/** The key of an intent, so that it is carried out once. The service's own keys look otherwise. */
const intent_key = z
  .string()
  .min(8)
  .max(100)
  .transform((key) => `asked: ${key}`)
  .optional();

const CardPayment = z.object({
  amount,
  intent_key,
  /** The card that people have read about. */
  card_last4: z.string().optional(),
});
const Refund = z.object({ transaction_id: id, amount_to_refund: amount, intent_key });
/**
 * Refunds are missing from the types because they have a schema and a path of their own.
 */
const Entry = z.object({
  type: z.union([
    z.literal(T.CREDIT),
    z.literal(T.OTHER_DEBIT),
    z.literal(T.PAYMENT),
    z.literal(T.ONE_TIME_CHARGE),
  ]),
  amount,
  note: text,
  cheque_transaction_id: text,
  account_deposited: text,
  payment_type: z.union(Object.values(AccountTransactionPaymentType).map((one) => z.literal(one))).nullish(),
  one_time_charge_product: z.union([z.number(), z.string()]).nullish(),
  currency: z.string().default('usd'),
  payment_allocations: z
    .array(z.object({ invoice_id: id, amount }))
    .max(500)
    .default([]),
  intent_key,
});
type ById = { Params: { id: string } };

/** Transactions: payments by card, refunds, and what administrators enter. */
export function serveTransactions(service: Service, payments: Payments): void {
  const { http, data, tables, newId } = service;

  const named = (entry: LedgerEntry) => ({
    ...entry,
    organization_name: data.organizations.find((one) => one.id === entry.organization_id)?.name ?? null,
  });

  http.post('/account_transactions', async (request) => {
    const { isReseller, company } = administration(service, request);
    // Object() turns a missing body into an empty object, so taking it apart doesn't throw. Only
    // these two fields are read before it is known which schema applies.
    const { type, credit_card_payment } = Object(request.body) as Record<string, unknown>;
    const language = languageOf(service, languageAsked(data, request));
    // This case has to stand before the check for resellers, since companies pay their own bills
    // here.
    if (type === T.PAYMENT && credit_card_payment) {
      const { amount, intent_key, card_last4 } = CardPayment.parse(request.body);
      const { id } = company ?? administeredCompany(service, request);
      // With the same intent_key, a second request finds the first intent and moves no more money.
      // Without one, each request gets a new key and counts as a payment of its own.
      return named(
        await payments.pay(id, amount, intent_key ?? `payment ${newId()}`, { language, card_last4 }),
      );
    }
    if (!isReseller) throw new Refusal(403, 'Only a reseller administrator can do that.');
    // The body is handed over as it came, because enter parses it with its own schema.
    if (type !== T.REFUND) return named(enter(service, payments, request.body, company));
    const { transaction_id, amount_to_refund, intent_key } = Refund.parse(request.body);
    if (!company) throw new Refusal(422, 'Choose a company.');
    const key = intent_key ?? `refund ${newId()}`;
    return named(await payments.refund(company.id, transaction_id, amount_to_refund, key, language));
  });

  // A payment that came without a name is given to its company: once.
  http.put<ById>('/account_transactions/:id/organization', ({ params, body, session }) => {
    resellerAdministrator(data, session);
    const company = findCompany(service, Object(body).organization_id);
    const entry = tables.transactions.get(Number(params.id));
    if (!entry) throw new Refusal(404, 'There is no such transaction.');
    // This comes before the refusal below, so that giving a payment to the same company twice
    // succeeds and changes nothing.
    if (entry.organization_id === company.id) return named(entry);
    if (entry.organization_id !== null) throw new Refusal(409, 'This payment belongs to another company.');
    const { currency } = billingAccountOf(service, company.id);
    // Payments.assign keeps amount and currency as they are and converts nothing, so the two
    // currencies have to match beforehand.
    if (currency !== entry.currency)
      throw new Refusal(422, `This company is billed in ${currency.toUpperCase()}.`);
    return named(payments.assign(entry, company.id));
  });

  http.get('/payment_allocations', (request) => {
    const { isReseller, company } = administration(service, request);
    if (!isReseller) throw new Refusal(403, 'Only a reseller administrator can do that.');
    // Without a company there is no filter, and the allocations of all companies are listed, the
    // highest ids first.
    return tables.paymentAllocations.find(company && { organization_id: company.id }, {
      order: '-id',
      limit: 5000,
    });
  });
}

/** Books what an administrator writes by hand. */
function enter(
  service: Service,
  payments: Payments,
  body: unknown,
  company: Company | undefined,
): LedgerEntry {
  const { data, tables, newId } = service;
  const productName = (id: unknown) =>
    data.products.find((one) => String(one.id) === String(id))?.display_name ?? '';
  const { type, amount, payment_allocations, intent_key, one_time_charge_product, ...wish } =
    Entry.parse(body);
  if (amount === 0) throw new Refusal(422, { amount: ['Enter an amount.'] });
  const isPayment = type === T.PAYMENT;
  // Only a payment may come without a company: money can arrive before anyone knows whose it is.
  if (!company && !isPayment) throw new Refusal(422, 'Choose a company.');
  // The company's own currency wins over the one in the body, which counts only where no company
  // is named.
  const currency = company ? billingAccountOf(service, company.id).currency : wish.currency;
  if (!company && !['usd', 'cad'].includes(currency))
    throw new Refusal(422, { currency: ['Choose US or Canadian dollars.'] });
  // Parts of zero are dropped, so a form can send its whole list of invoices and only those with
  // an amount are looked up. For other types the list is ignored.
  const parts = isPayment ? payment_allocations.filter((part) => part.amount > 0) : [];
  const organization_id = company?.id ?? null;
  const key = intent_key ?? `entry ${newId()}`;
  // The checks on invoices stand inside this function because it is skipped once the key has been
  // carried out. A first click that pays an open 100 in full leaves 0 open; checked again, the
  // second click would be refused instead of getting the entry already booked.
  return payments.once(organization_id, key, { type, amount, parts, ...wish }, () => {
    if (parts.reduce((sum, part) => sum + part.amount, 0) > amount)
      throw new Refusal(422, 'More is allocated to invoices than was paid.');
    // Each part is compared with the open amount by itself, so two parts of 60 on an invoice with
    // 100 open would both pass the check below.
    if (new Set(parts.map(({ invoice_id }) => invoice_id)).size < parts.length)
      throw new Refusal(422, 'An invoice can only be named once.');
    for (const part of parts) {
      const invoice = tables.invoices.get(part.invoice_id);
      // With a total of 11300 and 5000 allocated, 6300 still passes and 6301 doesn't. An invoice
      // that isn't found has no company, not even null, so it fails here too.
      const isOpen =
        invoice?.organization_id === organization_id &&
        part.amount <= invoice.current_charge_including_tax - invoice.payment_allocated;
      if (!isOpen)
        throw new Refusal(422, `More is allocated to invoice ${invoice?.number ?? ''} than is open.`);
    }
    // What lowers a company's debt is negative: a payment of 5000 is booked as -5000, a debit of
    // 5000 as it stands. No gateway_txn_id is set, and by that Payments.refund knows later that no
    // card is to be credited.
    const entry = book(service, {
      organization_id,
      transaction_type: type,
      amount: type === T.CREDIT || isPayment ? -amount : amount,
      currency,
      note: wish.note,
      ...(isPayment && {
        payment_type: wish.payment_type ?? AccountTransactionPaymentType.CHEQUE,
        cheque_transaction_id: wish.cheque_transaction_id,
        account_deposited: wish.account_deposited,
      }),
      ...(type === T.ONE_TIME_CHARGE && { item: productName(one_time_charge_product) }),
    });
    // Allocating needs the booked entry, so it comes last. Where there is a company, once then
    // calls settleUp, with or without parts.
    return parts.length > 0 ? allocate(service, entry, parts) : entry;
  });
}
