import type { ReactNode } from 'react';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import './empty.css';

type Props = {
  icon?: IconName;
  /** In place of the glyph, where the whole page is empty. */
  picture?: string;
  title: ReactNode;
  /** Whether it is all that the page says. */
  isPage?: boolean;
  note?: ReactNode;
  className?: string;
  /** One quiet button. */
  children?: ReactNode;
};

/** Nothing here yet: a sign, a line, and a way to change that. */
export function Empty({ icon, picture, title, isPage, note, className, children }: Props) {
  return (
    <div className={classes('empty', className)}>
      {picture ? <img className="empty__picture" src={picture} alt="" /> : icon && <Icon name={icon} />}
      {isPage ? <h1 className="strong">{title}</h1> : <p className="strong">{title}</p>}
      {note && <p className="quiet">{note}</p>}
      {children}
    </div>
  );
}
