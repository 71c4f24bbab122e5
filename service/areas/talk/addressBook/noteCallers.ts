import { z } from 'zod';
import { PHONES } from '../../../../src/addressbook/contacts/Contact';
import type { Service } from '../../../ground/service';
import { namings } from '../../calls/meetings/commands';
import type { Participant } from '../../calls/meetings/Participant';
import { phonesOf } from './StoredContact';

const Naming = z.object({
  phoneNumber: z.string().nullish(),
  contactID: z.number().or(z.literal(false)).nullish(),
});

/** Callers who get a name in a meeting are found under it in the address book. */
export function noteCallers(service: Service): void {
  const { newId } = service;
  const { contacts } = service.tables;

  /** The contact that a caller's name became. */
  const noted = new WeakMap<Participant, number>();
  namings.of(service).add(({ self, target, data: sent }, name) => {
    const { phoneNumber, contactID } = Naming.parse(sent);
    const number = phoneNumber?.replace(/\D/g, '');
    const { account_id } = self;
    if (!number || account_id === null) return;
    const chosen = contactID ? contacts.last({ id: contactID, account_id }) : undefined;
    // Colleagues call from one number: only together with a name it says who is noted already.
    const callers = contacts.find({ account_id }).filter((one) => phonesOf(one).includes(number));
    const held = chosen ?? callers.find((one) => one.name === name);
    if (!held) {
      // Their name is put right. Whom somebody knew before stays: another one may have taken the call.
      const slip = callers.find((one) => one.name === target.name && one.id === noted.get(target));
      const caller = slip ?? { id: newId(), account_id, email: null, mobile_phone: number };
      noted.set(target, contacts.put({ ...caller, name }).id);
    }
    // beside the numbers that they have
    else if (!phonesOf(held).includes(number))
      contacts.put({ ...held, [PHONES.find((phone) => !held[phone]) ?? 'other_phone']: number });
  });
}
