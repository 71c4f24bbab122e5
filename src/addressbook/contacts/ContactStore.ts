/*
 * Holds the viewer's address book as one list sorted by name, changed by dispatched actions and
 * read through the lookups at the end of the class. A contact created here passes through twice:
 * first with its `_uuid` as id, then with the number that the service gives, which replaces the
 * first entry. The list is replaced and not altered in place, because the index, built when first
 * asked for, tells by identity whether it still fits. Handlers read the old list from `this.state`
 * and write the new one to the `state` they are given.
 */
import { Store, type StoreEvents } from '@/core/dispatcher';
import { TranslationStore } from '@/session/translations';
import { AvatarHelpers } from '@/ui/avatar/AvatarHelpers';
import type { ContactGroup } from '../groups/ContactGroup';
import type { Contact, ContactId, ContactType, CreationMethod, ReceivedContact } from './Contact';
import { searchContacts } from './searchContacts';
import { addSorted, compareNames } from './sortedContacts';

interface ContactState {
  readonly loaded: boolean;
  /** Sorted by name. */
  readonly contacts: readonly Contact[];
  /** In whose order the names stand. */
  readonly locale: string;
}

interface ContactEvents extends StoreEvents {
  CREATE: [contact: Contact, method?: CreationMethod];
  UPDATE: [contact: Contact];
  DESTROY: [];
  IMPORTED_CSV: [count: number, leftOut: readonly string[]];
  IMPORTED_VCARD: [count: number, leftOut: readonly string[]];
  CONTACT_API_GET_ALL_STARTING: [];
  CONTACT_API_GET_ALL_DONE: [];
  CONTACT_API_CREATE_STARTING: [];
  CONTACT_API_CREATE_DONE: [];
  CONTACT_API_UPDATE_STARTING: [];
  CONTACT_API_UPDATE_DONE: [];
  CONTACT_API_DELETE_STARTING: [];
  CONTACT_API_DELETE_DONE: [];
}

/**
 * Turns a request type into the middle of an event name: 'getAll' gives
 * CONTACT_API_GET_ALL_STARTING and CONTACT_API_GET_ALL_DONE. A new request type needs an entry
 * here and both events above.
 */
const PHASES = { getAll: 'GET_ALL', create: 'CREATE', update: 'UPDATE', delete: 'DELETE' } as const;
const EMPTY: ContactState = { loaded: false, contacts: [], locale: '' };

type Buckets = Readonly<Record<ContactType, readonly Contact[]>>;

/** Ways into one list of contacts, made when somebody first asks. */
interface Index {
  /**
   * The list that the rest was built from; comparing it with the current one shows whether the
   * index is stale.
   */
  readonly of: readonly Contact[];
  readonly byType: Buckets;
  readonly byId: ReadonlyMap<ContactId, Contact>;
  readonly byName: ReadonlyMap<string, readonly Contact[]>;
}

/**
 * A contact without a type counts as an account. One whose type has no bucket is skipped here, so
 * it shows up in the whole list but under no type.
 */
function bucketsOf(contacts: readonly Contact[]): Buckets {
  const buckets: Record<ContactType, Contact[]> = { organization: [], company_host: [], account: [] };
  for (const contact of contacts) buckets[contact.contact_type ?? 'account']?.push(contact);
  return buckets;
}

function indexOf(contacts: readonly Contact[]): Index {
  const byName = new Map<string, Contact[]>();
  for (const contact of contacts) {
    const name = lower(contact.name);
    const same = byName.get(name);
    if (same) same.push(contact);
    else byName.set(name, [contact]);
  }
  // Numbers and `_uuid`s share one map without clashing, since a Map keeps the number 7 and the
  // text '7' apart. A confirmed contact who still has a `_uuid` is found by both.
  const byId = new Map<ContactId, Contact>();
  for (const contact of contacts) {
    byId.set(contact.id, contact);
    if (contact._uuid) byId.set(contact._uuid, contact);
  }
  return { of: contacts, byType: bucketsOf(contacts), byId, byName };
}

/**
 * Contacts enter the list through here, so the sorting and the lookups by name can count on `name`
 * being a string.
 */
const dressed = (contact: Omit<ReceivedContact, 'id'> & { id: ContactId }): Contact => ({
  ...contact,
  // somebody called by number alone has none
  name: contact.name ?? '',
  initials: AvatarHelpers.getInitials(contact.name),
  colorCode: AvatarHelpers.getAvatarColor(contact.name ?? ''),
  type: 'Contact',
});

