// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import { InLanguage } from '@/ui/text/InEnglish';

// Hoisted above the imports, because modules may ask for `matchMedia` while they load and jsdom
// doesn't have it.
vi.hoisted(() => {
  // An existing one is kept. The substitute says yes to any query and never reports a change.
  window.matchMedia ??= () =>
    ({ matches: true, addEventListener() {}, removeEventListener() {} }) as unknown as MediaQueryList;
});

import { BillingAccountActions, BillingAccountStore, InvoiceSummaryStore } from '@/billing/accounts';
import type { AccountTransaction } from '@/billing/ledger';
import { dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestError, RequestHelper } from '@/core/requests';
import { figuresOf } from '@/dashboard/settings/billing/figuresOf';
import common from '@/locales/en/common/settings.json';
import billing from '@/locales/en/console/billing.json';
import frame from '@/locales/en/console/frame.json';
import money from '@/locales/en/console/money.json';
import { ModalHost } from '@/ui/modal';
import { AllocationsTable } from './AllocationsTable';
import { MakePaymentPage } from './MakePaymentPage';
import { PaymentMethodPage } from './PaymentMethodPage';
import { getRegionOptions } from './regions';

/**
 * Shared by the tests below, which spread it and change single fields. The balance is in cents:
 * 5000 is $50.00.
 */
const account = {
  id: 5,
  organization_id: 5,
  currency: 'usd',
  automatic_billing: false,
  organizer_limit: null,
  organizer_limit_locked: false,
  current_balance: 5000,
};

// Goes through four submissions on one page: one refused by the field, one whose answer is lost,
// one declined and one paid. The order matters, as each key is compared with the one before.
test('a payment names its sum and its card first, is sent again as the same one, and any other as its own', async () => {
  dispatch({
    type: 'RECEIVE_ACCOUNT',
    account: { id: 1, admin_role: 'organization_admin', organization_id: 5 },
  });
  dispatch({ type: 'ORGANIZATIONS_INDEX_SUCCESS', result: [{ id: 5, name: 'Northlight' }] });
  vi.spyOn(errorReporter, 'sendError').mockReturnValue(undefined as never);
  const cards = [{ id: 5, last4: '4242', exp_month: 8, exp_year: 2029 }];
  // The mock reads this variable at each call, so a new value takes effect when the page reads the
  // account again after a payment.
  let due = 5000;
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(async (path) =>
    path === '/credit_card' ? cards : [{ ...account, current_balance: due }],
  );
  // Each answer is queued with a `Once` mock right before the click that uses it.
  const post = vi.spyOn(RequestHelper, 'postJSON');
  dispatch({ type: 'RECEIVE_CREDIT_CARD', creditCard: cards });
  render(
    <InLanguage messages={{ ...common, ...frame, ...billing, ...money }}>
      <MemoryRouter>
        <ModalHost />
        <MakePaymentPage />
      </MemoryRouter>
    </InLanguage>,
  );
  const field = screen.getByLabelText<HTMLInputElement>('Amount being paid');
  // The field begins at zero and takes the balance when the account has come. Typing before that
  // could be overwritten.
  await vi.waitFor(() => expect(field.value).toBe('$50.00'));
  const confirm = () => fireEvent.click(screen.getByRole('button', { name: 'Confirm' }));
  // Confirms, waits for the question with the card's digits, pays and waits for the resulting
  // notice. The button's name has the sum in it, so a wrongly read amount fails here already.
  const pay = async (says: string) => {
    confirm();
    await screen.findByText('The card •••• 4242 will be charged now.');
    fireEvent.click(screen.getByRole('button', { name: 'Pay $12.34' }));
    await screen.findByText(says);
  };
  // A dot with three digits after it could be a thousand or a fraction, so it must be refused.
  // That nothing was posted for it shows below, where only three requests are counted.
  fireEvent.change(field, { target: { value: '1.234' } });
  confirm();
  await screen.findByText('Enter an amount such as $1,234.50.');
  // With two digits after it the comma is a decimal sign: 12,34 becomes 1234 cents.
  fireEvent.change(field, { target: { value: '12,34' } });
  post.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await pay('An error occurred. Please try again later.');
  // The request succeeds, but type 7 isn't a payment, so the page has to call it declined.
  post.mockResolvedValueOnce({ id: 8, transaction_type: 7 });
  await pay('Credit card has been declined.');
  post.mockResolvedValueOnce({ id: 9, transaction_type: 6 });
  // What is left after the payment: 5000 - 1234 = 3766. The field must follow it without being
  // touched.
  due = 3766;
  await pay('Payment has been successfully processed.');
  expect(field.value).toBe('$37.66');
  const sent = post.mock.calls.map(([, body]) => body as { amount: number; intent_key: string });
  expect(sent.map(({ amount }) => amount)).toEqual([1234, 1234, 1234]);
  // The first two share a key because no answer came in between. The declined one was answered,
  // which ended the intent, so the third must have another.
  const [lost, again, other] = sent.map(({ intent_key }) => intent_key);
  expect(again).toBe(lost);
  expect(other).not.toBe(again);
});

