/*
 * Keeps the telephone numbers that belong to signed-in people. Those of all accounts lie in one
 * list, and the routes reach it through the id of the account that asks, so that nobody sees or
 * changes another's. Adding and changing read their input by the same schema, and answers leave
 * out `account_id`.
 */
import { z } from 'zod';
import { DIALING_CODE_COUNTRIES } from '../../src/dashboard/settings/phone/dialingCodeCountries';
import type { PinlessPhoneNumber } from '../../src/dashboard/settings/phone/phoneNumbers';
import { defineArea } from '../ground/area';
import { Refusal } from '../ground/Refusal';
import { signedIn } from './accounts/rights';

declare module '../ground/area' {
  interface Data {
    /** From which telephones people come in as themselves, without their PIN. */
    phoneNumbers: (PinlessPhoneNumber & { account_id: number })[];
  }
}

const MOST = 10;
/**
 * The number is text, so that zeros at its front survive. The default also holds for changes: a
 * PUT without `receive_sms` switches it off.
 */
const Changes = z.object({
  country_code: z.enum(DIALING_CODE_COUNTRIES.map(({ code }) => code)),
  national_number: z.string().regex(/^\d{4,14}$/, 'A phone number has between 4 and 14 digits.'),
  receive_sms: z.boolean().default(false),
});

export default defineArea({
  name: 'phoneNumbers',
  seed: () => [],
  start({ http, data, newId }) {
    const document = ({ account_id: _, ...number }: (typeof data.phoneNumbers)[number]) => number;
    const ownBy = (accountId: number) =>
      data.phoneNumbers.filter(({ account_id }) => account_id === accountId);

    http.get('/phone_numbers', ({ session }) => ownBy(signedIn(data, session).id).map(document));

    http.post('/phone_numbers', ({ body, session }) => {
      const { id: account_id } = signedIn(data, session);
      // Counted before the body is read: with ten numbers, an eleventh is refused whatever it
      // says.
      if (ownBy(account_id).length >= MOST) throw new Refusal(422, 'You have too many phone numbers.');
      const number = { id: newId(), account_id, ...Changes.parse(body) };
      data.phoneNumbers.push(number);
      return document(number);
    });

    /** The account's own number; others don't exist for it. */
    function own({ id: accountId }: { id: number }, id: string) {
      const number = ownBy(accountId).find((one) => String(one.id) === id);
      if (!number) throw new Refusal(404, 'There is no such phone number.');
      return number;
    }
    // The number is found and the body parsed before anything is assigned, so a refused change
    // alters nothing. The schema drops `id` and `account_id`, which therefore stay as they are.
    http.put<{ Params: { id: string } }>('/phone_numbers/:id', ({ params, body, session }) =>
      document(Object.assign(own(signedIn(data, session), params.id), Changes.parse(body))),
    );
    http.delete<{ Params: { id: string } }>('/phone_numbers/:id', ({ params, session }) => {
      const number = own(signedIn(data, session), params.id);
      // This puts a new list in place of the old one, so code must read `data.phoneNumbers` each
      // time and not hold on to the list.
      data.phoneNumbers = data.phoneNumbers.filter((one) => one !== number);
      return document(number);
    });
  },
});
