import type { ReactElement, ReactNode } from 'react';
import './door.css';

type Props = {
  /** The brand, in large letters. */
  brand?: ReactNode;
  /** Small lines at the end: legal pages, the language. */
  foot?: ReactNode;
  /**
   * What stands beside the column: the people one will meet, for those who sign in or up; before a meeting its `DoorHost`;
   * else the paper alone. Nobody who isn't in the meeting is shown at its door.
   */
  beside?: 'people' | ReactElement | undefined;
  children: ReactNode;
};

/** The page of everyone who isn't inside: one narrow column, and something quiet beside it. */
export function Door({ brand, foot, beside, children }: Props) {
  return (
    <div className="door">
      <main className="door__in">
        {brand}
        {children}
        {foot && <footer className="door__foot">{foot}</footer>}
      </main>
      {beside === 'people' ? (
        <div className="door__people" aria-hidden="true">
          <div className="door__person" />
          <div className="door__person" />
        </div>
      ) : (
        (beside ?? <aside className="door__host" />)
      )}
    </div>
  );
}
