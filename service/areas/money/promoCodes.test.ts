/*
 * Exercises the promo code routes over a service that is started once and shared, so what one test
 * creates or deletes stays for the next. The first test goes through the rights of four visitors
 * and then the life of one code; the table after it posts drafts that must be refused.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startTestService, Visitor } from '../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const signedIn = (username: string) => Visitor.open(service, username);
const codes = (records: { code: string }[]) => records.map(({ code }) => code);

it('lets the reseller’s administrators alone read and change promo codes', async () => {
  const [guest, host, company, reseller] = [
    await Visitor.open(service),
    await signedIn('hanna@northlight.example'),
    await signedIn('marta@northlight.example'),
    await signedIn('priya@velmora.example'),
  ];
  // The percentage is sent as text, as a form field would send it, and is expected back as the
  // number 30.
  const draft = { code: 'SPRING', percentage_discount: '30' };
  for (const [visitor, status] of [
    [guest, 401],
    [host, 403],
    [company, 403],
  ] as const) {
    // The id 1 need not be right here: rights are checked before any code is looked up or any
    // draft is read.
    const answers = [
      await visitor.get('/promo_codes'),
      await visitor.post('/promo_codes', draft),
      await visitor.put('/promo_codes/1', draft),
      await visitor.delete('/promo_codes/1'),
    ];
    expect(answers.map((answer) => answer.status)).toEqual([status, status, status, status]);
  }
  const { body: created } = await reseller.post('/promo_codes', draft);
  expect(created).toMatchObject({ code: 'SPRING', percentage_discount: 30, subscription_count: 0 });
  // Changing only the case must not collide with the code itself, and 0 is a valid percentage.
  await reseller.put(`/promo_codes/${created.id}`, { code: 'spring', percentage_discount: 0 });
  // Without a code in the body, "spring" from the step before has to survive.
  const { body: raised } = await reseller.put(`/promo_codes/${created.id}`, { percentage_discount: '40' });
  expect(raised).toMatchObject({ code: 'spring', percentage_discount: 40 });
  await reseller.delete('/promo_codes/1');
  const { body: list } = await reseller.get('/promo_codes');
  // New codes are appended and changed in place, so "spring" stands last.
  expect(codes(list)).toEqual(['NONPROFIT', 'WELCOMEBACK', 'PARTNER-BRIGHTWATER-2025', 'spring']);
});

it.each([
  [{ code: ' ', percentage_discount: 5 }, 'code'],
  [{ code: 'nonprofit', percentage_discount: 5 }, 'code'],
  [{ code: 'NEW', percentage_discount: 101 }, 'percentage_discount'],
  [{ code: 'NEW', percentage_discount: '2.5' }, 'percentage_discount'],
  [{ code: 'NEW', percentage_discount: '' }, 'percentage_discount'],
])('refuses %j because of its %s', async (draft, field) => {
  const reseller = await signedIn('priya@velmora.example');
  const { status, body } = await reseller.post('/promo_codes', draft);
  // The whole list of keys is compared, so an error for a second field would fail too.
  expect([status, Object.keys(body.errors)]).toEqual([422, [field]]);
});
