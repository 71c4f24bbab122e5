/*
 * Pins down that `changesIn` cuts nested records to their changed fields: the equal copy of
 * `numbers` and the untouched `pin` stay out.
 */
import { expect, test } from 'vitest';
import { changesIn } from './changesIn';

test('a form sends what was changed in it, and nothing that others may have changed meanwhile', () => {
  const held = { id: 7, numbers: [1, 2], account: { name: 'Ines', pin: { number: '12' } }, note: undefined };
  expect(
    changesIn(held, { ...held, numbers: [1, 2], account: { name: 'Ines D.', pin: { number: '12' } } }),
  ).toEqual({
    account: { name: 'Ines D.' },
  });
  // Lists go whole, even when emptied.
  expect(changesIn(held, { ...held, numbers: [] })).toEqual({ numbers: [] });
  expect(changesIn({}, { id: 7 })).toEqual({ id: 7 });
});
