import { randomInt } from 'node:crypto';
import type { Data } from '../../../ground/area';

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

/** Ten digits that nobody guesses and nobody has. */
export function newAccessCode(data: Data): string {
  const code = String(randomInt(1_000_000_000, 10_000_000_000));
  return isFreeAccessCode(data, code) ? code : newAccessCode(data);
}

export const newModeratorPin = () => String(randomInt(1_000_000, 10_000_000));
