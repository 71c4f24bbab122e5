import { validateUsername } from '../../../../src/core/validation';
import type { Data } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';

/** Refuses a public name that can't stand in an address, or that somebody has, whatever its capitals. */
export function checkUsername({ accounts }: Data, name: string): void {
  const wanted = name.toLowerCase();
  const isTaken = accounts.some((account) => account.public_username?.toLowerCase() === wanted);
  if (!name || name.length > 100 || validateUsername(name) || isTaken)
    throw new Refusal(422, { public_username: ['This username is not available.'] });
}
