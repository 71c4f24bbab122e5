import { type ReactNode, useDeferredValue, useMemo, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { SearchInput } from '@/ui/form/SearchInput';
import { Book } from '@/ui/frames/Book';
import { VirtualList } from '@/ui/list/VirtualList';
import { useMessage } from '@/ui/text';
import type { Contact, ContactId, ContactType } from '../contacts/Contact';
import { ContactStore } from '../contacts/ContactStore';
import type { ContactGroup } from '../groups/ContactGroup';
import { ContactRow } from '../rows';
import './contact-list.css';

type Props = {
  /** Only these; else everybody. */
  contactType?: ContactType | undefined;
  /** Only its members. */
  group?: ContactGroup | undefined;
  /** Called when people begin and end to type: phones need the room. */
  onFocusChange?: (hasFocus: boolean) => void;
  /** Where a press on a row leads. */
  linkTo?: (contact: Contact) => { to: string; toState?: object };
  /** Whose details are open beside the list. */
  currentId?: ContactId | undefined;
  /** What can be done with a contact, at the end of its row. */
  actions?: (contact: Contact) => ReactNode;
  /** What shows where there are no contacts, or none that fit the search. */
  empty: (isFiltered: boolean) => ReactNode;
};

/** Without its accent, and whole: an emoji is two characters long. */
const letterOf = ({ name }: Contact) => ([...name.normalize('NFD')][0] ?? '').toLocaleUpperCase();

/** The people of an address book by their letters, and a field that finds them. */
export function ContactList({ contactType, group, onFocusChange, linkTo, currentId, actions, empty }: Props) {
  const say = useMessage();
  const [typed, setTyped] = useState('');
  const all = useStore(ContactStore, ContactStore.all);
  // Typing goes on while a long list is searched and drawn.
  const wanted = useDeferredValue(typed.trim());
  // biome-ignore lint/correctness/useExhaustiveDependencies: the store searches in what it holds
  const [people, isEmpty] = useMemo(() => {
    const source = group ? ContactStore.getContactsForGroup(group) : ContactStore.all(contactType);
    const found = group ? ContactStore.searchGroup(group, wanted) : ContactStore.search(wanted, contactType);
    return [found, !source.length] as const;
  }, [wanted, all, contactType, group]);
  return (
    <Book className="contacts">
      {!isEmpty && (
        <SearchInput
          className="contacts__search"
          value={typed}
          onChange={setTyped}
          placeholder={
            group
              ? say('address_book.search_group', { name: group.name })
              : say('address_book.sidebar.search_all_contacts')
          }
          autoComplete="off"
          autoFocus={Platform.isAutoFocusAllowed()}
          onFocus={() => onFocusChange?.(true)}
          onBlur={() => onFocusChange?.(false)}
        />
      )}
      {people.length ? (
        <div className="contacts__rows">
          <VirtualList
            aria-label={say('address_book.title')}
            rowCount={people.length}
            rowRenderer={({ index }) => {
              const contact = people[index];
              if (!contact) return null;
              const letter = letterOf(contact);
              const before = people[index - 1];
              return (
                <ContactRow
                  contact={contact}
                  found={wanted}
                  // What a search finds has an order of its own.
                  letter={wanted || (before && letterOf(before) === letter) ? '' : letter}
                  current={contact.id === currentId}
                  {...linkTo?.(contact)}
                >
                  {actions?.(contact)}
                </ContactRow>
              );
            }}
          />
        </div>
      ) : (
        empty(!isEmpty)
      )}
    </Book>
  );
}
