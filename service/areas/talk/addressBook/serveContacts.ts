/*
 * Serves an account's address book: reading it, and adding, changing and removing the contacts
 * that the account has noted itself. Both writes go the same way: phone numbers are made whole,
 * the details are checked, a second contact with the same email is refused, and only then is
 * anything stored. Changing and removing first look the contact up among the account's own, so
 * other entries in the list cannot be altered here.
 */
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { signedIn } from '../../people/accounts/rights';
import { contactDocuments, contactsOf } from './contactsOf';
import { checkRoom } from './importContacts';
import { ContactDetails, isReachable, type StoredContact } from './StoredContact';
import { withWholeNumbers } from './wholeNumbers';

type ById = { Params: { id: string } };

/** The contacts that people have noted, and how they change them. */
export function serveContacts(service: Service): void {
  const { http, data, newId, limits, tables, transaction } = service;
  const { contacts, contact_groups: groups } = tables;

  /** A contact that its owner may change: neither one that the company keeps, nor a colleague. */
  function own({ id: account_id }: Account, id: unknown): StoredContact {
    const contact = contacts.last({ id: Number(id), account_id });
    if (!contact) throw new Refusal(404, 'This contact is not in your address book.');
    return contact;
  }
  function checked(body: unknown): ContactDetails {
    const details = ContactDetails.parse(body);
    if (!isReachable(details))
      throw new Refusal(422, { email: ['Enter an email address or a phone number.'] });
    return details;
  }
  // Emails that differ only in case are the same, and contacts without one are not compared.
  // `except` is the contact being changed, which would otherwise clash with itself.
  function refuseSecond(account: Account, { email }: ContactDetails, except?: number) {
    const wanted = email?.toLowerCase();
    if (!wanted) return;
    const noted = contacts.find({ account_id: account.id });
    if (noted.some((one) => one.id !== except && one.email?.toLowerCase() === wanted))
      throw new Refusal(409, 'A contact with this email already exists.');
  }

  http.get('/address_book/', ({ session }) => contactsOf(service, signedIn(data, session)));

  http.post('/address_book/', ({ session, body }) => {
    const account = signedIn(data, session);
    limits.count(`new contacts of ${account.id}`, 2000, 600);
    const details = checked(withWholeNumbers(body, account.country));
    refuseSecond(account, details);
    checkRoom(service, { account_id: account.id }, [details]);
    return contactDocuments(service, account, [
      contacts.put({ id: newId(), account_id: account.id, ...details }),
    ]);
  });
  http.put<ById>('/address_book/:id', ({ session, body, params }) => {
    const account = signedIn(data, session);
    const contact = own(account, params.id);
    // Fields missing from the body keep their stored values, and the check sees the merged
    // contact, so taking away the last email or number is refused. The stored contact goes along
    // so that unchanged numbers are not completed again.
    const details = checked({ ...contact, ...withWholeNumbers(body, account.country, contact) });
    refuseSecond(account, details, contact.id);
    return contactDocuments(service, account, [contacts.put({ ...contact, ...details })]);
  });
  http.delete<ById>('/address_book/:id', ({ session, params }) => {
    const account = signedIn(data, session);
    const { id } = own(account, params.id);
    // The contact and its memberships go together: a failure in between would leave groups holding
    // the id of a contact that is gone.
    transaction(() => {
      contacts.remove({ id });
      for (const group of groups.find({ account_id: account.id }))
        if (group.members.includes(id))
          groups.put({ ...group, members: group.members.filter((member) => member !== id) });
    });
    return {};
  });
}
