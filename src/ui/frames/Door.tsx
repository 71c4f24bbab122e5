import type { ReactNode } from 'react';
import './door.css';

type Props = {
  /** The brand, in large letters. */
  brand?: ReactNode;
  /** Small lines at the end: legal pages, the language. */
  foot?: ReactNode;
  children: ReactNode;
};

/** The page of everyone who is not signed in: one narrow column, and beside it the people one will meet. */
export function Door({ brand, foot, children }: Props) {
  return (
    <div className="door">
      <main className="door__in">
        {brand}
        {children}
        {foot && <footer className="door__foot">{foot}</footer>}
      </main>
      <div className="door__people" aria-hidden="true">
        <div className="door__person" />
        <div className="door__person" />
      </div>
    </div>
  );
}
