import type { ReactNode } from 'react';
import { Avatar } from '../avatar/Avatar';
import { classes } from '../classes';
import './message.css';

type Props = {
  name: string;
  src?: string | null;
  /** The people it is for: "to everyone". */
  to?: ReactNode;
  /** When, ready to read, and as the machine reads it. */
  time?: ReactNode;
  dateTime?: string;
  id?: string;
  className?: string;
  /** The words, and what hangs from them. Further messages of the same person follow as more children. */
  children: ReactNode;
};

/** What somebody wrote. */
export function ChatMessage({ name, src, to, time, dateTime, id, className, children }: Props) {
  return (
    <article id={id} className={classes('message', className)}>
      <Avatar name={name} src={src} />
      <p className="message__by">
        <b>{name}</b>
        {to}
        {time && <time dateTime={dateTime}>{time}</time>}
      </p>
      {children}
    </article>
  );
}
