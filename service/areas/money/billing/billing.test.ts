/*
 * Runs the billing routes, the monthly run and the ledger against a started test service and
 * checks that invoices, allocations and balances agree. All tests but the last share one service
 * and its data, so they build on each other's bookings: the refund test needs the payment made
 * just before it, and the order of the tests matters. Visitors post entries with a positive amount
 * and a numeric type; the ledger stores payments and credits below 0, which is why several checks
 * turn the sign. Tests that need an empty ledger make a company of their own.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { UserRole } from '../../../../src/core/constants/accounts';
import { startTestService, Visitor } from '../../../testing';
import { findCompany } from '../../people/organizations/Company';
import { nextMonth } from '../plans/nextMonth';
import { setPaymentStatus } from '../plans/subscriptions';
import { billingAccountOf } from './BillingAccount';
import { billCompany, billEverybody } from './billMonths';
import { invoiceSheet } from './invoiceSheet';
import { taxOn } from './invoicing';
import { balanceOf, book } from './Ledger';
import { Payments } from './payments';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const signedIn = (username: string) => Visitor.open(service, username);
const NORTHLIGHT = 1;
/**
 * Asks the ledger anew at each call, so a value needed for comparison has to be stored before the
 * posting.
 */
const due = () => balanceOf(service, NORTHLIGHT);
/**
 * The intent_key decides whether a request is a new payment or a repeat of one: the same key gives
 * back the same entry.
 */
const pay = (visitor: Visitor, amount: number, intent_key: string) =>
  visitor.post('/account_transactions', {
    type: 6,
    amount,
    organization_id: NORTHLIGHT,
    credit_card_payment: true,
    intent_key,
  });

test('the demo’s year adds up to the last cent, in every currency', () => {
  const { invoices, transactions, paymentAllocations } = service.tables;
  const all = invoices.find();
  expect(new Set(all.map(({ currency }) => currency)).size).toBeGreaterThan(3);
  for (const invoice of all) {
    // These types make up an invoice's charges, tax included, so their sum has to match both the
    // stored total and the five partial figures added together.
    const charges = transactions.find({
      billing_account_invoice_id: invoice.id,
      transaction_type: [0, 1, 5, 8, 9],
    });
    const sum = charges.reduce((total, { amount }) => total + amount, 0);
    // A rate carries one decimal, so it is made a whole number of tenths first: 7 minutes at 2.9
    // are 7 * 29 / 10 = 20.3, booked as 20.
    for (const { rate, quantity, amount } of charges.filter(({ transaction_type }) => transaction_type === 1))
      expect(amount).toBe(Math.round((quantity! * Math.round(rate! * 10)) / 10));
    const { subscription_charge, usage_charge, one_time_charges, storage_charge, taxes } = invoice;
    expect(invoice.current_charge_including_tax).toBe(sum);
    expect(subscription_charge + usage_charge + one_time_charges + storage_charge + taxes).toBe(sum);
    const allocated = paymentAllocations.find().filter(({ invoice_id }) => invoice_id === invoice.id);
    expect(invoice.payment_allocated).toBe(allocated.reduce((total, { amount }) => total + amount, 0));
  }
  for (const { id } of service.data.organizations) {
    const last = invoices.find({ organization_id: id }, { order: '-billing_date', limit: 1 })[0];
    if (last) expect([0, last.current]).toContain(balanceOf(service, id));
  }
  expect(due()).toBeGreaterThan(0);
  // Tax is rounded to the smallest unit: at 8.75 percent, 100 gives 8.75 and so 9, and 40 gives
  // 3.5 and so 4.
  expect([taxOn(100, 'usd').amount, taxOn(40, 'usd').amount, taxOn(2, 'dkk').amount]).toEqual([9, 4, 1]);
});

