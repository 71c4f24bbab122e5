import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { BillingAccount } from '../../../../src/billing/accounts/BillingAccount';
import {
  AccountTransactionPaymentType,
  BILLING_CURRENCIES,
  AccountTransactionType as T,
} from '../../../../src/core/constants/billing';
import { demoPlan } from '../../../demo/demoPlans';
import { demoYear } from '../../../demo/demoYear';
import { defineArea } from '../../../ground/area';
import { plainPage } from '../../../ground/plainPage';
import { Refusal } from '../../../ground/Refusal';
import { languageOf } from '../../../mails';
import { languageAsked } from '../../../refusals';
import {
  administers,
  companyAdministrator,
  isResellerAdmin,
  resellerAdministrator,
  signedIn,
} from '../../people/accounts/rights';
import { administeredCompany, administration } from '../../people/console/administration';
import { type Company, companyFigures, findCompany } from '../../people/organizations/Company';
import { billingAccountOf, type KeptBillingAccount, newBillingAccount } from './BillingAccount';
import { billEverybody } from './billMonths';
import { invoicePdf } from './invoicePdf';
import { invoiceSheet } from './invoiceSheet';
import { pdfName } from './invoicing';
import { balanceOf, book, type LedgerEntry } from './Ledger';
import { MOVED, ownTransaction, receiptBody } from './ownTransactions';
import { Payments } from './payments';

const HOUR = 3600_000;

const Changes = z
  .object({
    currency: z.enum(BILLING_CURRENCIES),
    automatic_billing: z.boolean(),
    organizer_limit_locked: z.boolean(),
    organizer_limit: z.number().int().min(0).nullable(),
  })
  .partial();

const amount = z
  .number()
  .int()
  .min(0)
  .max(Number.MAX_SAFE_INTEGER / 1000);
const id = z.coerce.number().int().positive();
const text = z.string().trim().max(1000).default('');
/** Names what somebody means to do, so that it is done once. The service's own keys look otherwise. */
const intent_key = z
  .string()
  .min(8)
  .max(100)
  .transform((key) => `asked: ${key}`)
  .optional();

const CardPayment = z.object({ amount, intent_key });
const Refund = z.object({ transaction_id: id, amount_to_refund: amount, intent_key });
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

