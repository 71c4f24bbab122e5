/*
 * Draws the side menu of the address book as two lists of links: everybody and the contact types
 * first, then the groups. Both stores are subscribed to, so the counts follow when contacts or
 * groups change. Each link is compared with the list that placeOf gives for the current address,
 * and the one that matches is marked as the current page.
 */
import type { ReactNode } from 'react';
import { Link, useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { ContactStore } from '../contacts/ContactStore';
import { GroupStore } from '../groups/GroupStore';
import { addresses, CONTACT_TYPES, placeOf } from './addresses';

const Count = ({ children }: { children: number }) => <span className="address-book__count">{children}</span>;

/** The lists of the address book, with how many are in each. */
export function AddressBookMenu() {
  const say = useMessage();
  const { pathname, state } = useLocation();
  // When a contact is open the path is that of the contact, so `from` in the navigation state, set
  // by the links in People, tells which list it belongs to.
  const shown = placeOf(pathname, state?.from).list;
  const all = useStore(ContactStore, ContactStore.all);
  const groups = useStore(GroupStore, GroupStore.all);
  // Read without a subscription of its own: the one for all contacts above is what renders this
  // again after a change.
  const byType = ContactStore.allTypes();
  const entry = (to: string, name: ReactNode, count: number) => (
    <li key={to}>
      <Link className="nav__item" to={to} aria-current={to === shown ? 'page' : undefined}>
        {name}
        <Count>{count}</Count>
      </Link>
    </li>
  );
  return (
    <nav className="nav address-book__menu" aria-label={say('address_book.title')}>
      <ul>
        {entry(addresses.all, <Text id="address_book.sidebar.all_contacts" />, all.length)}
        {CONTACT_TYPES.map((type) =>
          entry(addresses.type(type), <Text id={`address_book.sidebar.${type}`} />, byType[type].length),
        )}
      </ul>
      <ul>
        <li>
          <Link
            className="nav__item"
            to={addresses.createGroup}
            title={say('address_book.sidebar.add_group')}
            aria-label={`${say('address_book.sidebar.groups')}: ${say('address_book.sidebar.add_group')}`}
          >
            <Text id="address_book.sidebar.groups" />
            <Icon name="add" size="small" />
          </Link>
        </li>
        {groups.map(({ id, name, members }) =>
          entry(
            addresses.group(id),
            <span className="address-book__group fs-exclude">{name}</span>,
            // a colleague who has left the company is in no list any more
            members.filter(ContactStore.find).length,
          ),
        )}
      </ul>
    </nav>
  );
}
