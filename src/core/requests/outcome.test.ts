import { expect, it } from 'vitest';
import { type RequestPhases, settle } from './Outcome';
import { RequestError } from './RequestError';

const refusal = new RequestError('This name is taken.', 422, 'name');
const offline = new TypeError('Failed to fetch');

it.each<[string, () => Promise<unknown>, RequestPhases<unknown>['reason'], object, string[]]>([
  ['an answer', async () => 1, undefined, { data: 1 }, ['succeed 1']],
  ['an empty answer', async () => undefined, undefined, { data: undefined }, ['succeed undefined']],
  ['a refusal', () => Promise.reject(refusal), undefined, { error: refusal }, [`fail ${refusal}`]],
  [
    'no answer, in words of our own',
    () => Promise.reject(offline),
    undefined,
    { error: 'errors.generic_error' },
    ['fail errors.generic_error'],
  ],
  [
    'a failure before anything was sent, in words for this request',
    () => {
      throw offline;
    },
    () => 'settings.avatar.error',
    { error: 'settings.avatar.error' },
    ['fail settings.avatar.error'],
  ],
])('answers with %s, between the two phases', async (_, send, reason, outcome, heard) => {
  const phases: string[] = [];
  const result = await settle(send, {
    starting: () => phases.push('starting'),
    succeed: (data) => phases.push(`succeed ${data}`),
    reason,
    fail: (said) => phases.push(`fail ${said}`),
    done: () => phases.push('done'),
  });
  expect([result, phases]).toEqual([outcome, ['starting', ...heard, 'done']]);
});

it("doesn't call a request failed because somebody who hears of its success throws", async () => {
  const phases: string[] = [];
  const request = settle(async () => 1, {
    succeed: () => {
      throw new Error('a fault in a screen');
    },
    fail: () => phases.push('fail'),
    done: () => phases.push('done'),
  });
  await expect(request).rejects.toThrow('a fault in a screen');
  expect(phases).toEqual(['done']);
});
