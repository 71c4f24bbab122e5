/*
 * Keeps a room id per account in the platform's local values and reads it back as a number, or as
 * undefined if nothing there parses.
 */
import { Platform } from '@/core/platform';

const keyOf = (accountId: number | undefined) => `last_room_viewed_for_account_${accountId}`;

export const keepLastRoom = (accountId: number | undefined, roomId: number): void =>
  Platform.setLocalValue(keyOf(accountId), String(roomId));

export function lastRoom(accountId: number | undefined): number | undefined {
  const id = Number.parseInt(Platform.getLocalValue(keyOf(accountId)) ?? '', 10);
  return Number.isNaN(id) ? undefined : id;
}
