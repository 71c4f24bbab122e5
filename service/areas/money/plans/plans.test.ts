/*
 * Runs a real test service and talks to it as different visitors, to check prices, rights,
 * features, host limits and credits of subscriptions from the outside. Where time or old data
 * matters, a test reaches into the service's tables, because no request can turn back a payment
 * date. The tests share one service and run in order, so what one of them changes in the catalogue
 * or for company 1 is still there for the next. Most work with a fresh company for that reason.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { startTestService, Visitor } from '../../../testing';
import { featuresOf } from '../../people/features';
import { findCompany } from '../../people/organizations/Company';
import { billCompany } from '../billing/billMonths';
import { taxOn } from '../billing/invoicing';
import { ratesOf } from '../usage/usageRates';
import { nextMonth } from './nextMonth';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * Without a username the template isn't built and the visitor stays signed out, which is what the
 * 401 answers below rely on.
 */
const enter = (username?: string) => Visitor.open(service, username && `${username}.example`);
const reseller = () => enter('priya@velmora');
/** A company that has had no plan yet. */
async function newCompany() {
  // The subdomain carries the time, so that several tests can each make a company of the same
  // name. Without a single subscription on record, such a company counts as trying things out and
  // has what the deployment offers, except extras.
  const priya = await reseller();
  const { body } = await priya.post('/organization', { name: 'Quiet Mill', subdomain: `mill-${Date.now()}` });
  return { priya, id: body.id as number };
}
const types = (features: { type: number }[]) => features.map(({ type }) => type);

// The four visitors stand in a fixed order: signed out, a host, an administrator of company 1, and
// the reseller's administrator. Each expected list reads in that order. The third may see the
// catalogue and company 1, but gets 403 for company 2 and for every change.
test('shows catalogue and subscriptions to administrators, and lets the reseller’s alone change them', async () => {
  const visitors = [
    await enter(),
    await enter('hanna@northlight'),
    await enter('marta@northlight'),
    await reseller(),
  ];
  const subscription = '/organization_subscriptions/7000001';
  // The requests run at the same time, yet Promise.all returns the answers in the order of the
  // visitors, whichever finishes first.
  const status = async (ask: (visitor: Visitor) => Promise<{ status: number }>) =>
    (await Promise.all(visitors.map(ask))).map((answer) => answer.status);
  expect(await status((one) => one.get('/organization_products'))).toEqual([401, 403, 200, 200]);
  expect(await status((one) => one.get('/organization_subscriptions?organization_id=1'))).toEqual([
    401, 403, 200, 200,
  ]);
  expect(await status((one) => one.get('/organization_subscriptions?organization_id=2'))).toEqual([
    401, 403, 403, 200,
  ]);
  expect(await status((one) => one.put('/organization_products/1', {}))).toEqual([401, 403, 403, 200]);
  expect(await status((one) => one.get('/product_features?product_id=1'))).toEqual([401, 403, 403, 200]);
  // An empty list of features leaves the product as it was: a later test still finds breakout
  // rooms in product 1.
  expect(await status((one) => one.put('/product_features/1', { features: [] }))).toEqual([
    401, 403, 403, 200,
  ]);
  expect(await status((one) => one.put(subscription, { host_limit: 30 }))).toEqual([401, 403, 403, 200]);
  const given = { organization_id: 1, product_id: 4, host_limit: 1 };
  expect(await status((one) => one.post('/organization_subscriptions', given))).toEqual([401, 403, 403, 202]);
});

// Event screening is an extra. Plans leave extras out, so the host sees it only once product 8 has
// been given to her company. A company without subscriptions skips the plan rules altogether and
// still doesn't get it, while it does have webinars, which no free plan includes.
test('what changes meetings for everybody is there for those alone whose company was given it', async () => {
  const hanna = await enter('hanna@northlight');
  const screens = async () =>
    types((await hanna.get('/features')).body).includes(FeatureType.EVENT_CONFERENCES);
  expect(await screens()).toBe(false);
  const priya = await reseller();
  await priya.post('/organization_subscriptions', { organization_id: 1, product_id: 8, host_limit: 1 });
  expect(await screens()).toBe(true);
  // one that tries things out has everything else
  const { id } = await newCompany();
  const untried = featuresOf(service, {
    company: findCompany(service, id),
    account: undefined,
    meeting: undefined,
  });
  expect([untried.has(FeatureType.WEBINAR), untried.has(FeatureType.EVENT_CONFERENCES)]).toEqual([
    true,
    false,
  ]);
});

