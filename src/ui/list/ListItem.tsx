import type { AriaAttributes, KeyboardEvent, MouseEvent, ReactNode } from 'react';
import { Link as RouterLink } from 'react-router';
import { classes } from '../classes';
import { useIsEntry } from './List';

type Props = AriaAttributes & {
  /** A route of the client. */
  to?: string;
  /** An address; with `internalLink` it opens inside the client. */
  href?: string;
  internalLink?: boolean;
  target?: string;
  rel?: string;
  /** Answers to clicks as a whole. */
  selectable?: boolean;
  onClick?: (event: MouseEvent<HTMLElement> | KeyboardEvent<HTMLElement>) => void;
  active?: boolean;
  color?: 'compact' | 'muted' | 'current' | 'error' | 'none';
  role?: string;
  id?: string;
  tabIndex?: number;
  className?: string;
  children?: ReactNode;
};

/** One row. With a place to go it is a link; `selectable` with `onClick`, it can be pressed anywhere. */
export function ListItem({
  to,
  href,
  internalLink,
  selectable = Boolean(to ?? href),
  onClick,
  active,
  color,
  className,
  children,
  ...rest
}: Props) {
  const isEntry = useIsEntry();
  const look = classes(
    'item',
    selectable && 'item--selectable',
    active && 'item--active',
    color && `item--${color}`,
    className,
  );
  const route = to ?? (internalLink ? href : undefined);
  const pressable = selectable && onClick;
  const row =
    route !== undefined ? (
      <RouterLink to={route} className={look} onClick={onClick} {...rest}>
        {children}
      </RouterLink>
    ) : href !== undefined ? (
      <a href={href} className={look} onClick={onClick} {...rest}>
        {children}
      </a>
    ) : (
      // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: a row that can be pressed has the role and the keys of a button
      <div
        className={look}
        {...(pressable && {
          role: 'button',
          tabIndex: 0,
          onKeyDown: (event: KeyboardEvent<HTMLElement>) => {
            if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
            event.preventDefault();
            onClick(event);
          },
        })}
        onClick={onClick}
        {...rest}
      >
        {children}
      </div>
    );
  return isEntry ? <li>{row}</li> : row;
}
