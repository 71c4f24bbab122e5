/*
 * Drives one running service over HTTP as guests and signed-in people, and now and then edits its
 * data directly. The tests share that service and nothing is reset between them, so what one
 * hides, moves or buys is still so in the next, and their order matters. The first ten numbers
 * have ids from 301 and feature ids from 401, in step: number 304 is feature 404.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { newMeeting } from '../../calls/meetings/Meeting';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const person = (username?: string) => Visitor.open(service, username);

test('charges calls to a number by the price that its host reads in the list', async () => {
  const { tables } = service;
  // the brand's own people have no plan, and pay what is usual
  for (const email of ['hanna@northlight.example', 'priya@velmora.example']) {
    const host = await person(email);
    const { organization_id } = service.data.accounts.find((account) => account.person.email === email)!;
    const prices = new Map(
      (await host.get('/subscription_billing_groups')).body.map((group: Record<string, unknown>) => [
        group.grouped_billing_id,
        group.rate,
      ]),
    );
    // A number whose group has no price reads null, and its calls must then be charged at null
    // too.
    const read = new Map(
      (await host.get('/dial_in_numbers')).body.map((number: Record<string, unknown>) => [
        number.number,
        prices.get(number.grouped_billing_id) ?? null,
      ]),
    );
    const called = tables.calls.find({ organization_id, dnis: { above: '' } });
    const charged = called.map(({ dnis, minute_usage_id }) => [
      dnis,
      tables.charges.get(minute_usage_id)!.rate,
    ]);
    // Without any calls the next check would pass on an empty list.
    expect(charged.length).toBeGreaterThan(0);
    expect(charged.filter(([number, rate]) => read.get(number) !== rate)).toEqual([]);
    // Had no group matched, every number would read null and the set would hold one value. Four
    // shows that the prices really differ.
    expect(new Set(read.values()).size).toBe(4);
  }
});

test('offers thousands of numbers to everybody, but none that are hidden from them', async () => {
  const [guest, priya] = [await person(), await person('priya@velmora.example')];
  const list = async () => (await guest.get('/dial_in_numbers')).body as Record<string, unknown>[];
  const all = await list();
  // The 3000 are the seeded numbers for meetings. Personal ones are seeded besides them and must
  // not be counted here.
  expect([all.length, new Set(all.map(({ country_code }) => country_code)).size > 80]).toEqual([3000, true]);
  expect(all[0]).not.toHaveProperty('carrier');
  // Only the country is translated for the reader, the city stays as it is stored.
  const german = await guest.fetch('/dial_in_numbers', { headers: { 'accept-language': 'de-CH,de;q=0.9' } });
  expect((await german.json())[0].formatted_location_and_country).toBe('Washington, Vereinigte Staaten');
  const personal = (await guest.get('/dial_in_numbers?number_type=1')).body as typeof all;
  expect(personal.length).toBeGreaterThan(80);
  // No personal number may turn up in the ordinary list.
  expect(personal.filter(({ number }) => all.some((other) => other.number === number))).toEqual([]);

  const change = (who: Visitor, id: number, body: object) => who.put(`/dial_in_numbers/${id}`, body);
  // A guest isn't signed in at all, hence 401. Someone signed in without the right gets 403 in the
  // tests below.
  expect((await change(guest, 301, { display: false })).status).toBe(401);
  await change(priya, 301, { display: false });
  await change(priya, 302, { organizations_hidden_from: [1] });
  await change(priya, 303, { organizations_hidden_from: [2] });
  // Number 301 is switched off and 302 is hidden from company 1, whose view the guest gets. Hiding
  // 303 from company 2 changes nothing here, so the list now begins with 303.
  expect((await list()).map(({ id }) => id).slice(0, 2)).toEqual([303, 304]);
});

test('lists for a meeting what its people can dial, and which numbers its invitation names', async () => {
  const [guest, priya] = [await person(), await person('priya@velmora.example')];
  const meeting = service.data.meetings.find(({ organization_id }) => organization_id === 1)!;
  // Meetings and accounts hold feature ids, not ids: 404 stands for number 304.
  meeting.dial_in_ids = [404];
  await priya.put('/dial_in_numbers/305', { organizations_hidden_from: [1] });
  // The guest has to open the meeting by its access code first, as the next test shows that the id
  // alone doesn't count.
  await guest.get(`/conf/fetch/${meeting.access_code}`);
  const { body } = await guest.get(`/dial_in_numbers?conference_call_id=${meeting.id}`);
  const named = body.filter(({ in_invitation }: { in_invitation?: boolean }) => in_invitation);
  expect(named.map(({ feature_id }: { feature_id: number }) => feature_id)).toEqual([404]);
  // The meeting belongs to company 1, so a number hidden from that company is missing from its
  // list.
  expect(body.some(({ id }: { id: number }) => id === 305)).toBe(false);
});

test('shows the numbers that a company has bought to nobody who only guesses the id of a meeting there', async () => {
  const guest = await person();
  const { meetings, accounts, dialInNumbers } = service.data;
  const host = accounts.find(({ organization_id }) => organization_id === 2)!;
  const meeting = newMeeting(host, { id: service.newId(), access_code: '5550001112' });
  meetings.push(meeting);
  dialInNumbers.find(({ id }) => id === 309)!.organization_id = 2;
  const isShown = async () =>
    (await guest.get(`/dial_in_numbers?conference_call_id=${meeting.id}`)).body.some(
      ({ id }: { id: number }) => id === 309,
    );
  // The same request is made twice, and only the access code used in between makes the difference.
  expect(await isShown()).toBe(false);
  await guest.get(`/conf/fetch/${meeting.access_code}`);
  expect(await isShown()).toBe(true);
  // The number is given back, since later tests use the same service.
  dialInNumbers.find(({ id }) => id === 309)!.organization_id = null;
});

test('replaces a number by one that everybody who has it can use, and says whom it concerns', async () => {
  const [marta, priya] = [await person('marta@northlight.example'), await person('priya@velmora.example')];
  const { accounts, series, dialInNumbers } = service.data;
  const about = async (source_id: number) =>
    (await priya.get(`/dial_in_numbers/rehome?source_id=${source_id}`)).body;
  const move = (source_id: number, destination_id: number) =>
    priya.put('/dial_in_numbers/rehome', { source_id, destination_id });
  expect((await marta.get('/dial_in_numbers/rehome?source_id=304')).status).toBe(403);
  const { hosts, meetings, destination_ids } = await about(304);
  // Every account starts with number 304, so all of them would be touched by its replacement.
  expect([hosts, meetings > series.length]).toEqual([accounts.length, true]);
  const [personal, other] = dialInNumbers.filter(({ number_type }) => number_type === 1);
  // Seven are skipped, which leaves 308, 309 and 310. They become a number hidden from company 2,
  // one out of use and one owned by company 2.
  const [, , , , , , , hidden, dead, clinics] = dialInNumbers;
  Object.assign(hidden!, { organizations_hidden_from: [2] });
  Object.assign(dead!, { active: false });
  Object.assign(clinics!, { organization_id: 2 });
  // None of these four would work for everybody who has 304. The list of choices must leave them
  // out, and the move itself must refuse them as well.
  for (const { id } of [hidden!, dead!, clinics!, personal!]) {
    expect((await about(304)).destination_ids).not.toContain(id);
    expect((await move(304, id)).status).toBe(422);
  }
  expect(destination_ids).toContain(306);
  expect((await move(304, 306)).status).toBe(200);
  // Feature 404 gave way to 406 in its place, in accounts and in the meetings of series alike,
  // while 401 stayed.
  for (const ids of [accounts[0]?.dial_in_ids, series[0]?.meeting.dial_in_ids])
    expect(ids).toEqual([401, 406]);
  expect(await about(304)).toMatchObject({ hosts: 0, meetings: 0 });

  // One person has one personal number, and nobody else that one.
  const choose = (who: Visitor, number_id: number) => who.put('/accounts/set_callme_number', { number_id });
  expect((await choose(marta, personal!.id)).status).toBe(200);
  expect((await choose(priya, personal!.id)).status).toBe(422);
  const offered = async (who: Visitor) =>
    (await who.get('/dial_in_numbers?number_type=1')).body.map(({ id }: { id: number }) => id);
  // Whoever holds a personal number still finds it in the list, and it is gone only for others.
  expect(await offered(marta)).toContain(personal!.id);
  expect(await offered(priya)).not.toContain(personal!.id);
  await choose(priya, other!.id);
  // The move is refused while Priya holds the destination, because two people would then share it.
  // She takes the next number below, and the same move goes through and carries Marta's choice
  // along.
  expect((await move(personal!.id, other!.id)).status).toBe(422);
  await choose(priya, other!.id + 1);
  await move(personal!.id, other!.id);
  expect(accounts.find(({ person: { name } }) => name === 'Marta Lindqvist')?.call_me_number).toBe(other!.id);
});

test('a company has numbers of its own, pays for them, and asks for more', async () => {
  const [marta, priya] = [await person('marta@northlight.example'), await person('priya@velmora.example')];
  const wish = {
    country_code: 'US',
    phone_number: '14155550199',
    organization_id: 1,
    carrier: null,
    locale: null,
  };
  expect((await marta.post('/dial_in_numbers', wish)).status).toBe(403);
  const { body: own } = await priya.post('/dial_in_numbers', { ...wish, billing_amount: 4500 });
  // No locale was given, so `en-US` was derived for the number.
  expect(own).toMatchObject({ international_format: '+1 415 555 0199', organization_id: 1, locale: 'en-US' });
  expect((await priya.post('/dial_in_numbers', wish)).status).toBe(422);
  // ids can be guessed, and the calls would be on the company's bill
  const use = async (who: Visitor) =>
    (await who.put('/accounts/change_dial_ins', { dial_in_ids: [own.feature_id] })).status;
  // The number belongs to company 1. Marta can take it, but Priya can't, although she made it.
  expect([await use(marta), await use(priya)]).toEqual([200, 422]);
  // nor is there a number for those whose plan doesn't bring it, unless they have it already
  await priya.put(`/dial_in_numbers/${own.id}`, { product_ids: [999_999] });
  const kwame = await person('kwame@northlight.example');
  // The product asked for is one that neither has. Marta keeps the number because she holds it
  // already, Kwame would be new to it.
  expect([await use(marta), await use(kwame)]).toEqual([200, 422]);
  await priya.put(`/dial_in_numbers/${own.id}`, { product_ids: [], remove_product_ids: [999_999] });
  const seenBy = async (who: Visitor, company: number) =>
    (await who.get(`/dial_in_numbers?organization_id=${company}`)).body.some(
      ({ id }: { id: number }) => id === own.id,
    );
  expect([await seenBy(marta, 1), await seenBy(priya, 2)]).toEqual([true, false]);
  // Gives the amounts of the company's active dial-in subscriptions, one entry for each, so
  // `[4500]` also says that there is just one.
  const paid = async () =>
    (await marta.get('/organization_subscriptions')).body
      .filter(
        ({ product_name, status }: Record<string, string>) =>
          /dial-in/.test(product_name!) && status === 'Active',
      )
      .map(({ billing_amount }: { billing_amount: number }) => billing_amount);
  expect(await paid()).toEqual([4500]);
  // no list price, period or promo code takes the place of what the numbers cost
  const subscription = service.tables.subscriptions.last({ organization_id: 1, product_id: 6 })!;
  for (const change of [{ billing_period: 'Yearly' }, { promo_code: 'NONPROFIT' }])
    expect((await priya.put(`/organization_subscriptions/${subscription.id}`, change)).status).toBe(422);
  await priya.post('/dial_in_numbers', {
    ...wish,
    phone_number: '14155550198',
    billing_amount: 250,
    active: false,
  });
  // The second number isn't active, so its 250 isn't added to the bill.
  expect(await paid()).toEqual([4500]);

  // hidden from one company it is still there for the others, and belongs to nobody new
  const hide = {
    hidden_from_org: true,
    organization_id: 2,
    add_product_ids: [2, 3],
    remove_product_ids: [3],
  };
  const { body: hidden } = await priya.put('/dial_in_numbers/306', hide);
  // In this request the company only says from whom the number is hidden, so it doesn't become the
  // owner. Product 3 is both added and removed, and the removal wins.
  expect(hidden).toMatchObject({ organizations_hidden_from: [2], organization_id: null, product_ids: [2] });
  // a number that comes with some products is for those who have one of them
  const dialled = async (who: Visitor) =>
    (await who.get('/dial_in_numbers')).body.some(({ id }: { id: number }) => id === 307);
  await priya.put('/dial_in_numbers/307', { add_product_ids: [3] });
  expect(await dialled(marta)).toBe(false);
  await priya.put('/dial_in_numbers/307', { add_product_ids: [2] });
  // The number now asks for product 3 or 2, and having one of them is enough.
  expect(await dialled(marta)).toBe(true);
  await priya.put(`/dial_in_numbers/${own.id}`, { active: false });
  // The company's only active number of its own is switched off, and the subscription that paid
  // for it ends with it.
  expect(await paid()).toEqual([]);
  // One that was given at its list price isn't ended by a number that costs nothing more.
  await priya.post('/organization_subscriptions', { organization_id: 1, product_id: 6, host_limit: 1 });
  await priya.post('/dial_in_numbers', { ...wish, phone_number: '14155550197' });
  expect(await paid()).toEqual([4500]);

  await marta.post('/dial_in_number_requests', { country_code: 'SE', greeting: 'Hej', notes: 'Soon' });
  expect(service.mailbox.latest('priya@velmora.example')?.text).toContain('Country: Sweden (SE)');
  const all = '/dial_in_numbers?exclude_hidden=false';
  // Asking for hidden numbers too is refused to a company's administrator, and gives the
  // reseller's more than the 3000.
  expect([(await marta.get(all)).status, (await priya.get(all)).body.length > 3000]).toEqual([403, true]);
});
