import type { AriaAttributes, MouseEvent, ReactNode } from 'react';
import { Link as RouterLink, type To } from 'react-router';
import { pressable } from '../button/pressable';
import { classes } from '../classes';

type Props = AriaAttributes & {
  /** A route of the client: opens without loading the page again. */
  to?: To | undefined;
  /** What a link without a route does. */
  onClick?: (event: MouseEvent<HTMLElement>) => void;
  disabled?: boolean;
  id?: string;
  title?: string;
  className?: string;
  children?: ReactNode;
};

/** Underlined words that lead somewhere inside the client (`to`), or do something (`onClick`). */
export function Link({ to, onClick, disabled, className, children, ...rest }: Props) {
  if (to !== undefined && !disabled)
    return (
      <RouterLink to={to} onClick={onClick} className={className} {...rest}>
        {children}
      </RouterLink>
    );
  return (
    <button
      type="button"
      className={classes('link', className)}
      {...rest}
      {...pressable({ disabled, onClick })}
    >
      {children}
    </button>
  );
}
