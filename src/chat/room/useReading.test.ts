// @vitest-environment jsdom
import { renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { ChatActions } from '../actions/ChatActions';
import type { ChatMessage } from '../messages/ChatMessage';
import { RoomScroll } from './RoomScroll';
import { useReading } from './useReading';

it('marks what others write as read, also above own words that were not taken', () => {
  // Replaced so that the calls are recorded without the action running.
  const mark = vi.spyOn(ChatActions, 'updateLastChatMessageRead').mockImplementation(() => undefined);
  const theirs = (id: number) => ({ id, chat_room_id: 1, sentByMe: false }) as ChatMessage;
  const failed = { id: 'a', chat_room_id: 1, sentByMe: true, isFailed: true } as ChatMessage;
  const scroll = new RoomScroll(() => undefined);
  const { rerender } = renderHook(({ messages }) => useReading(messages, 7, scroll, () => undefined), {
    initialProps: { messages: [theirs(1), failed] },
  });
  // The failed message stays the newest in both renders, so a look at the last entry alone would
  // miss message 2.
  rerender({ messages: [theirs(1), theirs(2), failed] });
  expect(mark.mock.calls.map(([{ chat_message_id }]) => chat_message_id)).toEqual([1, 2]);
});

it('stays at the end when files are drawn after their messages, until somebody scrolls up', () => {
  const container = document.createElement('div');
  // jsdom does no layout, so position and content height are kept here and the getters below read
  // them.
  const room = { top: 0, full: 800 };
  Object.defineProperties(container, {
    scrollHeight: { get: () => room.full },
    clientHeight: { value: 500 },
    scrollTop: { get: () => room.top, set: (top: number) => (room.top = Math.min(top, room.full - 500)) },
  });
  container.innerHTML = '<div class="item--message"></div>';
  // The last message is 20 px high and ends with the content; its box moves with the scroll
  // position, as in a browser.
  const last = () => ({ top: room.full - 20 - room.top, bottom: room.full - room.top }) as DOMRect;
  container.firstElementChild!.getBoundingClientRect = last;
  container.getBoundingClientRect = () => ({ top: 0, bottom: 500 }) as DOMRect;
  // scrollToBottom does nothing unless the page is visible.
  Object.defineProperty(document, 'visibilityState', { value: 'visible', configurable: true });
  const scroll = new RoomScroll(() => undefined);
  scroll.container = container;
  // The setter caps the position at 800 - 500, so 300 is remembered as the end.
  scroll.scrollToBottom();
  // The position is still the remembered 300, so the growth isn't taken for leaving, and the check
  // moves on to 1500 - 500 = 1000.
  room.full = 1500;
  scroll.checkMessagePosition();
  expect([room.top, scroll.followBottom]).toEqual([1000, true]);
  // 300 lies before the end at 1000, so the unforced scroll leaves it alone. The check then finds
  // the last message at 1180, below the view's 500, and following stops.
  room.top = 300;
  // before the browser tells of it
  scroll.scrollToBottom(false);
  scroll.checkMessagePosition();
  expect([room.top, scroll.followBottom]).toEqual([300, false]);
});

it('draws what was written before a message that came in while its room was closed', () => {
  const scroll = new RoomScroll(() => undefined);
  const messages = Array.from({ length: 100 }, (_, id) => ({ id }) as ChatMessage);
  expect(scroll.drawn(messages.slice(-1))).toHaveLength(1);
  // The message drawn first is now at index 9, beyond the latest allowed start of 0, so drawing
  // begins at 0 again.
  expect(scroll.drawn(messages.slice(-10))).toHaveLength(10);
  // Here the held start is index 90 and the latest allowed one 60, which leaves the usual 40.
  expect(scroll.drawn(messages)).toHaveLength(40);
});