test('a payment is made once, whatever the network does, and never exceeds what is due', async () => {
  const marta = await signedIn('marta@northlight.example');
  const before = due();
  // Both requests are under way together, so the second one meets a payment that may not be booked
  // yet and still has to answer with the same entry.
  const [first, again] = await Promise.all([pay(marta, 1234, 'intent-one'), pay(marta, 1234, 'intent-one')]);
  const late = await pay(marta, 1234, 'intent-one');
  expect([first.body.id, again.body.id, late.body.id]).toEqual(Array(3).fill(first.body.id));
  expect(first.body).toMatchObject({
    transaction_type: 6,
    amount: -1234,
    organization_name: 'Northlight Studio',
  });
  expect(due()).toBe(before - 1234);
  // A known key with another amount is a conflict, not a repeat.
  expect((await pay(marta, 99, 'intent-one')).status).toBe(409);

  // Two people pay the whole at the same moment.
  const priya = await signedIn('priya@velmora.example');
  // Both amounts are read before either payment is booked. Whichever comes second finds nothing
  // due any more; which one that is isn't fixed, hence the sorting.
  const both = await Promise.all([pay(marta, due(), 'intent-two'), pay(priya, due(), 'intent-three')]);
  expect(both.map(({ status }) => status).sort()).toEqual([200, 422]);
  expect(due()).toBe(0);
  expect((await pay(marta, 0, 'intent-four')).status).toBe(422);
  await marta.put('/accounts/', { language: 'de' });
  expect(await pay(marta, 5, 'intent-five')).toMatchObject({
    body: { errors: { amount: ['Es sind höchstens 0,00\u00a0$ offen.'] } },
  });
  await marta.put('/accounts/', { language: 'en' });
  const last = service.tables.invoices.find({ organization_id: NORTHLIGHT }, { order: '-billing_date' })[0]!;
  expect(last.payment_allocated).toBe(last.current_charge_including_tax);
});

test('a payment is refunded once, and never more than it was', async () => {
  const priya = await signedIn('priya@velmora.example');
  // This is the payment that settled the whole balance in the test before, so due() is 0 when this
  // test begins.
  const payment = service.tables.transactions.last({ organization_id: NORTHLIGHT, transaction_type: 6 })!;
  const refund = (amount_to_refund: number, intent_key: string, visitor = priya) =>
    visitor.post('/account_transactions', {
      type: 3,
      transaction_id: payment.id,
      organization_id: NORTHLIGHT,
      amount_to_refund,
      intent_key,
    });
  expect((await refund(100, 'refund-zero', await signedIn('marta@northlight.example'))).status).toBe(403);
  // The stored amount is negative: for a payment of -500 this asks for 501, one more than was
  // paid.
  expect((await refund(1 - payment.amount, 'refund-one')).status).toBe(422);
  // Two requests with one key count as one refund and both succeed; the third has a key of its own
  // and finds nothing left to give back.
  const all = await Promise.all(
    ['refund-two', 'refund-two', 'refund-three'].map((key) => refund(-payment.amount, key)),
  );
  expect(all.map(({ status }) => status)).toEqual([200, 200, 422]);
  expect(due()).toBe(-payment.amount);
  const invoice = service.tables.invoices.get(payment.billing_account_invoice_id!)!;
  // Adding the negative payment amount takes it off again: the invoice is open by exactly what was
  // refunded.
  expect(invoice.payment_allocated).toBe(invoice.current_charge_including_tax + payment.amount);
});

