/*
 * Checks how the first new message is found, how RoomScroll begins drawing near it, and how the
 * store keeps the count of new messages from the moment a room is opened.
 */
import { expect, it } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import type { ChatMessage } from '../messages/ChatMessage';
import { UnreadMessages } from '../messages/UnreadMessages';
import { RoomScroll } from './RoomScroll';
import { findFirstNew } from './useFirstNew';

/**
 * A negative number stands for an own message: -2 becomes id 2 with sentByMe.
 */
const messages = [1, -2, 3, 4, -5, 6].map((id) => ({ id: Math.abs(id), sentByMe: id < 0 }) as ChatMessage);

it('counts back over what others had written when the room was opened', () => {
  // Up to id 5 the others wrote 1, 3 and 4, so one unread gives 4, two give 3 and three give 1.
  // Message 6 came later and isn't counted.
  const found = [1, 2, 3].map((unread) => findFirstNew(messages, 5, unread));
  expect(found).toEqual([4, 3, 1]);
  // Up to id 6 there are four by others; nine unread reach beyond them and find nothing.
  expect([findFirstNew(messages, 6, 1), findFirstNew(messages, 6, 0), findFirstNew(messages, 6, 9)]).toEqual([
    6,
    undefined,
    undefined,
  ]);
});

it('draws a long room from where its reader goes on, as soon as that is known', () => {
  const many = Array.from({ length: 100 }, (_, id) => ({ id, sentByMe: false }) as ChatMessage);
  const scroll = new RoomScroll(() => undefined);
  const first = (goal?: number) => scroll.drawn(many, goal)[0]?.id;
  // Without a goal the last 40 of 100 are drawn, from 60. Goal 20 starts ten earlier, at 10, and
  // naming it again moves nothing.
  expect([first(), first(20), first(20)]).toEqual([60, 10, 10]);
  expect(scroll.followBottom).toBe(false);
});

it('knows what was new in a room also when that is counted after it was opened', () => {
  const count = (data: Record<number, number>) =>
    dispatch({ type: 'RECEIVE_CHAT_UNREAD_MESSAGE_COUNTS', data });
  dispatch({ type: 'SET_VIEWING_ROOM_ID', roomID: 7 });
  count({ 7: 30, 8: 2 });
  // Reading brings the current count to 0, but the 30 from the opening must stay.
  count({ 7: 0 });
  expect([UnreadMessages.getNewWhenOpened(7), UnreadMessages.getUnreadMessageCountForRoom(7)]).toEqual([
    30, 0,
  ]);
  dispatch({ type: 'SET_VIEWING_ROOM_ID', roomID: 8 });
  // Room 8 was counted before it was opened, and its 2 are still found; opening it clears what was
  // kept for room 7.
  expect([UnreadMessages.getNewWhenOpened(7), UnreadMessages.getNewWhenOpened(8)]).toEqual([0, 2]);
});
