import { demoPlan } from '../../../demo/demoPlans';
import { demoYear } from '../../../demo/demoYear';
import { defineArea } from '../../../ground/area';
import { companyFigures } from '../../people/organizations/Company';
import { billingAccountOf, type KeptBillingAccount, newBillingAccount } from './BillingAccount';
import { billEverybody } from './billMonths';
import { balanceOf } from './Ledger';
import { Payments } from './payments';
import { serveBillingAccounts } from './serveBillingAccounts';
import { serveCards } from './serveCards';
import { serveInvoices } from './serveInvoices';
import { serveTransactions } from './serveTransactions';

const HOUR = 3600_000;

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
    const { http, onClose } = service;
    const payments = new Payments(service);

    companyFigures.of(service).add((company) => {
      const { currency } = billingAccountOf(service, company.id);
      return { balance: [{ amount: balanceOf(service, company.id), currency_total: currency }] };
    });

    serveBillingAccounts(service);
    serveCards(service, payments);
    serveTransactions(service, payments);
    serveInvoices(service);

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