test('a declined card books a failed payment, and no card number stays anywhere', async () => {
  const marta = await signedIn('marta@northlight.example');
  const typed = { number: '5105 1051 0510 5100', expires: '04 / 29', security_code: '000' };
  // One changed last digit breaks the card number's check digit, and the next request has a date
  // that is over; neither gets a token.
  expect((await marta.post('/card_company/tokens', { ...typed, number: '5105 1051 0510 5101' })).status).toBe(
    422,
  );
  expect((await marta.post('/card_company/tokens', { ...typed, expires: '04 / 20' })).status).toBe(422);
  const { token } = (await marta.post('/card_company/tokens', typed)).body;
  const cards = await marta.put('/credit_card', { token });
  expect(cards.body).toEqual([{ id: NORTHLIGHT, last4: '5100', exp_month: 4, exp_year: 2029 }]);
  const before = due();
  // Whoever was asked about the old card hasn't agreed to this one.
  const told = {
    type: 6,
    amount: 500,
    credit_card_payment: true,
    card_last4: '4242',
    intent_key: 'old-card',
  };
  expect((await marta.post('/account_transactions', told)).status).toBe(409);
  expect((await pay(marta, 500, 'declined-one')).body.transaction_type).toBe(7);
  // balanceOf leaves failed payments out, so the entry of type 7 is in the ledger without changing
  // what is owed.
  expect(due()).toBe(before);
  const { cardTokens, cardOrders, paymentIntents } = service.tables;
  // The last four digits may be kept, so the pattern looks for the leading eight, with or without
  // a space, and for the security code as a whole JSON string.
  const kept = JSON.stringify([cardTokens.find(), cardOrders.find(), paymentIntents.find(), service.data]);
  expect(kept).not.toMatch(/5105\s?1051|"000"/);
});

test('shows money to those alone who look after it', async () => {
  const elsewhere = service.data.accounts.find(({ person }) => person.email === 'jonas@northlight.example')!;
  // This account gets the right role in the wrong company: a check of the role alone would let it
  // through.
  Object.assign(elsewhere, { organization_id: 731, role: UserRole.ORGANIZATION_ADMIN });
  const [guest, hanna, jonas, marta] = [
    await Visitor.open(service),
    await signedIn('hanna@northlight.example'),
    await signedIn('jonas@northlight.example'),
    await signedIn('marta@northlight.example'),
  ];
  const invoice = service.tables.invoices.last({ organization_id: NORTHLIGHT })!;
  const payment = service.tables.transactions.last({ organization_id: NORTHLIGHT, transaction_type: 6 })!;
  const paths = [
    `/billing_account?organization_id=${NORTHLIGHT}`,
    `/billing_account_invoice_summary/${invoice.id}`,
    `/billing_account_invoice_summary/${invoice.id}/x.pdf`,
    `/billing/invoice/${payment.id}`,
    `/billing_address?organization_id=${NORTHLIGHT}`,
  ];
  for (const path of paths) {
    const answers = await Promise.all([guest, hanna, jonas].map((visitor) => visitor.fetch(path)));
    for (const { status } of answers) expect([401, 403, 404]).toContain(status);
    // Shows that each path exists, so the refusals above come from the rights and not from a wrong
    // address.
    expect((await marta.fetch(path)).status).toBe(200);
  }
  expect((await hanna.get('/billing_transactions/')).body).toEqual([]);
  expect((await pay(jonas, 1, 'somebody-else')).status).toBe(403);
  // What lowers the debt without money coming in isn't for the company itself to enter, even by
  // somebody who may pay for it.
  const wish = { type: 2, amount: 100, organization_id: NORTHLIGHT };
  expect((await marta.post('/account_transactions', wish)).status).toBe(403);
  expect((await marta.put(`/billing_account/${NORTHLIGHT}`, { automatic_billing: true })).status).toBe(403);
});

