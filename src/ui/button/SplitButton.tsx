import type { ReactNode } from 'react';
import { Icon } from '../icon/Icon';
import { PopoverAnchor } from '../popover/PopoverAnchor';
import { Button, type ButtonProps, buttonClasses } from './Button';

type Props = ButtonProps & {
  /** What the arrow opens: a `Menu` or a `Popover`. */
  menu: ReactNode;
  /** What the arrow says to those who cannot see it. */
  label: string;
};

/** A button and the arrow to its other ways. */
export function SplitButton({ menu, label, look, size, ...button }: Props) {
  return (
    <div className="split">
      <Button look={look} size={size} {...button} />
      <PopoverAnchor>
        <button type="button" className={buttonClasses({ look, size })} aria-label={label} title={label}>
          <Icon name="chevron-down" size="small" />
        </button>
        {menu}
      </PopoverAnchor>
    </div>
  );
}
