import type { ReactNode } from 'react';
import { classes } from '../classes';
import './badge.css';

type Props = {
  /**
   * "live": now; "count": how many are new; "waiting": how many people wait; "plain":
   * how many there are, which is no news; "error": something is missing.
   */
  kind?: 'live' | 'count' | 'waiting' | 'plain' | 'error';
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
        (kind === 'waiting' || kind === 'plain') && 'badge--count',
        kind && `badge--${kind}`,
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
