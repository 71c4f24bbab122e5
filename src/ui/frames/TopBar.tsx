import type { ReactNode } from 'react';
import { Link, NavLink } from 'react-router';
import { Badge } from '../badge/Badge';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import '../tabs/tabs.css';
import { SkipLink } from './SkipLink';
import './top.css';

type Props = {
  /** The brand, as a link home. */
  brand?: ReactNode;
  /** `TopPlace`s, with a name for those who listen. */
  places?: ReactNode;
  label?: string;
  /** What opens the account's menu: a button of class "account". */
  end?: ReactNode;
  /** Whether it is as wide as the window, for consoles. */
  full?: boolean;
  inverted?: boolean;
  className?: string;
};

/** The line at the top of every signed-in page; on a phone, the places stand at its foot. */
export function TopBar({ brand, places, label, end, full, inverted, className }: Props) {
  return (
    <header
      className={classes('top', Boolean(places) && 'top--places', inverted && 'top--inverted', className)}
    >
      <SkipLink />
      <div className={classes('top__in', full && 'top__in--full')}>
        {brand}
        {places && (
          <nav className="top__places" aria-label={label}>
            {places}
          </nav>
        )}
        {end && <div className="top__end">{end}</div>}
      </div>
    </header>
  );
}

type PlaceProps = {
  to: string;
  /** The icon, shown on phones. */
  icon: IconName;
  count?: number;
  /** What the count means: "2 unread". */
  countLabel?: string;
  /** Not on phones, where there is room for few. */
  wideOnly?: boolean;
  /** Says whether this is the current place, where more than its own address belongs to it. */
  active?: boolean;
  /** Shows the glyph alone, wide windows too; the words are for those who listen. */
  iconOnly?: boolean;
  id?: string;
  onClick?: () => void;
  children: ReactNode;
};

/** One place to go; the current one thickens the line. */
export function TopPlace({
  icon,
  count,
  countLabel,
  wideOnly,
  active,
  iconOnly,
  children,
  ...link
}: PlaceProps) {
  const look = classes(
    'tabs__item',
    wideOnly && 'on-desk',
    iconOnly && 'top__place--icon',
    count !== undefined && 'top__place--counts',
  );
  const content = (
    <>
      <Icon name={icon} />
      <span className={classes(iconOnly && 'unseen')}>{children}</span>
      {Boolean(count) && (
        <Badge kind="count" label={countLabel}>
          {count}
        </Badge>
      )}
    </>
  );
  if (active === undefined)
    return (
      <NavLink className={look} {...link}>
        {content}
      </NavLink>
    );
  return (
    <Link className={look} aria-current={active ? 'page' : undefined} {...link}>
      {content}
    </Link>
  );
}