test('books by hand: credits, payments for several invoices, and payments that find their company later', async () => {
  const priya = await signedIn('priya@velmora.example');
  const before = due();
  const entry = { organization_id: NORTHLIGHT, amount: 1000, note: 'By hand', intent_key: 'entry-one' };
  const credit = await priya.post('/account_transactions', { ...entry, type: 2 });
  expect((await priya.post('/account_transactions', { ...entry, type: 2 })).body.id).toBe(credit.body.id);
  expect(due()).toBe(before - 1000);
  const open = service.tables.invoices.last({ organization_id: NORTHLIGHT })!;
  const left = open.current_charge_including_tax - open.payment_allocated;
  const allocated = (amount: number) => [{ invoice_id: open.id, amount }];
  // Ten more than the invoice has open: left + 1 fits the payment but not the invoice, left + 11
  // fits neither.
  const wish = { ...entry, type: 6, payment_type: 5, amount: left + 10 };
  for (const [key, amount] of [
    ['too-much-one', left + 1],
    ['too-much-two', left + 11],
  ] as const) {
    const answer = await priya.post('/account_transactions', {
      ...wish,
      intent_key: key,
      payment_allocations: allocated(amount),
    });
    expect(answer.status).toBe(422);
  }
  // Each part alone fits the invoice and both together fit the payment, so this is caught only by
  // adding up the parts per invoice.
  const named = await priya.post('/account_transactions', {
    ...wish,
    amount: 2 * left,
    intent_key: 'named-twice',
    payment_allocations: [...allocated(left), ...allocated(left)],
  });
  expect(named.status).toBe(422);
  const enough = await priya.post('/account_transactions', {
    ...wish,
    intent_key: 'enough-one',
    payment_allocations: allocated(left),
  });
  expect(enough.status).toBe(200);
  expect(service.tables.invoices.get(open.id)?.payment_allocated).toBe(open.current_charge_including_tax);

  const nobodys = { type: 6, amount: 500, currency: 'cad', no_organization_assigned_payment: true };
  const { id } = (await priya.post('/account_transactions', nobodys)).body;
  const assign = (organization_id: number) =>
    priya.put(`/account_transactions/${id}/organization`, { organization_id });
  // The payment is in another currency than this company's books, so it can't be put there. The
  // next company takes it, and from then on it can't move again.
  expect((await assign(NORTHLIGHT)).status).toBe(422);
  const maple = service.data.organizations.find(({ subdomain }) => subdomain === 'maplemain')!.id;
  expect((await assign(maple)).body.organization_id).toBe(maple);
  expect((await assign(3)).status).toBe(409);
});

test('bills a month once: minutes, subscriptions and what waited', async () => {
  const company = service.data.organizations.find(({ id }) => id === NORTHLIGHT)!;
  const before = due();
  book(service, {
    organization_id: NORTHLIGHT,
    transaction_type: 8,
    amount: 700,
    currency: 'usd',
    item: 'Greeting',
  });
  // a group of numbers that the reseller has made
  book(service, {
    organization_id: NORTHLIGHT,
    transaction_type: 1,
    amount: 125,
    currency: 'usd',
    item: 'Islands',
  });
  // The bill is dated ahead because waiting charges count only if they were created before the
  // billing date, and these two were booked just now.
  const next = nextMonth();
  const invoice = billCompany(service, company, next)!;
  expect(billCompany(service, company, next)).toBeUndefined();
  expect(invoice).toMatchObject({
    subscription_charge: 90_000,
    one_time_charges: 700,
    pervious: expect.any(Number),
  });
  // The 700 cancel out: before was read ahead of both bookings, and the invoice total already
  // holds them, so the balance rises by that total alone.
  expect(due()).toBe(before - 700 + 700 + invoice.current_charge_including_tax);
  expect(invoice.current).toBe(due());
  const rows = invoiceSheet(service, invoice).parts.flatMap((part) => part.rows);
  expect(rows.map(([name]) => name)).toContainEqual({ text: 'Islands' });
});