const lower = (text: string | null | undefined) => (text ?? '').toLowerCase();
const digitsOf = (number: string) => number.replace(/\D/g, '');
/** A UUID may begin with digits: it is nobody's number. */
const numberOf = (id: unknown) => (/^\d+$/.test(String(id)) ? Number(id) : undefined);

/** The viewer's contacts. */
class Contacts extends Store<ContactState, ContactEvents> {
  #index: Index | undefined;

  protected override handlers = this.handle({
    RECEIVE_CONTACTS: (state, { contacts }) => {
      state.loaded = true;
      // Contacts who were created here keep the name that forms may still know them by.
      const created = new Map(this.state.contacts.flatMap(({ id, _uuid }) => (_uuid ? [[id, _uuid]] : [])));
      const received = contacts.map((contact) => {
        const _uuid = created.get(contact.id);
        return dressed(_uuid ? { ...contact, _uuid } : contact);
      });
      // Contacts still waiting for the service aren't in its answer under their `_uuid`, so they
      // are added again; otherwise a reload during a creation would drop them from view. Passing
      // an empty sorted list makes this a full sort.
      Object.assign(state, this.#sorted([], [...received, ...this.pending()]));
    },
    RECEIVE_CONTACTS_ERROR: (_, { error }, emit) => emit('ERROR', error),

    // Until the service answers, the `_uuid` serves as the id, which is how `pending` recognises
    // the contact.
    BEFORE_CREATE_CONTACT: (state, { contact }) =>
      void Object.assign(state, this.#with([dressed({ ...contact, id: contact._uuid })])),
    CREATE_CONTACT: (state, { contact: received, method }, emit) => {
      const contact = dressed(received);
      // Takes out the entry under the `_uuid` and puts in the one with a number. The name is
      // placed afresh, as the service may have returned it changed.
      Object.assign(state, this.#with([contact], received._uuid));
      emit('CREATE', contact, method);
    },
    CREATE_CONTACT_ERROR: (state, { error, contact }, emit) => {
      // A contact comes along only if it was already put into the list, so a creation refused by
      // validation has nothing to take back.
      if (contact) state.contacts = this.#without(contact._uuid) as Contact[];
      emit('ERROR', error);
    },

    UPDATE_CONTACT: (state, { contact: received }, emit) => {
      const contact = dressed(received);
      // `held` comes from the index of this same list, so the comparison by identity below hits
      // exactly that entry. If nobody is held under the id, the names differ and the contact is
      // added.
      const held = this.find(contact.id);
      // Whoever keeps their name keeps their place.
      if (held?.name === contact.name)
        state.contacts = this.state.contacts.map((one) => (one === held ? contact : one));
      else Object.assign(state, this.#with([contact]));
      emit('UPDATE', contact);
    },
    UPDATE_CONTACT_ERROR: (_, { error }, emit) => emit('ERROR', error),

    DELETE_CONTACT: (state, { contactId }, emit) => {
      state.contacts = this.#without(contactId) as Contact[];
      emit('DESTROY');
    },
    DELETE_CONTACT_ERROR: (_, { error }, emit) => emit('ERROR', error),

    IMPORT_CSV_CONTACTS: (state, { contacts, left_out }, emit) => {
      // Imported contacts whose ids are already held replace the old entries, yet the count in the
      // event covers all that were received.
      Object.assign(state, this.#with(contacts.map(dressed)));
      emit('IMPORTED_CSV', contacts.length, left_out);
    },
    IMPORT_CSV_CONTACTS_ERROR: (_, { error }, emit) => emit('ERROR', error),
    IMPORT_VCARD_CONTACTS: (state, { contacts, left_out }, emit) => {
      Object.assign(state, this.#with(contacts.map(dressed)));
      emit('IMPORTED_VCARD', contacts.length, left_out);
    },
    IMPORT_VCARD_CONTACTS_ERROR: (_, { error }, emit) => emit('ERROR', error),

    CONTACT_API_REQUEST_STARTING: (_, { requestType }, emit) =>
      emit(`CONTACT_API_${PHASES[requestType]}_STARTING`),
    CONTACT_API_REQUEST_DONE: (_, { requestType }, emit) => emit(`CONTACT_API_${PHASES[requestType]}_DONE`),

    // Drops pending contacts too. The index needs no reset, because it no longer fits the list and
    // is rebuilt at the next lookup.
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, EMPTY),
  });

  /**
   * `sorted` must already be in the order of `this.state.locale`; only then can the added ones be
   * slotted in. The locale is returned with the contacts so that both are stored together and the
   * next call can trust the order.
   */
  #sorted(sorted: readonly Contact[], added: readonly Contact[]) {
    const locale = TranslationStore.getLocale();
    const compare = compareNames(locale);
    // In another language names may stand in another order.
    const contacts =
      locale === this.state.locale
        ? addSorted(sorted, added, compare)
        : addSorted([], [...sorted, ...added], compare);
    return { contacts, locale };
  }
  #with(added: readonly Contact[], replaced?: string) {
    // Clears the way for the added contacts, so that no old entry stays beside its successor. When
    // 'u1' is confirmed as 7, both 'u1' and 7 go, even if a reload has brought 7 in the meantime.
    // Without `replaced` the set holds undefined, which matches no id.
    const gone = new Set<ContactId | undefined>([replaced, ...added.map(({ id }) => id)]);
    return this.#sorted(
      this.state.contacts.filter(({ id }) => !gone.has(id)),
      added,
    );
  }
  /**
   * Filtering keeps the order, so no sorting is needed. The comparison is strict: a confirmed
   * contact goes by number, a pending one by `_uuid`.
   */
  #without = (gone: ContactId) => this.state.contacts.filter(({ id }) => id !== gone);

  all = (type?: ContactType | '' | undefined): readonly Contact[] =>
    type ? (this.allTypes()[type] ?? []) : this.state.contacts;
  allTypes = (): Buckets => this.#ways().byType;
  #ways(): Index {
    const { contacts } = this.state;
    if (this.#index?.of !== contacts) this.#index = indexOf(contacts);
    return this.#index;
  }
  /** Contacts whom the service hasn't confirmed yet: they can't be invited by their `_uuid`. */
  pending = (): readonly Contact[] => this.state.contacts.filter(({ id }) => typeof id === 'string');
  empty = () => !this.state.contacts.length;
  loaded = () => this.state.loaded;

  /**
   * Takes numbers and texts of digits alike: '12' finds 12. Pending contacts are out of reach
   * here, since a `_uuid` is no number; `findCreated` finds them.
   */
  find = (id: unknown): Contact | undefined => {
    const wanted = numberOf(id);
    return wanted === undefined ? undefined : this.#ways().byId.get(wanted);
  };
  /** A contact who was created here, by the name that they had before the service answered. */
  findCreated = (uuid: string) => this.#ways().byId.get(uuid);
  findByHostId = (hostId: unknown): Contact | undefined => {
    const wanted = numberOf(hostId);
    return wanted === undefined ? undefined : this.state.contacts.find(({ host_id }) => host_id === wanted);
  };
  findByEmail = (email: string | null | undefined): Contact | undefined => {
    // An empty address finds nobody; without that check it would match the first contact who has
    // no address.
    const wanted = lower(email);
    return wanted ? this.state.contacts.find((contact) => lower(contact.email) === wanted) : undefined;
  };
  /** The first who has one of the numbers. */
  findByPhone = (...numbers: (string | null | undefined)[]): Contact | undefined => {
    // Strips the numbers asked for to their digits, so '555-0100' becomes '5550100', and drops
    // those with none left. The stored numbers are compared as they stand.
    const wanted = new Set(numbers.flatMap((number) => digitsOf(number ?? '') || []));
    if (!wanted.size) return undefined;
    return this.state.contacts.find((contact) =>
      [contact.business_phone, contact.mobile_phone, contact.home_phone, contact.other_phone].some(
        (phone) => phone && wanted.has(phone),
      ),
    );
  };
  findAllByName = (name: string): readonly Contact[] => this.#ways().byName.get(lower(name)) ?? [];

  search = (text?: string | null, type?: ContactType | '') => searchContacts(this.all(type), text);
  getContactsForGroup = ({ members }: Pick<ContactGroup, 'members'>): readonly Contact[] => {
    // The result follows the order of the address book, not that of `members`; ids that belong to
    // no contact here are passed over.
    const ids = new Set<ContactId>(members);
    return this.state.contacts.filter(({ id }) => ids.has(id));
  };
  searchGroup = (group: Pick<ContactGroup, 'members'>, text?: string | null) =>
    searchContacts(this.getContactsForGroup(group), text);
}

export const ContactStore = new Contacts(EMPTY);
