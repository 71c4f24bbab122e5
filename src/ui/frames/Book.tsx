import type { MouseEvent, ReactNode } from 'react';
import { Link } from 'react-router';
import { About } from '../button/About';
import { classes } from '../classes';
import './book.css';

/** A list in parts; the name of each, a day or a letter, stands in the margin. */
export const Book = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div className={classes('book', className)}>{children}</div>
);

type PartProps = {
  /** The large word: "14". */
  name: ReactNode;
  /** The small one beside it: "Wed". */
  note?: ReactNode;
  /** `Entry` elements. */
  children: ReactNode;
};

export const BookPart = ({ name, note, children }: PartProps) => (
  <section className="book__part">
    <h2 className="book__name">
      <span className="title">{name}</span> {note && <span className="small quiet">{note}</span>}
    </h2>
    <ul>{children}</ul>
  </section>
);

type EntryProps = {
  id?: string;
  /** When. */
  at?: ReactNode;
  name: ReactNode;
  /** A quiet second line. */
  note?: ReactNode;
  /** A quiet word at the end, which phones leave out. */
  end?: ReactNode;
  /** What can be done with it, at the very end. */
  actions?: ReactNode;
  /** Whether the line's record is open beside the list. */
  current?: boolean;
  /** Where a press on the line leads, or what it does. */
  to?: string;
  onClick?: (event: MouseEvent) => void;
  /** What stands below the line. */
  children?: ReactNode;
};

/** One line of any list; it can be pressed as a whole. */
export function Entry({ id, at, name, note, end, actions, current, to, onClick, children }: EntryProps) {
  const words = (nameId: string) => (
    <>
      <span className="entry__name" id={nameId}>
        {name}
      </span>
      {note && <span className="small quiet">{note}</span>}
    </>
  );
  return (
    <About>
      {(nameId) => (
        <li className="entry" id={id} aria-current={current || undefined}>
          <div className="entry__line">
            {at && <span className="entry__at">{at}</span>}
            {to !== undefined ? (
              <Link className="entry__main" to={to} onClick={onClick}>
                {words(nameId)}
              </Link>
            ) : onClick ? (
              <button type="button" className="entry__main" aria-expanded={current} onClick={onClick}>
                {words(nameId)}
              </button>
            ) : (
              <span className="entry__main">{words(nameId)}</span>
            )}
            {end && <span className="entry__end on-desk">{end}</span>}
            {actions && <span className="entry__actions">{actions}</span>}
          </div>
          {children}
        </li>
      )}
    </About>
  );
}
