import type { ReactNode } from 'react';
import { classes } from '../classes';
import './badge.css';

type Props = {
  /** "live": now; "count": how many are new; "waiting": how many people wait; "error": something is missing. */
  kind?: 'live' | 'count' | 'waiting' | 'error';
  /** What a bare number means, for those who listen: "2 unread". */
  label?: string;
  className?: string;
  children: ReactNode;
};

/** A word or a number about the thing beside it. */
export function Badge({ kind, label, className, children }: Props) {
  return (
    <span
      className={classes(
        'badge',
        kind === 'waiting' ? 'badge--count badge--waiting' : kind && `badge--${kind}`,
        className,
      )}
    >
      {label ? (
        <>
          <span aria-hidden="true">{children}</span>
          <span className="unseen">{label}</span>
        </>
      ) : (
        children
      )}
    </span>
  );
}
