import type { ReactNode } from 'react';
import { createPath, Link, NavLink, type To } from 'react-router';
import { Icon } from '../icon/Icon';
import './page.css';

type Place = {
  to: To;
  name: ReactNode;
  /** Whether one is there, where the address alone doesn't tell. */
  isCurrent?: boolean;
  onClick?: () => void;
};

const keyOf = (to: To | undefined) => (typeof to === 'object' ? createPath(to) : to);

/** The places of a page with many, in groups; the first of each gives the group its name. */
export function PlaceList({ label, groups }: { label: string; groups: readonly (readonly Place[])[] }) {
  return (
    <nav className="nav" aria-label={label}>
      {groups.map((places) => (
        <ul key={keyOf(places[0]?.to)}>
          {places.map(({ to, name, isCurrent, onClick }) => (
            <li key={keyOf(to)}>
              {isCurrent === undefined ? (
                <NavLink className="nav__item" to={to} onClick={onClick}>
                  {name}
                </NavLink>
              ) : (
                <Link
                  className="nav__item"
                  to={to}
                  onClick={onClick}
                  aria-current={isCurrent ? 'page' : undefined}
                >
                  {name}
                </Link>
              )}
            </li>
          ))}
        </ul>
      ))}
    </nav>
  );
}

/** On a phone: one step back, to the list. */
export function PageBack({ to, children }: { to: To; children: ReactNode }) {
  return (
    <Link className="page__back" to={to}>
      <Icon name="chevron-left" size="small" />
      {children}
    </Link>
  );
}