export default defineArea({
  name: 'billingAccounts',
  seed: ({ organizations }) =>
    organizations.map((company): KeptBillingAccount => {
      const { currency, automatic_billing } = demoPlan(company);
      const card = { token: `card_of_${company.id}`, last4: '4242', exp_month: 8, exp_year: 2029 };
      return { ...newBillingAccount(company.id), currency, automatic_billing, card };
    }),
  tables: {
    transactions: {
      by: ['organization_id', 'billing_account_invoice_id', 'refunded_transaction_id', 'created_at'],
      seed: (data) => demoYear(data).transactions,
    },
    invoices: { by: ['organization_id', 'billing_date'], seed: (data) => demoYear(data).invoices },
    paymentAllocations: {
      by: ['organization_id', 'payment_id'],
      seed: (data) => demoYear(data).paymentAllocations,
    },
    paymentIntents: { by: ['key', 'organization_id', 'refunded_transaction_id'] },
    cardOrders: { by: ['key'] },
    cardTokens: {
      by: ['token'],
      seed: ({ billingAccounts }) =>
        billingAccounts.flatMap(({ id, card }) => (card ? [{ id, ...card, habit: 'pays' as const }] : [])),
    },
  },

  start(service) {
    const { http, data, tables, tokens, limits, newId, onClose } = service;
    const payments = new Payments(service);

    const documentOf = (company: Company): BillingAccount => {
      const { card: _, ...account } = billingAccountOf(service, company.id);
      const { organizer_limit, organizer_limit_locked } = company;
      return {
        ...account,
        organizer_limit,
        organizer_limit_locked,
        current_balance: balanceOf(service, company.id),
      };
    };
    companyFigures.of(service).add((company) => {
      const { currency } = billingAccountOf(service, company.id);
      return { balance: [{ amount: balanceOf(service, company.id), currency_total: currency }] };
    });

    http.get('/billing_account', (request) => {
      const { company } = administration(service, request);
      return (company ? [company] : data.organizations).map(documentOf);
    });
    http.put<ById>('/billing_account/:id', ({ params, body, session }) => {
      const isReseller = isResellerAdmin(companyAdministrator(data, session, params.id));
      const company = findCompany(service, params.id);
      const account = billingAccountOf(service, company.id);
      const { organizer_limit, organizer_limit_locked, ...changes } = Changes.parse(body);
      const isOwn = organizer_limit_locked === undefined && Object.keys(changes).length === 0;
      if (!isReseller && (!isOwn || company.organizer_limit_locked))
        throw new Refusal(403, 'Only a reseller administrator can do that.');
      // Calls that wait for their invoice have a price too.
      const isBilled =
        tables.transactions.count({ organization_id: company.id }) > 0 ||
        tables.charges.count({ organization_id: company.id, cost: { above: 0 } }) > 0;
      if (changes.currency && changes.currency !== account.currency && isBilled)
        throw new Refusal(422, 'payment_method.change_currency_not_allowed');
      const hosts = data.accounts.filter((one) => one.organization_id === company.id && !one.deleted_at);
      if (typeof organizer_limit === 'number' && organizer_limit < hosts.length)
        throw new Refusal(422, { organizer_limit: [`This company has ${hosts.length} hosts.`] });
      Object.assign(account, changes);
      if (organizer_limit !== undefined) company.organizer_limit = organizer_limit;
      if (organizer_limit_locked !== undefined) company.organizer_limit_locked = organizer_limit_locked;
      return documentOf(company);
    });

    // Cards. Their numbers go to the card company, played here under an address of its own, and are kept nowhere.
    http.post('/card_company/tokens', ({ body, session }) => {
      const account = signedIn(data, session);
      limits.count(`cards of ${account.id}`, 20, 3600);
      return { token: payments.cards.tokenFor(body).token };
    });
    const cardsOf = (organization_id: number) => {
      const { card, id } = billingAccountOf(service, organization_id);
      if (!card) return [];
      const { token: _, ...shown } = card;
      return [{ id, ...shown }];
    };
    http.get('/credit_card', (request) => {
      const account = signedIn(data, request.session);
      // Hosts pay nothing by themselves.
      if (!administers(account, account.organization_id)) return [];
      return cardsOf(administeredCompany(service, request).id);
    });
    http.put('/credit_card', (request) => {
      const { account, isReseller } = administration(service, request);
      const company = administeredCompany(service, request);
      if (isReseller && !data.site.allow_reseller_admin_credit_card_updates)
        throw new Refusal(403, 'Only the company itself can change its card.');
      const { token } = z.object({ token: z.string() }).parse(request.body);
      const card = payments.cards.cardOf(token);
      if (!card || !account)
        throw new Refusal(422, 'The card company doesn’t know this card. Enter it again.');
      const { last4, exp_month, exp_year } = card;
      billingAccountOf(service, company.id).card = { token, last4, exp_month, exp_year };
      return cardsOf(company.id);
    });

    const named = (entry: LedgerEntry) => ({
      ...entry,
      organization_name: data.organizations.find((one) => one.id === entry.organization_id)?.name ?? null,
    });

    /** Books what an administrator writes by hand. */
    function enter(body: unknown, company: Company | undefined): LedgerEntry {
      const { type, amount, payment_allocations, intent_key, one_time_charge_product, ...wish } =
        Entry.parse(body);
      if (amount === 0) throw new Refusal(422, { amount: ['Enter an amount.'] });
      const isPayment = type === T.PAYMENT;
      if (!company && !isPayment) throw new Refusal(422, 'Choose a company.');
      const currency = company ? billingAccountOf(service, company.id).currency : wish.currency;
      if (!company && !['usd', 'cad'].includes(currency))
        throw new Refusal(422, { currency: ['Choose US or Canadian dollars.'] });
      const parts = isPayment ? payment_allocations.filter((part) => part.amount > 0) : [];
      const organization_id = company?.id ?? null;
      const key = intent_key ?? `entry ${newId()}`;
      return payments.once(organization_id, key, { type, amount, parts, ...wish }, () => {
        if (parts.reduce((sum, part) => sum + part.amount, 0) > amount)
          throw new Refusal(422, 'More is allocated to invoices than was paid.');
        if (new Set(parts.map(({ invoice_id }) => invoice_id)).size < parts.length)
          throw new Refusal(422, 'An invoice can only be named once.');
        for (const part of parts) {
          const invoice = tables.invoices.get(part.invoice_id);
          const isOpen =
            invoice?.organization_id === organization_id &&
            part.amount <= invoice.current_charge_including_tax - invoice.payment_allocated;
          if (!isOpen)
            throw new Refusal(422, `More is allocated to invoice ${invoice?.number ?? ''} than is open.`);
        }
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
        return parts.length > 0 ? payments.allocate(entry, parts) : entry;
      });
    }
    const productName = (id: unknown) =>
      data.products.find((one) => String(one.id) === String(id))?.display_name ?? '';

    const languageFor = (request: FastifyRequest) => languageOf(service, languageAsked(data, request));

    http.post('/account_transactions', async (request) => {
      const { isReseller, company } = administration(service, request);
      const { type, credit_card_payment } = Object(request.body) as Record<string, unknown>;
      const language = languageFor(request);
      if (type === T.PAYMENT && credit_card_payment) {
        const { amount, intent_key } = CardPayment.parse(request.body);
        const { id } = company ?? administeredCompany(service, request);
        return named(await payments.pay(id, amount, intent_key ?? `payment ${newId()}`, language));
      }
      if (!isReseller) throw new Refusal(403, 'Only a reseller administrator can do that.');
      if (type !== T.REFUND) return named(enter(request.body, company));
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
      if (entry.organization_id === company.id) return named(entry);
      if (entry.organization_id !== null) throw new Refusal(409, 'This payment belongs to another company.');
      const { currency } = billingAccountOf(service, company.id);
      if (currency !== entry.currency)
        throw new Refusal(422, `This company is billed in ${currency.toUpperCase()}.`);
      return named(payments.assign(entry, company.id));
    });

    http.get('/payment_allocations', (request) => {
      const { isReseller, company } = administration(service, request);
      if (!isReseller) throw new Refusal(403, 'Only a reseller administrator can do that.');
      return tables.paymentAllocations.find(company && { organization_id: company.id }, {
        order: '-id',
        limit: 5000,
      });
    });

    function invoiceFor(session: Parameters<typeof signedIn>[1], id: string) {
      signedIn(data, session);
      const invoice = tables.invoices.get(Number(id));
      // Whether an invoice exists is nobody else's business.
      if (!invoice || !administers(signedIn(data, session), invoice.organization_id))
        throw new Refusal(404, 'There is no such invoice.');
      return invoice;
    }
    http.get<ById>('/billing_account_invoice_summary/:id', ({ params, session }) => {
      const invoice = invoiceFor(session, params.id);
      const pdf_filename = pdfName(invoice.number);
      return {
        id: invoice.id,
        pdf_filename,
        s3_url: `/billing_account_invoice_summary/${invoice.id}/${pdf_filename}`,
        sheet: invoiceSheet(service, invoice),
      };
    });
    http.get<{ Params: { id: string; file: string }; Querystring: { token?: string } }>(
      '/billing_account_invoice_summary/:id/:file',
      { config: { page: true } },
      async (request, reply) => {
        const { params, query, session } = request;
        const mailed = tables.invoices.get(tokens.read<number>('invoice', query.token) ?? 0);
        const invoice = String(mailed?.id) === params.id ? mailed! : invoiceFor(session, params.id);
        return reply
          .type('application/pdf')
          .header('cache-control', 'private, no-store')
          .header('content-disposition', `inline; filename="${pdfName(invoice.number)}"`)
          .send(await invoicePdf(invoiceSheet(service, invoice), languageFor(request)));
      },
    );

    // The payments of whoever pays: hosts have none.
    http.get('/billing_transactions', (request) => {
      const account = signedIn(data, request.session);
      const { organization_id } = account;
      if (!administers(account, organization_id)) return [];
      return tables.transactions
        .find({ organization_id, transaction_type: MOVED }, { order: '-created_at', limit: 500 })
        .map((entry) => ownTransaction(service, entry, languageFor(request)));
    });
    http.get<ById>('/billing/invoice/:id', { config: { page: true } }, (request, reply) => {
      const { params, session } = request;
      const language = languageFor(request);
      const entry = tables.transactions.get(Number(params.id));
      if (
        !entry ||
        entry.transaction_type !== T.PAYMENT ||
        !administers(signedIn(data, session), entry.organization_id)
      )
        throw new Refusal(404, 'There is no such receipt.');
      return plainPage(reply, data.site.display_name, receiptBody(service, entry, language), {
        isFramed: true,
        language,
      });
    });

    const bill = () =>
      void billEverybody(service, payments).catch((error) => console.error('Billing:', error));
    // On the hour, so that a month is billed as soon as it begins: what is changed after that counts as paid.
    const untilTheHour = () => HOUR - (Date.now() % HOUR);
    let timer = setTimeout(function next() {
      bill();
      timer = setTimeout(next, untilTheHour());
    }, untilTheHour());
    onClose(() => clearTimeout(timer));
    // Mails name the port.
    http.addHook('onListen', async () => bill());
  },
});