test('prices a product for whoever comes next, and gives a company its plan on those terms', async () => {
  const { priya, id } = await newCompany();
  // An address on another site is refused as the page after subscribing; a path on the own site,
  // as in the next request, is accepted.
  const refused = await priya.put('/organization_products/2', { post_subscribe_url: 'http://a.example' });
  expect(refused.status).toBe(422);
  await priya.put('/organization_products/2', { billing_amount: 3333, post_subscribe_url: '/welcome' });
  const give = (wish: object) =>
    priya.post('/organization_subscriptions', {
      organization_id: id,
      product_id: 2,
      host_limit: 30,
      ...wish,
    });
  // Each wish spoils one thing in an otherwise valid request: a product that is charged once, an
  // unknown one, no hosts, an unknown code, and negative free minutes. The refusals differ in
  // status, so the check asks for 404 or above. None of them may leave a subscription behind, or
  // the later request for the same plan would be refused as a second one.
  for (const wrong of [
    { product_id: 7 },
    { product_id: 99 },
    { host_limit: 0 },
    { promo_code: 'NOTHING' },
    { billing_groups: { 1: { free_usage: -1, rate: 0 } } },
  ])
    expect((await give(wrong)).status).toBeGreaterThanOrEqual(404);
  const terms = { 1: { free_usage: 100, rate: 2.5 }, 99: { free_usage: 1, rate: 0 } };
  await give({ billing_period: 'Yearly', promo_code: 'launch25', billing_groups: terms });
  expect((await give({})).status).toBe(422);
  const list = async () => (await priya.get(`/organization_subscriptions?organization_id=${id}`)).body;
  // 3333 times 12 is 39,996; a tenth less is 35,996.4, and a quarter less again is 26,997.3, kept
  // as 26,997. The rounding comes before the hosts are counted, so 30 of them cost 809,910.
  const [held] = await list();
  // 33.33 a month, a year's tenth less, a quarter less
  expect(held).toMatchObject({
    per_user_amount: 26_997,
    billing_amount: 809_910,
    host_limit: 30,
    status: 'Active',
  });
  const groups = (await priya.get(`/subscription_billing_groups?organization_id=${id}`)).body;
  expect(groups[0]).toMatchObject({
    subscription_id: held.id,
    grouped_billing_id: 1,
    free_usage: 100,
    rate: 2.5,
  });

  // another price later is none of its business
  await priya.put('/organization_products/2', { billing_amount: 9900 });
  // One more host is charged at the price agreed on: 31 times 26,997 is 836,907. The new 9900
  // would show here if the product were read again.
  await priya.put(`/organization_subscriptions/${held.id}`, { host_limit: 31 });
  expect((await list())[0]).toMatchObject({ per_user_amount: 26_997, billing_amount: 836_907 });
  // rates are charged by tenths, and an emptied field isn't for free
  const setRate = (rate: unknown) =>
    priya.put(`/organization_subscriptions/${held.id}`, {
      billing_groups: { 1: { free_usage: 100, rate } },
    });
  expect([(await setRate(null)).status, (await setRate('')).status, (await setRate(1.55)).status]).toEqual([
    422, 422, 200,
  ]);
  const [own] = (await priya.get(`/subscription_billing_groups?organization_id=${id}`)).body;
  // 1.55 was sent and 1.6 is kept, so the rate is rounded when it is saved and not first on the
  // bill.
  expect(own.rate).toBe(1.6);
  const code = async () => (await priya.get('/promo_codes')).body[0].subscription_count;
  expect(await code()).toBe(185);
  const company = async () =>
    (await priya.get('/organization?per_page=100')).body.find((one: { id: number }) => one.id === id);
  expect(await company()).toMatchObject({ status: 'Active', product_name: 'Business' });
  await priya.delete(`/organization_subscriptions/${held.id}`);
  // Ending the subscription takes it off the code's count, from 185 to 184. The company turns
  // 'Cancelled' and not blank, because its ended subscription stays on record.
  expect([await code(), (await company()).status, (await list())[0].status]).toEqual([
    184,
    'Cancelled',
    'Cancelled',
  ]);
  expect((await priya.put(`/organization_subscriptions/${held.id}`, { host_limit: 2 })).status).toBe(404);
});

