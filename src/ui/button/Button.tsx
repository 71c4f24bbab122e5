import type { ButtonHTMLAttributes, Ref } from 'react';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import { useAbout } from './About';
import { pressable } from './pressable';
import './button.css';

/**
 * `primary` (ink) is the one thing to do here; `accent` joins or goes on with what is live; `error` ends or
 * destroys; `tertiary` stands beside one of these; `clear` has no ground; `secondary` has a stronger line.
 */
export type ButtonType =
  'primary' | 'secondary' | 'tertiary' | 'success' | 'accent' | 'info' | 'warning' | 'error' | 'clear';

export type ButtonSize = 'xxsmall' | 'xsmall' | 'small' | 'medium' | 'large' | 'xlarge' | 'xxlarge';

export type ButtonProps = Omit<ButtonHTMLAttributes<HTMLButtonElement>, 'type'> & {
  look?: ButtonType;
  size?: ButtonSize;
  /** Whether it is as wide as its place. */
  block?: boolean;
  icon?: IconName;
  type?: 'button' | 'submit' | 'reset';
  ref?: Ref<HTMLButtonElement>;
};

export const buttonClasses = ({
  look = 'primary',
  size,
  block,
}: Pick<ButtonProps, 'look' | 'size' | 'block'>) =>
  classes('button', `button--${look}`, size && `button--${size}`, block && 'button--block');

/** A button with words on it, which say what happens. */
export function Button({
  look,
  size,
  block,
  icon,
  type = 'button',
  className,
  disabled,
  onClick,
  children,
  ...rest
}: ButtonProps) {
  const about = useAbout();
  return (
    <button
      type={type}
      className={classes(buttonClasses({ look, size, block }), className)}
      {...about}
      {...rest}
      {...pressable({ disabled, onClick })}
    >
      {icon && <Icon name={icon} size={size === 'large' ? undefined : 'small'} />}
      {children}
    </button>
  );
}
