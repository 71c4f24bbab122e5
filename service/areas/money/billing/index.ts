/*
 * Sets up billing for the service: the tables it keeps, with the columns they are looked up by,
 * and what runs from start to close. One Payments is shared by the card and transaction routes and
 * by the billing runs. Those runs come once when the server begins to listen and then on each
 * hour, until closing clears the timer.
 */
import { defineArea } from '../../../ground/area';
import { companyFigures } from '../../people/organizations/Company';
import { billingAccountOf } from './BillingAccount';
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
  seed: () => [],
  tables: {
    transactions: {
      by: ['organization_id', 'billing_account_invoice_id', 'refunded_transaction_id', 'created_at'],
    },
    invoices: { by: ['organization_id', 'billing_date'] },
    paymentAllocations: {
      by: ['organization_id', 'payment_id'],
    },
    paymentIntents: { by: ['key', 'organization_id', 'refunded_transaction_id'] },
    cardOrders: { by: ['key'] },
    cardTokens: {
      by: ['token'],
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

    // A run that fails is only logged, so the timer goes on and the next hour tries again.
    const bill = () =>
      void billEverybody(service, payments).catch((error) => console.error('Billing:', error));
    // On the hour, so that a month is billed as soon as it begins: what is changed after that counts as paid.
    const untilTheHour = () => HOUR - (Date.now() % HOUR);
    // Each round works out its wait anew, so delays don't add up: at 10:20 it is 40 minutes, and
    // exactly on the hour a full one, never 0. `timer` is replaced each time because closing must
    // clear the latest.
    let timer = setTimeout(function next() {
      bill();
      timer = setTimeout(next, untilTheHour());
    }, untilTheHour());
    onClose(() => clearTimeout(timer));
    // Mails name the port.
    http.addHook('onListen', async () => {
      payments.resume();
      bill();
    });
  },
});
