/*
 * Describes two reports, the ledger of transactions and the invoices, and hands each description
 * to `serveReport`. A description names the table, translates what the query asks for into the
 * values the records hold, maps the names of columns to fields, and says how a record becomes a
 * line of the exported file. The texts of the file are made here, while the columns refer to the
 * stored fields.
 */
import {
  ACCOUNT_TRANSACTION_PAYMENT_TYPES,
  ACCOUNT_TRANSACTION_TYPES,
  AccountTransactionType,
} from '../../../../src/core/constants/billing';
import type { Service } from '../../../ground/service';
import { groupName, say } from '../billing/sheetText';
import { decimal, serveReport } from './serveReport';

/** People choose a type by its name, the ledger counts them. An unknown one is nobody's. */
function codeOf(names: readonly string[], name: unknown) {
  // No name, an empty one and "all" set no condition.
  if (typeof name !== 'string' || !name || name === 'all') return undefined;
  // Digits are taken as the code itself. A name becomes its position in the list, so the third
  // name gives "2", and an unknown one gives "-1", which is no position at all.
  return /^\d+$/.test(name) ? name : String(names.indexOf(name));
}

/** The ledgers and the invoices of companies. */
export function serveMoneyReports(service: Service): void {
  const { transactions, invoices } = service.tables;

  serveReport(service, '/account_transactions', {
    table: transactions,
    organization: 'organization_id',
    forReseller: ['note', 'gateway_txn_id'],
    // The two translated fields come after the spread, so that they replace the names in the
    // query. `asked` works on the query's text, `meant` on the conditions made from it, where an
    // amount can be a number: 2500 becomes 2500 or -2500, while 0 and -2500 stay as they are.
    asked: (query) => ({
      ...query,
      transaction_type: codeOf(ACCOUNT_TRANSACTION_TYPES, query.transaction_type),
      payment_type: codeOf(ACCOUNT_TRANSACTION_PAYMENT_TYPES, query.payment_type),
    }),
    // Payments stand below 0: whoever types an amount as it was paid finds them too.
    meant: ({ amount, ...conditions }) => ({
      ...conditions,
      ...(amount !== undefined && {
        amount: typeof amount === 'number' && amount > 0 ? [amount, -amount] : amount,
      }),
    }),
    columns: {
      id: { whole: 'id' },
      'billing_account_invoices[number]': 'billing_account_invoice_number',
      description: 'description',
      organization_id: { whole: 'organization_id' },
      created_at: 'created_at',
      transaction_type: { whole: 'transaction_type' },
      host_limit: { whole: 'host_limit' },
      currency: 'currency',
      rate: { whole: 'rate' },
      quantity: { whole: 'quantity' },
      free_quantity: { whole: 'free_quantity' },
      amount: { whole: 'amount' },
      cheque_transaction_id: 'cheque_transaction_id',
      account_deposited: 'account_deposited',
      payment_type: { whole: 'payment_type' },
    },
    file: {
      'Transaction ID': ({ id }) => id,
      'Invoice ID': ({ billing_account_invoice_number }) => billing_account_invoice_number,
      Description: ({ description }) => say(description),
      // For a usage charge the item is a group of dial-in numbers and needs its readable name; for
      // other types it is written as it stands.
      Item: ({ item, transaction_type }) =>
        transaction_type === AccountTransactionType.USAGE_CHARGE ? groupName(item) : item,
      Note: ({ note }) => note,
      'Company ID': ({ organization_id }) => organization_id,
      Company: ({ organization_name }) => organization_name,
      Date: ({ created_at }) => created_at,
      // The stored type is a position in the same list that `codeOf` searches, so the order of
      // that list must not change under existing records. The payment type below works alike, but
      // is compared with null, because 0 is a position too.
      Type: ({ transaction_type }) => say(ACCOUNT_TRANSACTION_TYPES[transaction_type]),
      Hosts: ({ host_limit }) => host_limit,
      Currency: ({ currency }) => currency.toUpperCase(),
      Rate: ({ rate, currency }) => decimal(rate, currency, 1),
      'Chargeable Minutes': ({ quantity }) => quantity,
      'Included Minutes': ({ free_quantity }) => free_quantity,
      // Amounts go through `decimal` together with their currency, and keep their sign: a payment
      // is negative in the file as well.
      Amount: ({ amount, currency }) => decimal(amount, currency),
      'Cheque ID': ({ cheque_transaction_id }) => cheque_transaction_id,
      'Account Deposited To': ({ account_deposited }) => account_deposited,
      'Payment Type': ({ payment_type }) =>
        payment_type === null ? '' : say(ACCOUNT_TRANSACTION_PAYMENT_TYPES[payment_type]),
    },
  });

  // The figures are grouped by currency as well as by billing date, so amounts in different
  // currencies are never added together.
  serveReport(service, '/billing_account_invoices', {
    table: invoices,
    organization: 'organization_id',
    // The query says "true" or "false", the condition needs "1" or "0". Any other text counts as
    // "0", and an absent or empty value sets no condition.
    asked: ({ automatic_billing, ...query }) => ({
      ...query,
      automatic_billing: automatic_billing ? String(Number(automatic_billing === 'true')) : undefined,
    }),
    columns: {
      id: { whole: 'id' },
      customer_id: 'customer_id',
      package_code: 'package_code',
      number: 'number',
      'billing_accounts[organization_id]': { whole: 'organization_id' },
      billing_date: 'billing_date',
      promocode: 'promocode',
      discount: { whole: 'discount' },
      automatic_billing: { whole: 'automatic_billing' },
    },
    file: {
      'Invoice ID': ({ number }) => number,
      'Customer ID': ({ customer_id }) => customer_id,
      'Package code': ({ package_code }) => package_code,
      'Company ID': ({ organization_id }) => organization_id,
      Company: ({ organization_name }) => organization_name,
      // Only the day is kept: "2027-01-31T08:00:00.000Z" becomes "2027-01-31".
      Date: ({ billing_date }) => billing_date.slice(0, 10),
      Currency: ({ currency }) => currency.toUpperCase(),
      'Subscription charges': ({ subscription_charge, currency }) => decimal(subscription_charge, currency),
      'Usage charges': ({ usage_charge, currency }) => decimal(usage_charge, currency),
      'One Time Charges': ({ one_time_charges, currency }) => decimal(one_time_charges, currency),
      'Storage Charges': ({ storage_charge, currency }) => decimal(storage_charge, currency),
      'Taxes and Surcharges': ({ taxes, currency }) => decimal(taxes, currency),
      'Total charges': ({ current_charge_including_tax, currency }) =>
        decimal(current_charge_including_tax, currency),
      Previous: ({ pervious, currency }) => decimal(pervious, currency),
      Payments: ({ payments, currency }) => decimal(payments, currency),
      Credits: ({ credits, currency }) => decimal(credits, currency),
      Debits: ({ debits, currency }) => decimal(debits, currency),
      // The balance is `current`, a different field from `current_charge_including_tax`, which
      // fills the total charges above.
      Balance: ({ current, currency }) => decimal(current, currency),
      'Payment allocated': ({ payment_allocated, currency }) => decimal(payment_allocated, currency),
      Promocode: ({ promocode }) => promocode,
      Discount: ({ discount }) => discount,
      'Payment method': ({ automatic_billing }) =>
        automatic_billing ? 'Automatic Credit card' : 'Non Credit card',
    },
    figures: {
      by: ['billing_date', 'currency'],
      sum: [
        'usage_charge',
        'subscription_charge',
        'one_time_charges',
        'storage_charge',
        'taxes',
        'current_charge_including_tax',
      ],
      most: ['id'],
    },
  });
}
