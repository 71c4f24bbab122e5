// @vitest-environment jsdom
import { renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { ChatActions } from '../actions/ChatActions';
import type { ChatMessage } from '../messages/ChatMessage';
import { RoomScroll } from './RoomScroll';
import { useReading } from './useReading';

it('marks what others write as read, also above own words that were not taken', () => {
  const mark = vi.spyOn(ChatActions, 'updateLastChatMessageRead').mockImplementation(() => undefined);
  const theirs = (id: number) => ({ id, chat_room_id: 1, sentByMe: false }) as ChatMessage;
  const failed = { id: 'a', chat_room_id: 1, sentByMe: true, isFailed: true } as ChatMessage;
  const scroll = new RoomScroll(() => undefined);
  const { rerender } = renderHook(({ messages }) => useReading(messages, 7, scroll, () => undefined), {
    initialProps: { messages: [theirs(1), failed] },
  });
  rerender({ messages: [theirs(1), theirs(2), failed] });
  expect(mark.mock.calls.map(([{ chat_message_id }]) => chat_message_id)).toEqual([1, 2]);
});
