import { randomInt } from 'node:crypto';
import type { Data } from '../../../ground/area';
import type { Service } from '../../../ground/service';
import type { Account } from './Account';

type Holder = (data: Data, code: string) => boolean;

/** Who else gives access codes, scheduled meetings for one, adds here how theirs are found. */
export const otherAccessCodes = new Set<Holder>();

/** Whether an access code leads to a meeting. */
export const isAccessCode = (data: Data, code: string) => !isFreeAccessCode(data, code);

/** Whether nobody has this access code; the account `except` may keep its own. */
export const isFreeAccessCode = (data: Data, code: string, except?: number) =>
  !data.accounts.some(
    (account) => account.conference_code === code && account.id !== except && !account.deleted_at,
  ) && ![...otherAccessCodes].some((holds) => holds(data, code));

/**
 * Whether another company has met under this code. Its host may have another one by now, or be gone: people who still
 * come by the old one must not end up with whoever has chosen it since.
 */
export function hasLedElsewhere(
  { data, tables }: Pick<Service, 'data' | 'tables'>,
  code: string,
  { organization_id }: Account,
): boolean {
  const last = tables.pastMeetings.last({ access_code: code })?.meeting;
  return [...data.meetings, ...(last ? [last] : [])].some(
    (meeting) => meeting.access_code === code && meeting.organization_id !== organization_id,
  );
}

/** Ten digits that nobody guesses and nobody has. */
export function newAccessCode(data: Data): string {
  const code = String(randomInt(1_000_000_000, 10_000_000_000));
  return isFreeAccessCode(data, code) ? code : newAccessCode(data);
}

export const newModeratorPin = () => String(randomInt(1_000_000, 10_000_000));