// Product 6 is an add-on, so this fails if rates are gathered from plans alone. The group's name
// has no translation prefix to strip and arrives unchanged as 'Islands'.
test('charges calls by the groups of numbers that an add-on brings, too', async () => {
  const { priya, id } = await newCompany();
  const { body: group } = await priya.post('/dial_in_billing_groups', { name: 'Islands' });
  const price = { grouped_billing_id: group.id, rate: 12.5, free_usage: 0 };
  await priya.post('/product_billing_groups', { product_id: 6, ...price });
  for (const product_id of [2, 6])
    await priya.post('/organization_subscriptions', { organization_id: id, product_id, host_limit: 1 });
  expect(ratesOf(service, findCompany(service, id))).toContainEqual({ ...price, name: 'Islands' });
});

test('gives back what was paid ahead when a year ends early', async () => {
  const { priya, id } = await newCompany();
  await priya.post('/organization_subscriptions', {
    organization_id: id,
    product_id: 4,
    host_limit: 5,
    billing_period: 'Yearly',
  });
  const { subscriptions, transactions } = service.tables;
  // Reads the row anew at each call, since the requests in between change it.
  const held = () => subscriptions.last({ organization_id: id })!;
  const paid = new Date();
  // A change before the first payment gives nothing back.
  await priya.put(`/organization_subscriptions/${held().id}`, { billing_period: 'Monthly' });
  await priya.put(`/organization_subscriptions/${held().id}`, { billing_period: 'Yearly' });
  expect(transactions.find({ organization_id: id })).toEqual([]);
  const first = held().next_billing_date;

  // paid at the beginning of this month: eleven months are left when it ends
  const since = new Date(Date.UTC(paid.getUTCFullYear(), paid.getUTCMonth(), 1)).toISOString();
  // Setting the renewal date back to the first of this month makes the service take the year as
  // paid, without waiting for a billing run.
  subscriptions.change(held().id, { next_billing_date: since });
  const price = held().price;
  await priya.put(`/organization_subscriptions/${held().id}`, { product_id: 4, host_limit: 9 });
  // More hosts in the same product and period neither move the date nor book a credit. Only the
  // change to monthly ends the paid year.
  expect([held().next_billing_date, transactions.count({ organization_id: id })]).toEqual([since, 0]);
  await priya.put(`/organization_subscriptions/${held().id}`, { billing_period: 'Monthly' });
  expect(held().next_billing_date).toBe(first);
  // with the tax that was paid on them
  const taxed = price + taxOn(price, 'usd').amount;
  // Eleven of twelve months go back, counted on the price with its tax. The amount is negative
  // because it is a credit, and the fraction is cut off before the sign is put on.
  expect(transactions.find({ organization_id: id })).toMatchObject([
    { transaction_type: 2, amount: -Math.floor((taxed * 11) / 12), currency: 'usd' },
  ]);
});

// Ends a paid year in two ways, at once or by going monthly first, and expects the same credit
// from both. The list has to announce that amount in paid_ahead beforehand.
test('credits the same months, however a year ends, and says so before', async () => {
  const { priya, id } = await newCompany();
  const { subscriptions, transactions } = service.tables;
  const credits: number[] = [];
  for (const ways of [['end'], ['monthly', 'end']]) {
    const wish = { organization_id: id, product_id: 4, host_limit: 5, billing_period: 'Yearly' };
    const { body: made } = await priya.post('/organization_subscriptions', wish);
    const path = `/organization_subscriptions/${made.id}`;
    const paidNow = new Date(Date.UTC(new Date().getUTCFullYear(), new Date().getUTCMonth(), 1));
    subscriptions.change(made.id, { next_billing_date: paidNow.toISOString() });
    const list = (await priya.get(`/organization_subscriptions?organization_id=${id}`)).body;
    const { paid_ahead } = list.find((one: { id: number }) => one.id === made.id);
    const before = transactions.count({ organization_id: id });
    for (const way of ways)
      if (way === 'end') await priya.delete(path);
      else await priya.put(path, { billing_period: 'Monthly' });
    // The second round finds the first one's credit already booked. Sorted by id, the slice leaves
    // what this round added, and it has to be a single entry even when two steps were taken.
    const booked = transactions.find({ organization_id: id }, { order: 'id' }).slice(before);
    expect(booked.map(({ amount }) => -amount)).toEqual([paid_ahead.amount]);
    expect(paid_ahead.months).toBe(11);
    credits.push(paid_ahead.amount);
  }
  expect(credits[0]).toBe(credits[1]);
});