test('invoices and balance agree after silent months, late payments and a declined card', async () => {
  const priya = await signedIn('priya@velmora.example');
  const { data, tables } = service;
  const { body: company } = await priya.post('/organization', {
    name: 'Old Mill',
    subdomain: 'old-mill',
    admin_name: 'Ada',
    admin_email: 'ada@old-mill.example',
  });
  const organization_id = company.id as number;
  const give = { organization_id, product_id: 4, host_limit: 1 };
  await priya.post('/organization_subscriptions', give);
  const held = () => tables.subscriptions.last({ organization_id })!;
  const monthsAgo = (months: number) => {
    const now = new Date();
    // Date.UTC takes a negative month and goes into the year before. The form is that of
    // billing_date, so the two can be compared as text.
    return new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - months, 1)).toISOString();
  };
  // The service was off for three months.
  tables.subscriptions.change(held().id, { next_billing_date: monthsAgo(2) });
  const account = billingAccountOf(service, organization_id);
  Object.assign(account, { billed_until: monthsAgo(3), automatic_billing: true });
  const declines = { number: '5105105105105100', expires: '04 / 39', security_code: '000' };
  const { token } = (await priya.post('/card_company/tokens', declines)).body;
  account.card = { token, last4: '5100', exp_month: 4, exp_year: 2039 };
  const nobodys = { type: 6, amount: 500, currency: 'usd', no_organization_assigned_payment: true };
  const { body: payment } = await priya.post('/account_transactions', nobodys);
  // Dated inside a month that will be billed before the payment gets its company, so no invoice
  // can count it until the one made further down.
  tables.transactions.change(payment.id, { created_at: monthsAgo(1) });

  const to = 'books@old-mill.example';
  await priya.put(`/organization/${organization_id}`, { billing_contacts: [to] });

  const payments = new Payments(service);
  await billEverybody(service, payments);
  // The second run finds billed_until at this month and must add neither a bill nor a payment: a
  // second decline would show as Suspended below.
  await billEverybody(service, payments);
  const bills = () => tables.invoices.find({ organization_id }, { order: 'billing_date' });
  expect(bills().map(({ billing_date }) => billing_date)).toEqual([2, 1, 0].map(monthsAgo));
  const balance = () => balanceOf(service, organization_id);
  // One webinar host costs 6000 and 525 tax, so three months make 19575, the $195.75 of the mail.
  // The declined payment changes nothing.
  expect([balance(), bills().at(-1)!.current]).toEqual([3 * 6525, 3 * 6525]);
  expect(held().status).toBe('Grace Period');
  // Whoever can do something about it is told, in the words of the console.
  const told = service.mailbox.latest('ada@old-mill.example')!;
  expect([told.subject, told.text]).toEqual([
    'Payment failed for Old Mill',
    expect.stringMatching(/^Your subscription will be suspended soon.+\$195\.75.+\/billing\/make-payment$/s),
  ]);
  // An invoice says that the card will be charged for as long as that is true.
  const willCharge = () => invoiceSheet(service, bills().at(-1)!).automatic_billing;
  expect(willCharge()).toBe(true);
  // A key not used before makes this a new attempt, and a second decline ends the time of grace.
  await payments.pay(organization_id, balance(), 'invoice of the next month');
  expect([held().status, service.mailbox.latest('ada@old-mill.example')!.subject]).toEqual([
    'Suspended',
    'The subscription of Old Mill is suspended',
  ]);
  // A bookkeeper has no account: the mail's own link opens the invoice, and no other one.
  const link = /http\S+/.exec(service.mailbox.latest(to)!.text)![0];
  const file = await fetch(link);
  expect([file.status, file.headers.get('content-type')]).toEqual([200, 'application/pdf']);
  const [last, other] = bills().reverse();
  // The token is signed for the id of the newest invoice, so the same link with another id is
  // refused.
  expect((await fetch(link.replace(`/${last!.id}/`, `/${other!.id}/`))).status).toBe(401);

  await priya.put(`/account_transactions/${payment.id}/organization`, { organization_id });
  // balance() is read after the payment of 500 has been assigned, so the credit covers exactly the
  // remaining 19075.
  const rest = { type: 2, amount: balance(), organization_id };
  await priya.post('/account_transactions', rest);
  expect([balance(), held().status, willCharge()]).toEqual([0, 'Active', false]);
  await priya.post('/organization_subscriptions', { organization_id, product_id: 2, host_limit: 2 });
  const next = billCompany(
    service,
    data.organizations.find(({ id }) => id === organization_id)!,
    nextMonth(),
  )!;
  // The late payment stands on this bill although its date lies in an earlier month.
  expect([next.current, next.payments]).toEqual([balance(), -500]);
  // a price per host stands only where hosts have one
  const [flat, mixed] = [last!, next].map((bill) => invoiceSheet(service, bill).parts[0]!);
  expect(flat!.heads).toEqual(['invoice.subscriptions.heading.hosts']);
  expect(flat!.rows).toEqual([[{ text: 'Webinars' }, { count: 1 }, { amount: 6000 }]]);
  // A plan without a price per host leaves that cell undefined as soon as another plan on the bill
  // brings the column in: 2 hosts at 3600 make 7200.
  expect(mixed!.rows).toEqual([
    [{ text: 'Webinars' }, { count: 1 }, undefined, { amount: 6000 }],
    [{ text: 'Business' }, { count: 2 }, { amount: 3600 }, { amount: 7200 }],
  ]);
});

