/*
 * Sends uploads of two sizes to a running test service: one under the upload limit of the speed
 * probe and one over it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

test('takes what a speed test sends, and no endless upload', async () => {
  const visitor = new Visitor(service);
  // A connection that breaks off before an answer gives undefined here, not a failed test.
  const put = async (megabytes: number) => {
    const body = new Uint8Array(megabytes * 1024 * 1024);
    const answer = await visitor.fetch('/upload/1', { method: 'PUT', body }).catch(() => undefined);
    return answer?.status;
  };
  // 15 MB stays under the limit of 20 MB, and 40 MB passes it midway.
  expect(await put(15)).toBe(204);
  // the refusal may close the connection while the client still sends
  expect([413, undefined]).toContain(await put(40));
});
