// @vitest-environment jsdom
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';

// Hoisted above the imports, since a module may ask for `matchMedia` while it loads, and jsdom has
// none. It answers that no query matches.
vi.hoisted(() => {
  window.matchMedia = vi.fn().mockReturnValue({ matches: false, addEventListener: vi.fn() });
});

import { localDay } from '@/core/formats/localDay';
import { useIsPaused } from '@/ui/time/useIsPaused';
import type { ChatRoom } from '../rooms/ChatRoom';
import { slugText } from './channels/slugText';
import { findRoom, roomAddress } from './roomAddress';
import { hoursOf, nextFullHour } from './sidebar/pauseHours';

const member = (id: number, name: string) => ({ id, name });
const [me, ama, ben] = [member(1, 'Me'), member(2, 'Ama Ray'), member(3, 'Ben Ama')];
/**
 * The viewer is in every conversation, ahead of the others.
 */
const conversation = (id: number, ...accounts: ChatRoom['accounts']): ChatRoom => ({
  id,
  room_type: 'private_chat',
  accounts: [me!, ...accounts],
});
const channel = (id: number, slug: string): ChatRoom => ({ id, room_type: 'main', slug, accounts: [] });
/**
 * Rooms 42 and 50 clash on purpose: the slug of one is the id of the other.
 */
const rooms = [
  conversation(10, ama!),
  conversation(11, ama!, ben!),
  channel(12, 'amateurs'),
  channel(42, 'general'),
  channel(50, '42'),
];
// Room 50 goes by its number because its slug has digits only.
it('gives each room one address', () => {
  expect(rooms.map(roomAddress)).toEqual([
    '/conf/chat/room/10',
    '/conf/chat/room/11',
    '/conf/chat/room/amateurs',
    '/conf/chat/room/general',
    '/conf/chat/room/50',
  ]);
  // An id wins over a slug, so '42' finds room 42 and not room 50.
  expect(['42', 'general', 'gone'].map((name) => findRoom(rooms, name)?.id)).toEqual([42, 42, undefined]);
  // Slugs lose capitals, blanks, accents and the exclamation mark, but keep digits and hyphens.
  expect([' My Team!', 'sales-2024', 'Réunion'].map(slugText)).toEqual(['myteam', 'sales-2024', 'reunion']);
});

// At 14:20 today begins with 15, while the next day has all its hours.
it('pauses for whole hours that are still to come', () => {
  const afternoon = new Date(2027, 0, 1, 14, 20);
  const night = new Date(2027, 0, 1, 23, 30);
  const hours = (day: string, now: Date) => [hoursOf(day, now)[0], hoursOf(day, now).at(-1)];
  expect([hours('2027-01-01', afternoon), hours('2027-01-02', afternoon)]).toEqual([
    [15, 23],
    [0, 23],
  ]);
  // At 23:30 the next full hour is 00:00, so the first day on offer is tomorrow, complete from 0
  // to 23.
  expect([localDay(nextFullHour(night)), hours('2027-01-02', night)]).toEqual(['2027-01-02', [0, 23]]);
});

it('says that a pause has ended when it has', () => {
  // Clock and timers are both faked, and before the hook is drawn, so that it counts from noon.
  vi.useFakeTimers({ now: Date.parse('2027-01-01T12:00:00Z') });
  const { result } = renderHook(() => useIsPaused('2027-01-01T14:00:30Z'));
  // Two hours and 29 seconds lead to 14:00:29, one second before the end; the next step reaches
  // 14:00:30 exactly, which already counts as over.
  act(() => vi.advanceTimersByTime(2 * 3600_000 + 29_000));
  expect(result.current).toBe(true);
  act(() => vi.advanceTimersByTime(1_000));
  expect(result.current).toBe(false);
  vi.useRealTimers();
});
