import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { pictureAddress } from '../../people/accounts/pictures';
import type { StoredContact } from './StoredContact';

const colleaguesOf = ({ accounts }: Service['data'], own: Account) =>
  accounts.filter(
    ({ id, organization_id, deleted_at }) =>
      id !== own.id && organization_id === own.organization_id && !deleted_at,
  );

/** Who has an account, by address, and what they are called there. */
function namesByEmail({ accounts }: Service['data']): Map<string, string> {
  const living = accounts.filter(({ deleted_at }) => !deleted_at);
  return new Map(living.map(({ person }) => [person.email.toLowerCase(), person.name]));
}

function document({ account_id, organization_id: _, ...contact }: StoredContact, names: Map<string, string>) {
  const name = names.get(contact.email?.toLowerCase() ?? '');
  return {
    ...contact,
    // whoever has an account says themselves what they are called
    name: name ?? contact.name,
    contact_type: account_id === null ? ('organization' as const) : ('account' as const),
    has_account: name !== undefined,
  };
}
export const contactDocuments = ({ data }: Pick<Service, 'data'>, contacts: readonly StoredContact[]) => {
  const names = namesByEmail(data);
  return contacts.map((contact) => document(contact, names));
};

/** The people an account knows: those it has noted, those its company keeps, and its colleagues. */
export function contactsOf(service: Pick<Service, 'data' | 'tables' | 'files'>, own: Account) {
  const { data, tables } = service;
  const noted = tables.contacts.find({ account_id: own.id });
  const kept = tables.contacts.find({ account_id: null, organization_id: own.organization_id });
  return [
    ...contactDocuments(service, [...noted, ...kept]),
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
