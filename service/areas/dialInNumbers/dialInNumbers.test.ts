/*
 * Drives one running service as a guest and as an administrator, through requests, and compares
 * what they are answered with what the service holds. All three tests share that service and its
 * numbers, so what one hides stays hidden for the next. The first has to run first: it counts the
 * full list before anything is hidden.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

async function person(username?: string) {
  const visitor = await Visitor.open(service);
  if (username) await visitor.put('/login/login_page', { username, password: 'Velmora-2027' });
  return visitor;
}

test('offers thousands of numbers to everybody, but none that are hidden from them', async () => {
  const [guest, priya] = [await person(), await person('priya@velmora.example')];
  const list = async () => (await guest.get('/dial_in_numbers')).body as Record<string, unknown>[];
  const all = await list();
  expect([all.length, new Set(all.map(({ country_code }) => country_code)).size > 80]).toEqual([3000, true]);
  expect(all[0]).not.toHaveProperty('carrier');
  const personal = (await guest.get('/dial_in_numbers?number_type=1')).body as typeof all;
  expect(personal.length).toBeGreaterThan(80);
  expect(personal.filter(({ number }) => all.some((other) => other.number === number))).toEqual([]);

  // The same change is tried twice: the guest is refused with 401, then the administrator makes
  // it. The guest counts as company 1, so 301 and 302 vanish, while 303, hidden from company 2,
  // now leads the list.
  const change = (who: Visitor, id: number, body: object) => who.put(`/dial_in_numbers/${id}`, body);
  expect((await change(guest, 301, { display: false })).status).toBe(401);
  await change(priya, 301, { display: false });
  await change(priya, 302, { organizations_hidden_from: [1] });
  await change(priya, 303, { organizations_hidden_from: [2] });
  expect((await list()).map(({ id }) => id).slice(0, 2)).toEqual([303, 304]);
});

test('lists for a meeting what its people can dial, and which numbers its invitation names', async () => {
  const [guest, priya] = [await person(), await person('priya@velmora.example')];
  const meeting = service.data.meetings.find(({ organization_id }) => organization_id === 1)!;
  // Meetings hold a `feature_id`, not an `id`: 404 belongs to number 304.
  meeting.dial_in_ids = [404];
  await priya.put('/dial_in_numbers/305', { organizations_hidden_from: [1] });
  const { body } = await guest.get(`/dial_in_numbers?conference_call_id=${meeting.id}`);
  const named = body.filter(({ in_invitation }: { in_invitation?: boolean }) => in_invitation);
  expect(named.map(({ feature_id }: { feature_id: number }) => feature_id)).toEqual([404]);
  expect(body.some(({ id }: { id: number }) => id === 305)).toBe(false);
});

test('moves everybody from one number to another', async () => {
  const priya = await person('priya@velmora.example');
  // Number 305 was hidden from company 1 above, yet can still be a destination. The account's 404
  // becomes 405, and its 401 stays.
  await priya.put('/dial_in_numbers/rehome', { source_id: 304, destination_id: 305 });
  expect(service.data.accounts[0]?.dial_in_ids).toEqual([401, 405]);
});
