/*
 * Remembers rooms that were viewed: a short list in memory, and one last room for each account
 * through `Platform`.
 */
import { Platform } from '@/core/platform';

const keyOf = (accountId: number | undefined) => `last_room_viewed_for_account_${accountId}`;

/** The rooms that were open since the page was loaded, the latest first. */
let recent: readonly number[] = [];

export const recentRooms = (): readonly number[] => recent;

export function keepLastRoom(accountId: number | undefined, roomId: number): void {
  // A room seen again moves to the front instead of appearing twice: 2 on [3, 2, 1] gives [2, 3,
  // 1].
  recent = [roomId, ...recent.filter((id) => id !== roomId)].slice(0, 20);
  Platform.setLocalValue(keyOf(accountId), String(roomId));
}

export function lastRoom(accountId: number | undefined): number | undefined {
  const id = Number.parseInt(Platform.getLocalValue(keyOf(accountId)) ?? '', 10);
  return Number.isNaN(id) ? undefined : id;
}