test('a product has one price, in its own currency, and never the same number in another', async () => {
  const { priya, id } = await newCompany();
  const { body: offered } = await priya.get(`/organization_products?organization_id=${id}`);
  const setCurrency = async (currency: string) =>
    (await priya.put(`/billing_account/${id}`, { currency })).status;
  // nothing has a price in rupees
  expect([await setCurrency('inr'), await setCurrency('dkk')]).toEqual([422, 200]);
  const { body: danish } = await priya.get(`/organization_products?organization_id=${id}`);
  const priceOf = (products: { display_name: string; billing_amount: number }[]) =>
    products.filter(({ display_name }) => display_name === 'Webinars').map((one) => one.billing_amount);
  // One price each shows that a company sees its own currency alone: 6000 in dollars before the
  // change, 41,000 in kroner after it.
  expect([priceOf(offered), priceOf(danish)]).toEqual([[6000], [41_000]]);
  const give = async (product_id: number) =>
    (await priya.post('/organization_subscriptions', { organization_id: id, product_id, host_limit: 1 }))
      .status;
  const { id: webinars } = danish.find((one: { slug: string }) => one.slug === 'webinars-dkk');
  expect([await give(4), await give(webinars)]).toEqual([422, 202]);
  // Euros have prices too, but a subscription in kroner is already held, so the currency can no
  // longer change.
  expect(await setCurrency('eur')).toBe(422);

  // from before there were prices in its currency: it stays as it is, and gets no new price
  const [held] = service.tables.subscriptions.find({ organization_id: id });
  // Written straight into the table, because the request for product 4 was just refused to a
  // company that pays in kroner.
  service.tables.subscriptions.change(held!.id, { product_id: 4, price: 6000 });
  const { body: still } = await priya.get(`/organization_products?organization_id=${id}`);
  expect(still.find((one: { id: number }) => one.id === 4)).toMatchObject({
    currency: 'dkk',
    billing_amount: 6000,
  });
  const change = async (wish: object) =>
    (await priya.put(`/organization_subscriptions/${held!.id}`, wish)).status;
  // A new period would need a new price, which product 4 doesn't have in kroner, so it is refused.
  // The number of hosts may still change.
  expect([await change({ billing_period: 'Yearly' }), await change({ host_limit: 3 })]).toEqual([422, 200]);
});

test('a company pays for as many hosts as it says that it has', async () => {
  const { priya, id } = await newCompany();
  for (const [product_id, host_limit] of [
    [2, 10],
    [3, 5],
  ])
    await priya.post('/organization_subscriptions', { organization_id: id, product_id, host_limit });
  const hosts = async () =>
    (await priya.get(`/organization_subscriptions?organization_id=${id}`)).body.map(
      (held: { host_limit: number; billing_amount: number }) => held.host_limit,
    );
  const say = async (organizer_limit: number) =>
    (await priya.put(`/billing_account/${id}`, { organizer_limit })).body.organizer_limit;
  // The plans start with 10 and 5. For 12, the first gives up three; for 3, it goes down to one
  // host and the second to two; for 20, the first takes the whole increase of 17.
  expect([await say(12), await hosts()]).toEqual([12, [7, 5]]);
  expect([await say(3), await hosts()]).toEqual([3, [1, 2]]);
  expect([await say(20), await hosts()]).toEqual([20, [18, 2]]);
  const [first] = service.tables.subscriptions.find({ organization_id: id });
  await priya.put(`/organization_subscriptions/${first!.id}`, { host_limit: 4 });
  // The other direction: the company's limit follows its plans, 4 and 2 making 6. This holds
  // because the company has a limit of its own by now; one without a limit would stay without.
  expect(findCompany(service, id).organizer_limit).toBe(6);
});

