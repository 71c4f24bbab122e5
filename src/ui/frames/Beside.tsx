import { type ReactNode, useRef } from 'react';
import { classes } from '../classes';
import { useOpenedByKeys } from './useOpenedByKeys';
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
export function Beside({ opened, wide, className, children }: Props) {
  const frame = useRef<HTMLDivElement>(null);
  const onListClick = useOpenedByKeys(frame, Boolean(opened));
  return (
    <div ref={frame} className={classes('beside', wide && 'beside--wide', className)}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: hears what is pressed in it, and is no control itself */}
      <div className="beside__list" onClick={wide ? undefined : onListClick}>
        {children}
      </div>
      {wide && opened ? <div className="beside__open">{opened}</div> : opened}
    </div>
  );
}