test('a company keeps its currency as soon as its calls cost something', async () => {
  const priya = await signedIn('priya@velmora.example');
  const { body } = await priya.post('/organization', { name: 'New Mill', subdomain: 'new-mill' });
  const change = async (currency: string) =>
    (await priya.put(`/billing_account/${body.id}`, { currency })).status;
  expect(await change('eur')).toBe(200);
  const { charges } = service.tables;
  const like = charges.find({ cost: { above: 0 } }, { limit: 1 })[0]!;
  // Nothing has been posted to this company's ledger here: a call charge with a cost is enough to
  // fix the currency.
  charges.put({ ...like, id: service.newId(), organization_id: body.id, currency: 'eur' });
  expect(await change('gbp')).toBe(422);
});

test('a payment from before its company came stands on the first invoice', async () => {
  const priya = await signedIn('priya@velmora.example');
  const { body: company } = await priya.post('/organization', { name: 'Late Mill', subdomain: 'late-mill' });
  const organization_id = company.id as number;
  const nobodys = { type: 6, amount: 500, currency: 'usd', no_organization_assigned_payment: true };
  const { body: payment } = await priya.post('/account_transactions', nobodys);
  // A day back puts the payment before the company's created_at, where the first bill starts
  // counting; the bill must take it in all the same.
  service.tables.transactions.change(payment.id, {
    created_at: new Date(Date.now() - 86_400_000).toISOString(),
  });
  await priya.put(`/account_transactions/${payment.id}/organization`, { organization_id });
  await priya.post('/account_transactions', { type: 8, amount: 2000, organization_id });
  const bill = billCompany(service, findCompany(service, organization_id), nextMonth())!;
  expect([bill.payments, bill.current]).toEqual([-500, balanceOf(service, organization_id)]);
});

test('what is paid or credited pays the oldest invoice, also one that comes later', async () => {
  const priya = await signedIn('priya@velmora.example');
  const { body: company } = await priya.post('/organization', { name: 'Paid Mill', subdomain: 'paid-mill' });
  const organization_id = company.id as number;
  const enter = (type: number, amount: number) =>
    priya.post('/account_transactions', { type, amount, organization_id });
  const bill = async (months: number) => {
    // Each bill gets a charge of 2000, which with 175 tax makes 2175. Without a charge there would
    // be no invoice.
    await enter(8, 2000);
    return billCompany(service, findCompany(service, organization_id), nextMonth(new Date(), months))!;
  };
  const first = await bill(1);
  const open = () => {
    const { payment_allocated, current_charge_including_tax: all } = service.tables.invoices.get(first.id)!;
    return all - payment_allocated;
  };
  const { body: cheque } = await enter(6, 2000);
  expect([open(), cheque.billing_account_invoice_number]).toEqual([175, first.number]);
  // a credit pays the rest, and a thousand of the next one
  await enter(2, 1175);
  expect(open()).toBe(0);
  // The credit of 1175 closed the first invoice with 175; allocateAhead puts the other 1000 to
  // this one.
  const second = await bill(2);
  expect(second.payment_allocated).toBe(1000);
  // what was paid too much steps in for what is given back
  const { body: payment } = await enter(6, 1175);
  // No invoice is open here, so the 500 lie ahead. The refund takes 500 off the second invoice,
  // 2175 to 1675, and these fill it up again.
  await enter(6, 500);
  await priya.post('/account_transactions', {
    type: 3,
    transaction_id: payment.id,
    organization_id,
    amount_to_refund: 500,
  });
  expect(service.tables.invoices.get(second.id)?.payment_allocated).toBe(2175);
});

