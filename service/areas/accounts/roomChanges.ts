import type { Service } from '../../ground/service';
import type { Account } from './Account';

/** What opens somebody's own room. */
export type Room = Pick<Account, 'conference_code' | 'conference_security_code' | 'additional_security_type'>;

/** Called after the room has another code or passcode; whoever has given these to others adds what they are told. */
export const roomChanges = new Set<(service: Service, account: Account, before: Room) => void>();

/** Runs a change of the account, and has everything follow that depends on its room. */
export function changingRoom(service: Service, account: Account, change: () => void): void {
  const { conference_code, conference_security_code, additional_security_type } = account;
  change();
  const isSame =
    conference_code === account.conference_code &&
    conference_security_code === account.conference_security_code &&
    additional_security_type === account.additional_security_type;
  if (isSame) return;
  const before = { conference_code, conference_security_code, additional_security_type };
  for (const follow of roomChanges) follow(service, account, before);
}
