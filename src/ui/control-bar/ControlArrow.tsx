/*
 * Renders an icon-only button: `label` gives both its accessible name and its title, and because
 * `rest` is spread last, a caller's attributes can replace either, or even `type`.
 */
import type { ButtonHTMLAttributes } from 'react';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import './control-bar.css';

type Props = Omit<ButtonHTMLAttributes<HTMLButtonElement>, 'children'> & { label: string };

/** Opens the choices of the control that stands right after it. */
export function ControlArrow({ label, className, ...rest }: Props) {
  return (
    <button
      type="button"
      className={classes('control-bar__arrow', className)}
      aria-label={label}
      title={label}
      {...rest}
    >
      <Icon name="chevron-up" size="small" />
    </button>
  );
}