test('gives a company what its plans and add-ons bring, and everything until it has its first', async () => {
  const { priya, id } = await newCompany();
  const has = async () => types((await priya.get(`/features?organization_id=${id}`)).body);
  const { WEBINAR, BREAKOUT_ROOMS, PRODUCT_FEATURES, VIDEO_RESOLUTION } = FeatureType;
  expect(await has()).toEqual(expect.arrayContaining([WEBINAR, BREAKOUT_ROOMS, PRODUCT_FEATURES]));
  const give = (product_id: number) =>
    priya.post('/organization_subscriptions', { organization_id: id, product_id, host_limit: 5 });
  await give(1);
  expect(await has()).not.toContain(WEBINAR);
  // PRODUCT_FEATURES comes from the asker's rights as the reseller's administrator and not from
  // the plan, so it survives the step down to Starter.
  expect(await has()).toEqual(expect.arrayContaining([BREAKOUT_ROOMS, PRODUCT_FEATURES]));
  await give(4);
  expect(await has()).toContain(WEBINAR);

  const row = (feature_type: number, more: object) => ({
    feature_type,
    param: '',
    product_feature_id: null,
    ...more,
  });
  const save = (features: object[]) => priya.put('/product_features/1', { features });
  expect((await save([row(VIDEO_RESOLUTION, { product_feature_id: 1, param: 'high' })])).status).toBe(422);
  // A row whose product_feature_id is null takes the feature out of the product; one with an id
  // keeps it and sets its parameter.
  await save([row(BREAKOUT_ROOMS, {}), row(VIDEO_RESOLUTION, { product_feature_id: 1, param: '360' })]);
  expect(await has()).not.toContain(BREAKOUT_ROOMS);
  const { body } = await priya.get(`/features?organization_id=${id}`);
  // The product stores '360' as text. It comes out as a number because the deployment's own
  // parameter for this feature is one.
  expect(body).toContainEqual({ type: VIDEO_RESOLUTION, param: 360 });
});

test('keeps a discount when its code is withdrawn', async () => {
  const { priya, id } = await newCompany();
  const { body: code } = await priya.post('/promo_codes', { code: 'BRIEF', percentage_discount: 50 });
  const wish = { organization_id: id, product_id: 4, host_limit: 1, promo_code: 'brief' };
  const { body: made } = await priya.post('/organization_subscriptions', wish);
  const [shown] = (await priya.get(`/organization_subscriptions?organization_id=${id}`)).body;
  // The code was given in lower case and is shown as it was created.
  expect(shown.promo_code).toEqual({ code: 'BRIEF', percentage_discount: 50 });
  // nor do its bills tell of another one, when the code takes off less later
  await priya.put(`/promo_codes/${code.id}`, { percentage_discount: 10 });
  const bill = billCompany(service, findCompany(service, id), nextMonth());
  // Webinars cost 6000, and the half agreed on leaves 3000. With the code's new ten percent it
  // would be 5400.
  expect(bill).toMatchObject({ subscription_charge: 3000, promocode: 'BRIEF', discount: 50 });
  await priya.delete(`/promo_codes/${code.id}`);
  const { body } = await priya.put(`/organization_subscriptions/${made.id}`, { host_limit: 2 });
  // Two hosts still cost 3000, since this add-on has a flat price. The discount lives on in the
  // amount, although there is no code left to show.
  expect(body).toMatchObject({ host_limit: 2, billing_amount: 3000, promo_code: null });
});

// The person who signs up is alone in the new company, so her leaving ends the company's
// subscriptions as well. The list still shows the plan, as 'Cancelled'.
test('charges nobody for a company that its last person has left', async () => {
  const person = { name: 'Uma Frei', email: 'uma@frei.example', password: 'Schmelze-12' };
  const uma = await enter();
  const { organization_id } = (await uma.put('/account/alternative_signup', person)).body;
  const priya = await reseller();
  await priya.post('/organization_subscriptions', { organization_id, product_id: 2, host_limit: 1 });
  expect((await uma.get('/beta/opt_out')).status).toBe(200);
  const { body } = await priya.get(`/organization_subscriptions?organization_id=${organization_id}`);
  expect(body.map(({ status }: { status: string }) => status)).toEqual(['Cancelled']);
});
