// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { expect, it, vi } from 'vitest';
import { type Action, Dispatcher } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { handToBot, redeemAnswer } from './ClientBot';

it('takes one answer to each command, however quickly others follow, and none from 30 seconds on', async () => {
  // Only the date is faked. Real timers must go on running, or the storage that stands in for
  // IndexedDB would never answer.
  vi.useFakeTimers({ toFake: ['Date'] });
  // Has to be the person_id given to handToBot below, or each answer would be refused as INVALID
  // SENDER.
  vi.spyOn(Account, 'getPersonId').mockReturnValue(3);
  const commands: string[] = [];
  const refusals: string[] = [];
  Dispatcher.register((action) => {
    if (action.type === 'CLIENT_BOT_MESSAGE')
      commands.push((action as Action<typeof action.type>).message.id);
    if (action.type === 'CLIENT_BOT_MESSAGE_REJECTED')
      refusals.push((action as Action<typeof action.type>).reason);
  });
  for (const text of ['/weather', '/news']) await handToBot(text, { room_id: 7, person_id: 3 });
  vi.advanceTimersByTime(1000);
  const [first = '', late = ''] = commands;
  // Both begin before either has looked anything up: the first marks the id as being answered, so
  // the second is refused at once.
  expect(await Promise.all([redeemAnswer(first), redeemAnswer(first)])).toEqual([7, undefined]);
  vi.advanceTimersByTime(30_000);
  // The first command was deleted when it was redeemed; the other is 1,000 + 30,000 = 31,000 ms
  // old by now.
  expect([await redeemAnswer(first), await redeemAnswer(late)]).toEqual([undefined, undefined]);
  expect(refusals).toEqual(['INVALID ID', 'INVALID ID', 'OLD MESSAGE']);
});
