import { expect, it } from 'vitest';
import type { ChatMessage } from '../messages/ChatMessage';
import { findFirstNew } from './useFirstNew';

const messages = [1, -2, 3, 4, -5, 6].map((id) => ({ id: Math.abs(id), sentByMe: id < 0 }) as ChatMessage);

it('counts back over what others had written when the room was opened', () => {
  const found = [1, 2, 3].map((unread) => findFirstNew(messages, 5, unread));
  expect(found).toEqual([4, 3, 1]);
  expect([findFirstNew(messages, 6, 1), findFirstNew(messages, 6, 0), findFirstNew(messages, 6, 9)]).toEqual([
    6,
    undefined,
    undefined,
  ]);
});
