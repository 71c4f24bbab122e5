/*
 * Starts one service for both tests and closes it after them. The rule added in the second test
 * stays registered on that service, so a test put after it would meet the changed features too.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../testing';
import { featureRules } from './features';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

test('lists the feature types with their parameters', async () => {
  const { body } = await new Visitor(service).get('/features');
  expect(body).toContainEqual({ type: 25 });
  expect(body).toContainEqual({ type: 97, param: 720 });
});

test('lets areas decide what a company or a meeting has', async () => {
  // Company 2 loses type 25, and any meeting raises the parameter of type 97 from the seeded 720
  // to 1080. The meeting picked below belongs to company 2, so one request shows both changes.
  featureRules.of(service).add((features, { company, meeting }) => {
    if (company.id === 2) features.delete(25);
    if (meeting) features.set(97, 1080);
  });
  const has = async (query: string) => (await new Visitor(service).get(`/features${query}`)).body;
  const elsewhere = service.data.meetings.find(({ organization_id }) => organization_id === 2)!;
  expect(await has('')).toContainEqual({ type: 25 });
  const there = await has(`?conference_call_id=${elsewhere.id}`);
  expect(there).not.toContainEqual({ type: 25 });
  expect(there).toContainEqual({ type: 97, param: 1080 });
});
