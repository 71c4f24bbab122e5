import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../testing';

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
