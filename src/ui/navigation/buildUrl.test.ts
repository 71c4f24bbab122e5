import { expect, it } from 'vitest';
import { buildUrl, urls } from './buildUrl';

it('fills the parameters of an address, each as one segment', () => {
  urls.TEST_PROMPT = '/custom_prompt/:id?/:part';
  expect([{}, { id: 7 }, { id: 0, part: 'a/b?c' }].map((params) => buildUrl('TEST_PROMPT', params))).toEqual([
    '/custom_prompt',
    '/custom_prompt/7',
    '/custom_prompt/a%2Fb%3Fc',
  ]);
  expect(() => buildUrl('NOWHERE')).toThrow('NOWHERE');
});
