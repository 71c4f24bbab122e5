import type { ReactNode } from 'react';
import { Link, NavLink } from 'react-router';
import { Icon } from '../icon/Icon';
import './page.css';

type Place = { to: string; name: ReactNode; onClick?: () => void };

/** The places of a page with many, in groups; the first of each gives the group its name. */
export function PlaceList({ label, groups }: { label: string; groups: readonly (readonly Place[])[] }) {
  return (
    <nav className="nav" aria-label={label}>
      {groups.map((places) => (
        <ul key={places[0]?.to}>
          {places.map(({ to, name, onClick }) => (
            <li key={to}>
              <NavLink className="nav__item" to={to} onClick={onClick}>
                {name}
              </NavLink>
            </li>
          ))}
        </ul>
      ))}
    </nav>
  );
}

/** On a phone: one step back, to the list. */
export function PageBack({ to, children }: { to: string; children: ReactNode }) {
  return (
    <Link className="page__back" to={to}>
      <Icon name="chevron-left" size="small" />
      {children}
    </Link>
  );
}
