/*
 * Keeps the viewer's groups sorted by name and declares the actions that change them. What the
 * service sends is first brought to one shape, with members as plain ids, then sorted into a new
 * list, and an event tells listeners about a creation, change or deletion. The store also follows
 * the deletion of contacts, so that groups don't keep ids of people who are gone.
 */
import { Store, type StoreEvents } from '@/core/dispatcher';
import { compareNames } from '@/core/formats/compareNames';
import type { ContactGroup, ReceivedGroup } from './ContactGroup';

export type GroupRequest = 'getAll' | 'create' | 'update' | 'delete';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_GROUPS: { groups: readonly ReceivedGroup[] };
    RECEIVE_GROUPS_ERROR: { error: string };
    CREATE_GROUP: { group: ReceivedGroup };
    CREATE_GROUP_ERROR: { error: string };
    UPDATE_GROUP: { group: ReceivedGroup };
    UPDATE_GROUP_ERROR: { error: string };
    DELETE_GROUP: { group: Pick<ContactGroup, 'id'> };
    DELETE_GROUP_ERROR: { error: string };
    GROUP_API_REQUEST_STARTING: { requestType: GroupRequest };
    GROUP_API_REQUEST_DONE: { requestType: GroupRequest };
  }
}

interface GroupState {
  readonly loaded: boolean;
  /** Sorted by name. */
  readonly groups: readonly ContactGroup[];
}

interface GroupEvents extends StoreEvents {
  CREATE: [group: ContactGroup];
  UPDATE: [group: ContactGroup];
  DESTROY: [];
  GROUP_API_GET_ALL_STARTING: [];
  GROUP_API_GET_ALL_DONE: [];
  GROUP_API_CREATE_STARTING: [];
  GROUP_API_CREATE_DONE: [];
  GROUP_API_UPDATE_STARTING: [];
  GROUP_API_UPDATE_DONE: [];
  GROUP_API_DELETE_STARTING: [];
  GROUP_API_DELETE_DONE: [];
}

/**
 * Turns a request type into the middle of an event name: 'create' gives GROUP_API_CREATE_STARTING
 * and GROUP_API_CREATE_DONE.
 */
const PHASES = { getAll: 'GET_ALL', create: 'CREATE', update: 'UPDATE', delete: 'DELETE' } as const;
const EMPTY: GroupState = { loaded: false, groups: [] };

/**
 * Members may come as ids, as whole contacts or not at all: [4, { id: 9 }] becomes [4, 9], and a
 * missing list becomes an empty one. Lookups with `includes` depend on plain numbers.
 */
const taken = (group: ReceivedGroup): ContactGroup => ({
  ...group,
  members: (group.members ?? []).map((member) => (typeof member === 'number' ? member : member.id)),
});
/**
 * Copies first, because `sort` works in place and would otherwise reorder the list it was given.
 */
const sorted = (groups: readonly ContactGroup[]): ContactGroup[] =>
  [...groups].sort((a, b) => compareNames(a.name, b.name));

/** The viewer's groups of contacts. */
class Groups extends Store<GroupState, GroupEvents> {
  protected override handlers = this.handle({
    RECEIVE_GROUPS: (state, { groups }) => {
      Object.assign(state, { loaded: true, groups: sorted(groups.map(taken)) });
    },
    RECEIVE_GROUPS_ERROR: (_, { error }, emit) => emit('ERROR', error),
    CREATE_GROUP: (state, { group: received }, emit) => {
      const group = taken(received);
      Object.assign(state, { groups: sorted([...this.state.groups, group]) });
      emit('CREATE', group);
    },
    CREATE_GROUP_ERROR: (_, { error }, emit) => emit('ERROR', error),
    UPDATE_GROUP: (state, { group: received }, emit) => {
      const group = taken(received);
      // Sorts again, since a new name may belong elsewhere. A group that isn't held isn't added,
      // but the event goes out all the same.
      Object.assign(state, {
        groups: sorted(this.state.groups.map((one) => (one.id === group.id ? group : one))),
      });
      emit('UPDATE', group);
    },
    UPDATE_GROUP_ERROR: (_, { error }, emit) => emit('ERROR', error),
    DELETE_GROUP: (state, { group }, emit) => {
      Object.assign(state, { groups: this.state.groups.filter(({ id }) => id !== group.id) });
      emit('DESTROY');
    },
    DELETE_GROUP_ERROR: (_, { error }, emit) => emit('ERROR', error),
    GROUP_API_REQUEST_STARTING: (_, { requestType }, emit) =>
      emit(`GROUP_API_${PHASES[requestType]}_STARTING`),
    GROUP_API_REQUEST_DONE: (_, { requestType }, emit) => emit(`GROUP_API_${PHASES[requestType]}_DONE`),

    // Comes from the contacts' actions, not from a group request. Only groups that had the contact
    // get a new member list, and no event of the store's own is emitted.
    DELETE_CONTACT: (state, { contactId }) => {
      for (const group of state.groups)
        if (group.members.includes(contactId)) group.members = group.members.filter((id) => id !== contactId);
    },
    // EMPTY has every field of the state, so nothing of the former viewer's groups remains in it.
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, EMPTY),
  });

  all = () => this.state.groups;
  loaded = () => this.state.loaded;
  /**
   * Accepts an id as text, as in '12'. Anything that isn't numeric becomes NaN, which equals no
   * id, so the result is undefined.
   */
  find = (id: unknown) => this.state.groups.find((group) => group.id === Number(id));
  /**
   * Matches the exact name, capitals included, unlike `search`; of several groups with the same
   * name the first is returned.
   */
  findByName = (name: string) => this.state.groups.find((group) => group.name === name);
  /**
   * Looks for the text anywhere in the name and keeps the sorted order. Without a text it returns
   * the stored list itself, not a copy.
   */
  search = (text?: string | null): readonly ContactGroup[] => {
    const wanted = (text ?? '').toLowerCase();
    return wanted ? this.all().filter(({ name }) => name.toLowerCase().includes(wanted)) : this.all();
  };
}

export const GroupStore = new Groups(EMPTY);
