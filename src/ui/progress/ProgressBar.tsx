/*
 * Turns an amount and a total into a percentage that sets both the width variable of the fill and
 * the value read out to assistive technology. Without an amount neither is set.
 */
import { type CSSProperties, type ReactNode, useId } from 'react';
import { classes } from '../classes';
import './progress.css';

type Props = {
  amount?: number;
  total?: number;
  label?: ReactNode;
  /** For those who listen, where no label stands above. */
  'aria-label'?: string;
  note?: ReactNode;
  /** "indeterminate" for work of unknown length; otherwise a colour. */
  style?: 'indeterminate' | 'primary' | 'accent' | 'success' | 'info' | 'warning' | 'error';
  /** Shows that work goes on. */
  animate?: boolean;
  className?: string;
};

/** How far something has come. */
export function ProgressBar({
  amount,
  total = 100,
  label,
  note,
  style,
  animate,
  className,
  'aria-label': ariaLabel,
}: Props) {
  const labelId = useId();
  // 30 of 40 gives 75, 50 of 40 stops at 100, and a negative amount at 0. A total of 0 or less
  // gives 0 instead of a division by zero.
  const share =
    amount === undefined ? undefined : total > 0 ? Math.min(100, Math.max(0, (amount / total) * 100)) : 0;
  // The indeterminate style wins over a given amount: no value is announced then, though the fill
  // still gets its share.
  const known = style !== 'indeterminate' && share !== undefined;
  return (
    <div
      className={classes(
        'progress',
        style && `progress--${style}`,
        animate && 'progress--animate',
        className,
      )}
    >
      {label && (
        <div className="progress__label" id={labelId}>
          {label}
        </div>
      )}
      <div
        className="progress__track"
        role="progressbar"
        aria-labelledby={label ? labelId : undefined}
        aria-label={ariaLabel}
        aria-valuenow={known ? Math.round(share) : undefined}
        aria-valuemin={0}
        aria-valuemax={100}
      >
        <div
          className="progress__fill"
          style={share === undefined ? undefined : ({ '--progress': `${share}%` } as CSSProperties)}
        />
      </div>
      {note && <div className="progress__note">{note}</div>}
    </div>
  );
}
