/*
 * Finds a dial-in number by its id for the routes that change or replace one, and refuses unknown
 * ids with 404.
 */
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { DialInNumber } from '../../people/accounts/DialInNumber';

export function numberOf({ data }: Pick<Service, 'data'>, id: number): DialInNumber {
  const number = data.dialInNumbers.find((one) => one.id === id);
  if (!number) throw new Refusal(404, 'There is no such dial-in number.');
  return number;
}
