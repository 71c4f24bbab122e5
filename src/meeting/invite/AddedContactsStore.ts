import type { ContactId } from '@/addressbook';
import { dispatch, type Nothing } from '@/core/dispatcher';
import { InCallStore } from '@/meeting/state';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    ADD_PARTICIPANTS_MODAL_ADD_CONTACT: { contactId: ContactId };
    ADD_PARTICIPANTS_MODAL_REMOVE_CONTACT: { contactId: ContactId };
    ADD_PARTICIPANTS_MODAL_CLEAR_CONTACTS: Nothing;
  }
}

interface State {
  /** Ids of contacts; of those who are still being created, the name that they have until then. */
  readonly added: readonly ContactId[];
}

/** The contacts whom the host is about to invite. The choice stays when the panel is closed for a while. */
class AddedContacts extends InCallStore<State> {
  protected override handlers = this.handle({
    ADD_PARTICIPANTS_MODAL_ADD_CONTACT: (state, { contactId }) => {
      if (!state.added.includes(contactId)) state.added.push(contactId);
    },
    ADD_PARTICIPANTS_MODAL_REMOVE_CONTACT: (state, { contactId }) => {
      state.added = state.added.filter((id) => String(id) !== String(contactId));
    },
    ADD_PARTICIPANTS_MODAL_CLEAR_CONTACTS: (state) => {
      state.added = [];
    },
  });

  getAddedContacts = () => this.state.added;
  isAdded = (id: ContactId) => this.state.added.includes(id);
}
export const AddedContactsStore = new AddedContacts({ added: [] });

export const AddedContactsActions = {
  add: (contactId: ContactId) => dispatch({ type: 'ADD_PARTICIPANTS_MODAL_ADD_CONTACT', contactId }),
  remove: (contactId: ContactId) => dispatch({ type: 'ADD_PARTICIPANTS_MODAL_REMOVE_CONTACT', contactId }),
  clear: () => dispatch({ type: 'ADD_PARTICIPANTS_MODAL_CLEAR_CONTACTS' }),
};
