import type { ReactNode } from 'react';
import type { Message } from '@/locales';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { useMessage } from '../text';
import { PopoverAnchor } from './PopoverAnchor';

type Props = {
  id?: string;
  tooltip?: Message;
  ariaLabel?: string;
  className?: string;
  targetClass?: string;
  onMouseEnter?: () => void;
  onMouseLeave?: () => void;
  disabled?: boolean;
  /** The `Menu` or `Popover` that it opens. */
  children: ReactNode;
};

/** The small arrow beside a button, which offers its other ways. Where both are one piece, `SplitButton` draws them. */
export function CaretMenuButton({ tooltip, ariaLabel, className, targetClass, children, ...rest }: Props) {
  const say = useMessage();
  const label = ariaLabel || (tooltip && say(tooltip));
  return (
    <PopoverAnchor targetClass={targetClass} outsideClickIgnoreClass={rest.id}>
      <button
        type="button"
        className={classes('button button--icon', className)}
        aria-label={label}
        title={label}
        {...rest}
      >
        <Icon name="caret-down" size="small" />
      </button>
      {children}
    </PopoverAnchor>
  );
}
