import type { ReactNode } from 'react';
import { classes } from '../classes';
import { Avatar } from './Avatar';

type Props = {
  name: string;
  /** What readers call them: "You". Their picture still shows who they are. */
  called?: string | undefined;
  src?: string | null;
  e164_ani?: string | null;
  /** What stands under the name. */
  note?: ReactNode;
  strong?: boolean;
  className?: string;
  /** Signs and buttons at the end of the line. */
  children?: ReactNode;
};

/** A line about one person: picture, name, and what can be done. */
export function Person({ name, called = name, src, e164_ani, note, strong, className, children }: Props) {
  return (
    <div className={classes('person', className)}>
      <Avatar name={name} src={src} e164_ani={e164_ani} />
      <span className={classes('person__name', strong && 'strong')}>
        {called}
        {note && <span className="small quiet">{note}</span>}
      </span>
      {children}
    </div>
  );
}
