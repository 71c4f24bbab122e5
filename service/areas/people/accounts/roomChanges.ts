import { isEqual } from 'es-toolkit';
import type { Service } from '../../../ground/service';
import type { Account } from './Account';

/** What opens a host's own room, and how people are received there and in all their other meetings. */
const roomOf = (account: Account) => ({
  conference_code: account.conference_code,
  conference_security_code: account.conference_security_code,
  additional_security_type: account.additional_security_type,
  waiting_room: account.waiting_room_allowed,
  entry_chime: account.conference_call_settings.entry_chime ?? false,
  request_reference_number: account.request_reference_number ?? false,
});
export type Room = ReturnType<typeof roomOf>;

/**
 * Called after one of these has changed; areas that have given or told them to others add what follows. One that refuses
 * the change has done nothing yet.
 */
export const roomChanges = new Set<(service: Service, account: Account, before: Room, now: Room) => void>();

/** Runs a change of the account, and has everything follow that depends on its room. Refused, it changes nothing. */
export function changingRoom(service: Service, account: Account, change: () => void): void {
  const before = roomOf(account);
  const held = structuredClone(account);
  change();
  const now = roomOf(account);
  if (isEqual(before, now)) return;
  try {
    for (const follow of roomChanges) follow(service, account, before, now);
  } catch (error) {
    Object.assign(account, held);
    throw error;
  }
}
