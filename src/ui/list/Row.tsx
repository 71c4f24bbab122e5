import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import './list.css';

type Props = {
  icon?: IconName;
  /** In place of the glyph: a time, a face. */
  start?: ReactNode;
  title: ReactNode;
  note?: ReactNode;
  /** What can be done with it. */
  end?: ReactNode;
  to?: string;
  onClick?: () => void;
  className?: string;
};

/** A line that leads on, or one with something to do at its end. */
export function Row({ icon, start, title, note, end, to, onClick, className }: Props) {
  const content = (
    <>
      {start ?? (icon && <Icon name={icon} />)}
      <span className="row__main">
        <span className="strong">{title}</span>
        {note && <span className="small quiet">{note}</span>}
      </span>
      {end ?? ((to || onClick) && <Icon name="chevron-right" size="small" />)}
    </>
  );
  const look = classes('row', className);
  if (to)
    return (
      <Link className={look} to={to} onClick={onClick}>
        {content}
      </Link>
    );
  if (onClick)
    return (
      <button type="button" className={look} onClick={onClick}>
        {content}
      </button>
    );
  return <div className={look}>{content}</div>;
}
