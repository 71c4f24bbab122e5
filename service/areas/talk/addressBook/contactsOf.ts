import { partition } from 'es-toolkit';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { pictureAddress } from '../../people/accounts/pictures';
import { ownsAddress } from '../../people/accounts/provedAddress';
import type { StoredContact } from './StoredContact';

const colleaguesOf = ({ accounts }: Service['data'], own: Account) =>
  accounts.filter(
    ({ id, organization_id, deleted_at }) =>
      id !== own.id && organization_id === own.organization_id && !deleted_at,
  );

const addressOf = ({ email }: { email: string | null }) => email?.toLowerCase() ?? '';

/**
 * The accounts behind these contacts, by address, as far as this person may know of them: those of colleagues, and of
 * people elsewhere who have noted this person too. Anybody can note an address, to see whether somebody has an account.
 */
export function knownAccounts(
  { data, tables }: Pick<Service, 'data' | 'tables'>,
  own: Account,
  contacts: readonly Pick<StoredContact, 'email'>[],
): Map<string, Account> {
  const wanted = new Set(contacts.map(addressOf));
  const [colleagues, others] = partition(
    data.accounts.filter(
      (one) => !one.deleted_at && wanted.has(addressOf(one.person)) && ownsAddress(one, own.organization_id),
    ),
    ({ organization_id }) => organization_id === own.organization_id,
  );
  const { email } = own.person;
  const notes =
    others.length && ownsAddress(own) ? tables.contacts.find({ email: [email, addressOf(own.person)] }) : [];
  const friends = new Set(notes.map(({ account_id }) => account_id));
  const known = [...others.filter(({ id }) => friends.has(id)), ...colleagues];
  return new Map(known.map((one) => [addressOf(one.person), one]));
}

/** Contacts as they are shown to this person. */
export function contactDocuments(
  service: Pick<Service, 'data' | 'tables'>,
  own: Account,
  contacts: readonly StoredContact[],
) {
  const accounts = knownAccounts(service, own, contacts);
  return contacts.map(({ account_id, organization_id: _, ...contact }) => {
    const account = accounts.get(addressOf(contact));
    return {
      ...contact,
      // whoever has an account says themselves what they are called
      name: account?.person.name ?? contact.name,
      contact_type: account_id === null ? ('organization' as const) : ('account' as const),
      has_account: account !== undefined,
    };
  });
}

/** The people an account knows: those it has noted, those its company keeps, and its colleagues. */
export function contactsOf(service: Pick<Service, 'data' | 'tables' | 'files'>, own: Account) {
  const { data, tables } = service;
  const noted = tables.contacts.find({ account_id: own.id });
  const kept = tables.contacts.find({ account_id: null, organization_id: own.organization_id });
  return [
    ...contactDocuments(service, own, [...noted, ...kept]),
    ...colleaguesOf(data, own).map(({ id: host_id, picture, person: { id, name, email } }) => ({
      id,
      host_id,
      name,
      email,
      picture_url: pictureAddress(service, picture),
      contact_type: 'company_host' as const,
      has_account: true,
    })),
  ];
}

/** A person whom this account may invite by the id of their contact; colleagues are found elsewhere. */
export function findNoted({ tables }: Pick<Service, 'tables'>, own: Account, id: number) {
  const found = tables.contacts.get(id);
  if (!found) return undefined;
  const isKept = found.account_id === null && found.organization_id === own.organization_id;
  return found.account_id === own.id || isKept ? found : undefined;
}
