import { type ReactNode, useId } from 'react';
import { classes } from '../classes';
import './card.css';

type Props = {
  title?: ReactNode;
  /** What can be done with the whole group. */
  end?: ReactNode;
  /** Marks a card on which a person waits. */
  waiting?: boolean;
  id?: string;
  className?: string;
  children?: ReactNode;
};

/** A group: a fine line with its things below. */
export function Card({ title, end, waiting, id, className, children }: Props) {
  const titleId = useId();
  return (
    <section
      id={id}
      className={classes('card', waiting && 'card--waiting', className)}
      aria-labelledby={title ? titleId : undefined}
    >
      {title && (
        <header className="card__head">
          <h2 className="strong" id={titleId}>
            {title}
          </h2>
          {end}
        </header>
      )}
      {children}
    </section>
  );
}
