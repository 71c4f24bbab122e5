/*
 * Keeps the list of promo codes and serves the routes that list, create, change and delete them. A
 * request passes the rights check first, then the lookup of the code where there is an id, then
 * validation, then the search for a duplicate, and only then is the shared list in `data` touched.
 * A refusal is thrown, so a failed request leaves the list as it was. The two exported functions
 * work on the same list for other areas.
 */
import { z } from 'zod';
import type { PromoCode } from '../../../src/admin/promo-codes/PromoCodes';
import { plainLine } from '../../../src/core/validation';
import { type Data, defineArea } from '../../ground/area';
import { Refusal } from '../../ground/Refusal';
import { resellerAdministrator } from '../people/accounts/rights';

declare module '../../ground/area' {
  interface Data {
    /** What customers enter for a lower price. */
    promoCodes: PromoCode[];
  }
}

/** Customers type it: upper and lower case are one. */
export const findPromoCode = (
  { promoCodes }: Pick<Data, 'promoCodes'>,
  typed: string,
): PromoCode | undefined => promoCodes.find(({ code }) => code.toUpperCase() === typed.trim().toUpperCase());

/** One subscription more has it, or one less. */
export function countSubscription({ promoCodes }: Pick<Data, 'promoCodes'>, id: number | null, by: 1 | -1) {
  // An id of null, or one whose code has been deleted, finds nothing, and the call then does
  // nothing.
  const held = promoCodes.find((one) => one.id === id);
  // The count stops at 0: taking one from 0 leaves 0, not -1.
  if (held) Object.assign(held, { subscription_count: Math.max(0, held.subscription_count + by) });
}

const Changes = z.object({
  code: z
    .string()
    .transform(plainLine)
    .pipe(z.string().min(1, 'Code is required.').max(64, 'Code cannot be longer than 64 characters.')),
  // As it stands in the field, or as a number. An empty field is none, not 0.
  percentage_discount: z.coerce
    .string()
    .regex(/^(100|\d{1,2})$/, 'Percentage discount must be a whole number between 0 and 100, inclusive.')
    .transform(Number),
});
/** Fields that aren't sent stay as they are. */
const SomeChanges = Changes.partial();

export default defineArea({
  name: 'promoCodes',
  seed: () => [],
  start({ http, data, newId }) {
    // `except` is the id of the code being changed, which may keep its own name or change its
    // case.
    function refuseSecond(code: string, except?: number) {
      const held = findPromoCode(data, code);
      if (held && held.id !== except) throw new Refusal(422, { code: ['This code exists already.'] });
    }
    // The id from the path is text, so ids are compared as text: "7" finds 7, while "07" ends in
    // the 404.
    function find(id: string) {
      const found = data.promoCodes.find((one) => String(one.id) === id);
      if (!found) throw new Refusal(404, 'There is no such promo code.');
      return found;
    }

    http.get('/promo_codes', ({ session }) => {
      resellerAdministrator(data, session);
      return data.promoCodes;
    });
    http.post('/promo_codes', ({ body, session }) => {
      resellerAdministrator(data, session);
      const wanted = Changes.parse(body);
      refuseSecond(wanted.code);
      // The schema drops fields it doesn't know, so a body can't set the id, the count or the
      // date.
      const created = {
        id: newId(),
        ...wanted,
        subscription_count: 0,
        created_at: new Date().toISOString(),
      };
      data.promoCodes.push(created);
      return created;
    });
    http.put<{ Params: { id: string } }>('/promo_codes/:id', ({ params, body, session }) => {
      resellerAdministrator(data, session);
      const held = find(params.id);
      const changes = SomeChanges.parse(body);
      if (changes.code !== undefined) refuseSecond(changes.code, held.id);
      // The record is changed in place and keeps its position and its count.
      return Object.assign(held, changes);
    });
    http.delete<{ Params: { id: string } }>('/promo_codes/:id', ({ params, session }) => {
      resellerAdministrator(data, session);
      const held = find(params.id);
      // This puts a new array in place of the old one, so read `data.promoCodes` afresh instead of
      // holding on to it.
      data.promoCodes = data.promoCodes.filter((one) => one !== held);
      return held;
    });
  },
});
