/*
 * Signs up one host and checks the limits on departments, chat rooms and webhook endpoints by
 * adding until the service refuses.
 */
import { expect, test } from 'vitest';
import { startTestService, Visitor } from './testing';

test('nobody adds without end to what is kept for all companies together', async () => {
  const service = await startTestService();
  const host = await Visitor.open(service);
  const password = 'Velmora-2027';
  await host.put('/account/alternative_signup', { name: 'Free Host', email: 'free@host.example', password });
  const { organization_id } = service.data.accounts.at(-1)!;
  // Sends `most` + 1 requests and expects the first 422 exactly at index `most`. With 20, numbers
  // 0 to 19 go through and number 20 is refused; the 200 shows that adding worked at all.
  const fill = async (most: number, add: (number: number) => Promise<{ status: number }>) => {
    const answers: number[] = [];
    for (let number = 0; number <= most; number += 1) answers.push((await add(number)).status);
    expect([answers.indexOf(422), answers[0]]).toEqual([most, 200]);
  };
  await fill(500, (number) => host.post('/departments', { label: `Team ${number}` }));
  await fill(1000, (number) => host.post('/chat_rooms', { slug: `team-${number}` }));
  const path = `/organization/${organization_id}/webhook_endpoints`;
  await fill(20, (number) => host.post(path, { url: `https://host.example/${number}` }));
  await service.close();
});
