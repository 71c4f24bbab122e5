import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import { useAbout } from './About';
import type { ButtonProps } from './Button';
import { pressable } from './pressable';
import './button.css';

type Props = Omit<ButtonProps, 'look' | 'block' | 'icon' | 'children' | 'aria-label'> & {
  icon: IconName;
  /** What it does, for those who cannot see the glyph; also the hover text. */
  label: string;
};

/** A glyph to press. */
export function IconButton({
  icon,
  label,
  size,
  type = 'button',
  className,
  disabled,
  onClick,
  ...rest
}: Props) {
  const about = useAbout();
  return (
    <button
      type={type}
      className={classes('button', 'button--icon', size && `button--${size}`, className)}
      aria-label={label}
      title={label}
      {...about}
      {...rest}
      {...pressable({ disabled, onClick })}
    >
      <Icon name={icon} size={size ? 'small' : undefined} />
    </button>
  );
}