test('what is credited for a year that ends pays the invoice, and ends the time of grace', async () => {
  const priya = await signedIn('priya@velmora.example');
  const { body: company } = await priya.post('/organization', { name: 'Year Mill', subdomain: 'year-mill' });
  const organization_id = company.id as number;
  const give = async (product_id: number, billing_period: string) =>
    (
      await priya.post('/organization_subscriptions', {
        organization_id,
        product_id,
        host_limit: 1,
        billing_period,
      })
    ).body.id as number;
  const [plan, year] = [await give(2, 'Monthly'), await give(4, 'Yearly')];
  const { subscriptions, invoices } = service.tables;
  const thisMonth = nextMonth(new Date(), 0);
  for (const id of [plan, year]) subscriptions.change(id, { next_billing_date: thisMonth });
  const bill = billCompany(service, findCompany(service, organization_id))!;
  setPaymentStatus(service, organization_id, 'Grace Period');
  await priya.post('/account_transactions', {
    type: 6,
    amount: Math.ceil(bill.current / 2),
    organization_id,
  });
  expect(subscriptions.get(plan)?.status).toBe('Grace Period');
  // Ending the yearly subscription brings a credit larger than the open half, so the invoice is
  // paid in full and the balance falls below 0.
  await priya.delete(`/organization_subscriptions/${year}`);
  expect([balanceOf(service, organization_id) < 0, subscriptions.get(plan)?.status]).toEqual([
    true,
    'Active',
  ]);
  expect(invoices.get(bill.id)?.payment_allocated).toBe(bill.current_charge_including_tax);
});

test('a year that stands on no bill yet is not given back', async () => {
  const priya = await signedIn('priya@velmora.example');
  const { body: company } = await priya.post('/organization', { name: 'Slow Mill', subdomain: 'slow-mill' });
  const organization_id = company.id as number;
  const wish = { organization_id, product_id: 2, host_limit: 50, billing_period: 'Yearly' };
  const { body: made } = await priya.post('/organization_subscriptions', wish);
  const [lastMonth, thisMonth] = [-1, 0].map((months) => nextMonth(new Date(), months));
  service.tables.subscriptions.change(made.id, { next_billing_date: thisMonth! });
  // Puts the company between two states: this month has begun, but its bill hasn't been made.
  billingAccountOf(service, organization_id).billed_until = lastMonth!;
  const say = (organizer_limit: number) =>
    priya.put(`/billing_account/${organization_id}`, { organizer_limit });

  // The month has begun, and others are billed first.
  await say(51);
  // No year has been charged, so changing the number of hosts must not create a credit for it.
  expect(balanceOf(service, organization_id)).toBe(0);
  await billEverybody(service, new Payments(service));
  const year = 51 * service.tables.subscriptions.get(made.id)!.price;
  expect(balanceOf(service, organization_id)).toBe(year + taxOn(year, 'usd').amount);
  // By now the year is billed, so the change gives it back, and less than a tenth of its price
  // stays owed.
  await say(52);
  expect(balanceOf(service, organization_id)).toBeLessThan(year / 10);
});

test('a month’s bill that was declined while the service was away is told as soon as it is back', async () => {
  const before = await startTestService();
  const priya = await Visitor.open(before, 'priya@velmora.example');
  const declines = { number: '5105105105105100', expires: '04 / 39', security_code: '000' };
  const { token } = (await priya.post('/card_company/tokens', declines)).body;
  billingAccountOf(before, NORTHLIGHT).card = { token, last4: '5100', exp_month: 4, exp_year: 2039 };
  // The card was set directly in the data; it is saved before the payment begins, for the next
  // service to read from the folder.
  before.save();
  // Not awaited, so that the service stops while the card's answer may still be outstanding.
  void new Payments(before).pay(NORTHLIGHT, 100, 'invoice 1').catch(() => undefined);
  await before.stop();

  const after = await startTestService({ folder: before.folder });
  const subject = () => after.mailbox.latest('marta@northlight.example')?.subject;
  // The mail comes some time after the start, so the subject is polled; until then it is
  // undefined.
  await expect.poll(subject).toBe('Payment failed for Northlight Studio');
  await after.close();
});
