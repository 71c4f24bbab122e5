/*
 * Tries the routes for upcoming conferences and the month arithmetic behind them, against one test
 * service that starts before the tests and closes after them. Visitors sign in through the login
 * route and keep their own session. The tests share the service's data: the first ends a running
 * meeting and the second deletes a planned one, so a test added below can't count on either.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../testing';
import { monthsAhead } from './monthOf';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

async function person(username: string) {
  const visitor = await Visitor.open(service);
  await visitor.put('/login/login_page', { username, password: 'Velmora-2027' });
  return visitor;
}
const PATH = '/conf/upcoming_conferences';
const LIVE = 'Portfolio weekly';

test("lists a person's meetings, and tells when one has ended", async () => {
  const [hanna, amara] = [await person('hanna@northlight.example'), await person('amara@northlight.example')];
  const list = async () => (await hanna.get(`${PATH}?month=0`)).body as { id: number; subject: string }[];
  const live = (await list()).find(({ subject }) => subject === LIVE)!;
  expect(live).toMatchObject({
    is_active: true,
    access_code: expect.stringMatching(/^\d+$/),
    participant: { call_organizer: false },
  });

  const { token } = (await hanna.get('/accounts')).body;
  // The subscription has to be confirmed before the meeting ends, or the message could go out
  // before anybody listens.
  const channel = hanna.subscribe('UpcomingConferencesChannel', { account_token: token });
  expect(await channel.confirmed).toBe(true);
  const path = `/conf/end_conference/${live.id}`;
  expect((await hanna.put(path)).status).toBe(404);
  expect((await amara.put(path)).status).toBe(200);
  expect(await channel.next()).toEqual({ month: 0, conference_call_ids: [live.id] });
  expect((await list()).map(({ subject }) => subject)).not.toContain(LIVE);
  channel.close();
});

test('lets only its organizer cancel a meeting, and nobody one that has begun', async () => {
  const [hanna, marta] = [await person('hanna@northlight.example'), await person('marta@northlight.example')];
  const planned = service.data.meetings.find(({ subject }) => subject === 'Weekly studio round')!;
  // Its organizer sees who is invited before anybody has come.
  expect((await hanna.get(`/participants?conference_call_id=${planned.id}`)).body).toHaveLength(10);
  expect((await marta.delete(`${PATH}/${planned.id}`)).status).toBe(404);
  // This changes the service's own record in memory, so the next request already sees a meeting
  // that has begun. Setting it back to null makes the same request succeed.
  planned.started_at = new Date().toISOString();
  expect((await hanna.delete(`${PATH}/${planned.id}`)).status).toBe(409);
  planned.started_at = null;
  expect((await hanna.delete(`${PATH}/${planned.id}`)).status).toBe(200);
  expect(service.data.meetings).not.toContain(planned);
  expect((await (await Visitor.open(service)).get(PATH)).status).toBe(401);
});

test('counts months as the person sees them', () => {
  // In New York both instants are still on 31 January, which gives 0. In UTC the second is already
  // in February, which gives 1. In Tokyo now is already 1 February and the instant is 1 March,
  // which gives 1 again.
  const now = Date.parse('2027-01-31T23:30:00Z');
  expect([
    monthsAhead('2027-02-01T02:00:00Z', 'America/New_York', now),
    monthsAhead('2027-02-01T02:00:00Z', 'UTC', now),
    monthsAhead('2027-03-01T02:00:00Z', 'Asia/Tokyo', now),
  ]).toEqual([0, 1, 1]);
});