test('a currency that can’t change any more says so by its text, and reports no fault of ours', async () => {
  const report = vi.spyOn(errorReporter, 'sendError').mockReturnValue(undefined as never);
  // Spying on a method that is already a mock gives back the same mock, so calls from an earlier
  // test have to be forgotten before none are expected.
  report.mockClear();
  const heard = vi.fn();
  BillingAccountStore.listen('ERROR', heard);
  const text = 'payment_method.change_currency_not_allowed';
  // A status of 500 alone would look like a fault of the service; it is the known text that makes
  // this an answer for the reader.
  vi.spyOn(RequestHelper, 'putJSON').mockRejectedValueOnce(new RequestError(text, 500));
  expect(await BillingAccountActions.update(5, { currency: 'eur' })).toEqual({ error: text });
  expect(heard).toHaveBeenCalledWith(text);
  expect(report).not.toHaveBeenCalled();
});

// Runs the page as a reseller's administrator, since the list of currencies is drawn for that role
// only.
test('another currency brings the prices in it', async () => {
  dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, admin_role: 'reseller_admin', organization_id: 5 } });
  dispatch({ type: 'ORGANIZATIONS_INDEX_SUCCESS', result: [{ id: 5, name: 'Northlight' }] });
  dispatch({ type: 'BILLING_ACCOUNT_INDEX_SUCCESS', result: [account] });
  window.history.replaceState(null, '', '/admin/company/billing/payment-method?company=5');
  // The answer already has the new currency. The page must still notice the change, by comparing
  // with the account it had when Save was pressed.
  vi.spyOn(RequestHelper, 'putJSON').mockResolvedValueOnce({ ...account, currency: 'eur' });
  const get = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue([]);
  render(
    <InLanguage messages={{ ...common, ...frame, ...billing }}>
      <MemoryRouter>
        <PaymentMethodPage />
      </MemoryRouter>
    </InLanguage>,
  );
  fireEvent.change(screen.getByRole('combobox'), { target: { value: 'eur' } });
  fireEvent.click(screen.getByRole('button', { name: 'Save payment method' }));
  await vi.waitFor(() => expect(get).toHaveBeenCalledWith('/organization_products', { organization_id: 5 }));
});

test('the invoices that a payment can go to are read again once one is booked', async () => {
  const get = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue([]);
  // Forgets the calls of earlier tests, as the counts of one and two below are exact.
  get.mockClear();
  render(
    <InLanguage messages={{ ...common, ...frame, ...billing, ...money }}>
      <AllocationsTable currency="usd" parts={[]} onChange={() => undefined} />
    </InLanguage>,
  );
  await vi.waitFor(() => expect(get).toHaveBeenCalledOnce());
  // No request is made for the booking itself: the event alone has to make the table read its
  // invoices again.
  dispatch({ type: 'ACCOUNT_TRANSACTION_CREATE_SUCCESS', result: { id: 9 } as AccountTransaction });
  await vi.waitFor(() => expect(get).toHaveBeenCalledTimes(2));
});

test('an invoice is asked for anew once its address is another one', () => {
  const invoiceSummary = { id: 7, s3_url: '', pdf_filename: '' };
  dispatch({ type: 'RECEIVE_INVOICE_SUMMARY', invoiceSummary });
  // The record has the number 7 and is looked up by the string, as an id from the address is one.
  expect(InvoiceSummaryStore.find('7')).toEqual(invoiceSummary);
  dispatch({ type: 'BILLING_ADDRESS_UPDATE_SUCCESS', result: [] });
  // The new address empties the entry, so a viewer that looks it up finds nothing and asks the
  // service again.
  expect(InvoiceSummaryStore.find('7')).toBeUndefined();
});

// The expected figures are in the order subtotal, total, credit, paid. In the first row the tax is
// taken out of the subtotal, 1000 - 130 = 870, while total and paid stay at 1000. In the second,
// payment and credit add up to 1000 and the paid figure turns negative. A refund keeps its minus
// sign throughout.
test.each([
  [{ txn_type: 'payment', payment_amount: 1000, tax: 130 }, [870, 1000, 0, 1000]],
  [{ txn_type: 'service_credit', payment_amount: 500, service_credit_amount: 500 }, [1000, 1000, 500, -500]],
  [{ txn_type: 'service_credit', service_credit_amount: 500 }, [500, 500, 500, 0]],
  [{ txn_type: 'Refund', payment_amount: -1200 }, [-1200, -1200, 0, -1200]],
])('%j is subtotal, total, credit and paid %j', (transaction, expected) => {
  // Fills in zeros first, so that each row names only the fields that matter to it and these win
  // over the zeros.
  const none = { payment_amount: 0, service_credit_amount: 0, promotional_credit_amount: 0, tax: 0 };
  const { subtotal, total, credit, paid } = figuresOf({ ...none, ...transaction });
  expect([subtotal, total, credit, paid]).toEqual(expected);
});

test('addresses name states and provinces', () => {
  // Countries without a list give an empty one instead of an error, and codes are matched by case:
  // `us` finds nothing.
  expect(['US', 'CA', 'FR', 'us'].map((country) => getRegionOptions(country).length)).toEqual([59, 13, 0, 0]);
  // Pins the position as well as the entry, so a changed order of the list fails here too.
  expect(getRegionOptions('US')[8]).toEqual({ value: 'DC', label: 'District of Columbia' });
});
