/*
 * Runs a real test service to check who may rate a meeting, how partial ratings add up, and what
 * administrators can download.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startTestService, Visitor } from '../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const signedIn = (username: string) => Visitor.open(service, username);
const HOST = 'hanna@northlight.example';

it('takes feedback from whoever was there, and gives it to administrators', async () => {
  const [guest, other, host] = [
    await Visitor.open(service),
    await Visitor.open(service),
    await signedIn(HOST),
  ];
  const { body } = await guest.get('/conf/fetch/4829153301?access_code=true');
  const path = `/call_feedback/${body.participant.guid}`;
  // Neither another guest nor a signed-in account can write under this participant's guid.
  for (const stranger of [other, host]) expect((await stranger.put(path, { rating: 1 })).status).toBe(403);
  expect((await guest.put(path, { rating: 6 })).status).toBe(422);
  await guest.put(path, { rating: 2 });
  // Sends no rating, so the 2 from before must survive beside the new comment.
  const { body: kept } = await guest.put(path, { comment: '=HYPERLINK("x"), echo' });
  expect(kept).toMatchObject({ rating: 2, description: '=HYPERLINK("x"), echo' });

  const read = (visitor: Visitor) => visitor.fetch('/call_feedback.csv');
  // Nobody is signed in at the guest's browser, hence 401; the host is, but lacks the right, hence
  // 403.
  expect([(await read(guest)).status, (await read(host)).status]).toEqual([401, 403]);
  const table = await (await read(await signedIn('marta@northlight.example'))).text();
  // one line for both, in which no formula runs
  expect(table.trim().split('\r\n')).toEqual([
    expect.stringContaining('"rating","comment"'),
    expect.stringContaining('"2","\'=HYPERLINK(""x""), echo"'),
  ]);
});
