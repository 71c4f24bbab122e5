import type { ReactNode } from 'react';
import { classes } from '../classes';
import './beside.css';

type Props = {
  /** What was opened from the list: a `Panel`, or with `wide` anything. Nothing while nothing is open. */
  opened?: ReactNode;
  /** What is open is the work: it takes the room, and the list steps back. */
  wide?: boolean;
  className?: string;
  /** The list. */
  children: ReactNode;
};

/** A list, and beside it what was opened from it; on a phone that covers the list. */
export const Beside = ({ opened, wide, className, children }: Props) => (
  <div className={classes('beside', wide && 'beside--wide', className)}>
    <div className="beside__list">{children}</div>
    {wide && opened ? <div className="beside__open">{opened}</div> : opened}
  </div>
);
