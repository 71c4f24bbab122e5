/*
 * Lets signed-in people list, add, change and delete their own telephones. Entries are looked up
 * through ownBy and own, which leave out those of other accounts, and new values pass freeFor
 * before they are stored. Telephones are compared by what dialled makes of them, not by the text
 * sent. When an account ends, its entries go too.
 */
import { z } from 'zod';
import { DIALING_CODE_COUNTRIES } from '../../../src/dashboard/settings/phone/dialingCodeCountries';
import type { PinlessPhoneNumber } from '../../../src/dashboard/settings/phone/phoneNumbers';
import { defineArea } from '../../ground/area';
import { Refusal } from '../../ground/Refusal';
import { accountEnds } from '../people/accounts/accountEnds';
import { signedIn } from '../people/accounts/rights';

declare module '../../ground/area' {
  interface Data {
    /** From which telephones people come in as themselves, without their PIN. */
    phoneNumbers: (PinlessPhoneNumber & { account_id: number })[];
  }
}

const MOST = 10;
const Changes = z.object({
  country_code: z.enum(DIALING_CODE_COUNTRIES.map(({ code }) => code)),
  national_number: z.string().regex(/^\d{4,14}$/, 'A phone number has between 4 and 14 digits.'),
  receive_sms: z.boolean().default(false),
});

type Dialled = Pick<PinlessPhoneNumber, 'country_code' | 'national_number'>;

/** What the telephone network knows it by: several countries share a code, and the leading zero is only for calls within. */
const dialled = ({ country_code, national_number }: Dialled) =>
  `${DIALING_CODE_COUNTRIES.find(({ code }) => code === country_code)?.dialing_code} ${national_number.replace(/^0+/, '')}`;

export default defineArea({
  name: 'phoneNumbers',
  seed: () => [],
  start(service) {
    const { http, data, newId } = service;
    accountEnds.of(service).add(({ id }) => {
      // Puts a new array in place of the old one, so the list has to be read from data each time
      // and not held in a variable.
      data.phoneNumbers = data.phoneNumbers.filter(({ account_id }) => account_id !== id);
    });
    // Answers leave out account_id and are copies, not the stored entries.
    const document = ({ account_id: _, ...number }: (typeof data.phoneNumbers)[number]) => number;
    const ownBy = (accountId: number) =>
      data.phoneNumbers.filter(({ account_id }) => account_id === accountId);

    /** The number as it was sent. Two people with one telephone: nobody could say whose call it is. */
    function freeFor(accountId: number, body: unknown) {
      const changes = Changes.parse(body);
      // The account's own entries don't count, or saving one without changing its number would be
      // refused.
      const isTaken = data.phoneNumbers.some(
        (number) => number.account_id !== accountId && dialled(number) === dialled(changes),
      );
      if (isTaken) throw new Refusal(409, 'Someone else has registered this phone number.');
      return changes;
    }

    http.get('/phone_numbers', ({ session }) => ownBy(signedIn(data, session).id).map(document));

    http.post('/phone_numbers', ({ body, session }) => {
      const { id: account_id } = signedIn(data, session);
      const changes = freeFor(account_id, body);
      // pressed twice, or added some time ago
      const held = ownBy(account_id).find((one) => dialled(one) === dialled(changes));
      // Comes before the limit, so someone with ten numbers can still send one of them again. The
      // entry keeps its id and takes the new spelling and receive_sms, which is false if it wasn't
      // sent.
      if (held) return document(Object.assign(held, changes));
      if (ownBy(account_id).length >= MOST) throw new Refusal(422, 'You have too many phone numbers.');
      const number = { id: newId(), account_id, ...changes };
      data.phoneNumbers.push(number);
      return document(number);
    });

    /** The account's own number; others don't exist for it. */
    function own({ id: accountId }: { id: number }, id: string) {
      const number = ownBy(accountId).find((one) => String(one.id) === id);
      if (!number) throw new Refusal(404, 'There is no such phone number.');
      return number;
    }
    http.put<{ Params: { id: string } }>('/phone_numbers/:id', ({ params, body, session }) => {
      const account = signedIn(data, session);
      const held = own(account, params.id);
      // What the body leaves out is filled in from the entry, so { receive_sms: true } alone is
      // enough. The schema then drops id and account_id, and freeFor throws before anything is
      // assigned, so a refused change alters nothing.
      return document(Object.assign(held, freeFor(account.id, { ...held, ...Object(body) })));
    });
    http.delete<{ Params: { id: string } }>('/phone_numbers/:id', ({ params, session }) => {
      const number = own(signedIn(data, session), params.id);
      // Compares objects, not ids: own returned the very entry that is in the list.
      data.phoneNumbers = data.phoneNumbers.filter((one) => one !== number);
      return document(number);
    });
  },
});
