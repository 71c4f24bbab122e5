import { Paths } from '@/core/constants';
import type { ContactId, ContactType } from '../contacts/Contact';

const ROOT = Paths.ADDRESS_BOOK;

/** Where the parts of the address book are. */
export const addresses = {
  /** The lists' own page, which only phones have. */
  lists: `${ROOT}/lists`,
  all: `${ROOT}/contacts`,
  create: `${ROOT}/contacts/create`,
  import: `${ROOT}/contacts/import`,
  contact: (id: ContactId) => `${ROOT}/contacts/${id}`,
  type: (type: ContactType) => `${ROOT}/type/${type}`,
  createGroup: `${ROOT}/group/create`,
  editGroup: (id: number) => `${ROOT}/group/edit/${id}`,
  group: (id: number) => `${ROOT}/group/${id}`,
};

export const CONTACT_TYPES = ['account', 'organization', 'company_host'] as const;

export interface PeoplePlace {
  readonly type?: ContactType;
  readonly groupId?: number;
  /** The list as an address: details that are opened from it lead back there. */
  readonly list: string;
  /** Whose details are open: an id, or "create". */
  readonly opened?: string;
}

/** Which list an address shows, and what is open beside it. `from` is the list from which a contact was opened. */
export function placeOf(path: string, from?: string): PeoplePlace {
  const [part, id] = path.slice(ROOT.length + 1).split('/');
  if (part === 'contacts' && id) return { ...placeOf(from ?? addresses.all), opened: id };
  if (part === 'type') {
    const type = CONTACT_TYPES.find((one) => one === id);
    if (type) return { type, list: addresses.type(type) };
  }
  if (part === 'group') return { groupId: Number(id), list: addresses.group(Number(id)) };
  return { list: addresses.all };
}
