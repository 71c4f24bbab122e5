/*
 * Lets people choose the numbers for their meetings and the one number by which they are called,
 * and gives them a new access code or moderator PIN. The choices are checked against what
 * `numbersFor` offers the account, where personal numbers serve for calling a person and all
 * others for meetings. Each route checks first, then sets the field and answers through `changed`.
 */
import { z } from 'zod';
import type { AccountRecord } from '../../../../src/session/account/AccountRecord';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from './Account';
import { newAccessCode, newModeratorPin } from './accessCodes';
import { guestOf } from './accountDocument';
import { type DialInNumber, isPersonal, numbersFor } from './DialInNumber';
import { signedIn } from './rights';
import { changingRoom } from './roomChanges';

const DialIns = z.object({ dial_in_ids: z.array(z.coerce.number()).min(1).max(50) });
const CallMe = z.object({ number_id: z.coerce.number().nullable() });

/** The numbers and codes by which people come into a host's meetings. `changed` answers a change. */
export function serveDialIns(service: Service, changed: (account: Account) => AccountRecord): void {
  const { http, data } = service;

  http.put('/accounts/change_dial_ins', ({ body, session }) => {
    const account = signedIn(data, session);
    const ids = DialIns.parse(body).dial_in_ids;
    const numbers = numbersFor(service, account).filter((number) => !isPersonal(number));
    // Meeting numbers are chosen by `feature_id`, the personal number below by `id`: the two must
    // not be mixed up.
    const isMeetings = (id: number) => numbers.some(({ feature_id }) => feature_id === id);
    if (!ids.every(isMeetings))
      throw new Refusal(422, {
        dial_in_ids: ['One of these numbers can’t be used for meetings. Choose another one.'],
      });
    // Duplicates go and the order stays: [7, 5, 7] becomes [7, 5].
    account.dial_in_ids = [...new Set(ids)];
    // the client puts this answer in the place of all that it held
    return { ...changed(account), ...guestOf(session) };
  });
  http.put('/accounts/set_callme_number', ({ body, session }) => {
    const account = signedIn(data, session);
    // Null takes the number away and skips both checks below.
    const { number_id } = CallMe.parse(body);
    const isMeant = (one: DialInNumber) => one.id === number_id && isPersonal(one);
    if (number_id !== null && !numbersFor(service, account).some(isMeant))
      throw new Refusal(422, {
        number_id: ['This number can’t be used to call a person. Choose another one.'],
      });
    // The account itself is left out, so that choosing the number it already has is not refused.
    const isTaken = ({ id, call_me_number }: Account) => id !== account.id && call_me_number === number_id;
    if (number_id !== null && data.accounts.some(isTaken))
      throw new Refusal(422, { number_id: ['Someone else has this number. Choose another one.'] });
    account.call_me_number = number_id;
    return changed(account);
  });

  http.put('/accounts/regenerate_access', ({ session }) => {
    const account = signedIn(data, session);
    // The code is part of the room, so other areas must follow. If one of them refuses, the old
    // code comes back.
    changingRoom(service, account, () => {
      account.conference_code = newAccessCode(data);
    });
    return changed(account);
  });
  http.put('/accounts/regenerate_moderator', ({ session }) => {
    const account = signedIn(data, session);
    // The PIN is not among the facts that `changingRoom` compares, so it is set directly.
    account.person.pin = newModeratorPin();
    return changed(account);
  });
}
