import { Store } from '@/core/dispatcher';
import { TranslationStore } from '@/session/translations';
import type { Contact } from './Contact';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_CONTACTS: { contacts: readonly Contact[] };
    RECEIVE_CONTACTS_ERROR: { error: unknown };
  }
}

interface ContactState {
  readonly loaded: boolean;
  /** By name. */
  readonly contacts: readonly Contact[];
}

const EMPTY: ContactState = { loaded: false, contacts: [] };

/** Whom the viewer knows. */
class Contacts extends Store<ContactState> {
  protected override handlers = this.handle({
    RECEIVE_CONTACTS: (state, { contacts }) => {
      const { compare } = new Intl.Collator(TranslationStore.getLocale(), { sensitivity: 'accent' });
      state.loaded = true;
      state.contacts = [...contacts].sort((a, b) => compare(a.name, b.name));
    },
    RECEIVE_CONTACTS_ERROR: (_, { error }, emit) => emit('ERROR', error),
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, EMPTY),
  });

  all = () => this.state.contacts;
  loaded = () => this.state.loaded;
  /** By its number; the id that a contact has until the service has stored it is none. */
  find = (id: string | number) =>
    /^\d+$/.test(String(id)) ? this.state.contacts.find((contact) => contact.id === Number(id)) : undefined;
  findByHostId = (id: string | number) =>
    this.state.contacts.find(({ host_id }) => host_id !== undefined && host_id === Number(id));
  findAllByName = (name: string) =>
    this.state.contacts.filter((contact) => contact.name.toLowerCase() === name.toLowerCase());
}

export const ContactStore = new Contacts(EMPTY);
