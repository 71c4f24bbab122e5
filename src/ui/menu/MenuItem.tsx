import type { ReactNode } from 'react';
import { MenuItem as AriaMenuItem } from 'react-aria-components/Menu';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';

type Props = {
  /** Its key, where a section holds what is chosen. */
  id?: string;
  icon?: IconName;
  onAction?: () => void;
  /** A route of the client, or an outside address with `target`. */
  href?: string;
  target?: string;
  disabled?: boolean;
  /** False leaves the menu open, for choices of which one may want several. */
  closeOnSelect?: boolean;
  /** A quiet line under the words. */
  note?: ReactNode;
  /** A word or number at the end of the line. */
  end?: ReactNode;
  /** It ends or destroys something. */
  danger?: boolean;
  /** What the item says, when its content is not plain text. */
  textValue?: string;
  'aria-label'?: string;
  className?: string;
  children: ReactNode;
};

export function MenuItem({
  icon,
  disabled,
  closeOnSelect,
  note,
  end,
  danger,
  className,
  children,
  ...rest
}: Props) {
  return (
    <AriaMenuItem
      className={classes('menu__item', danger && 'menu__item--error', className)}
      isDisabled={disabled}
      shouldCloseOnSelect={closeOnSelect}
      textValue={typeof children === 'string' ? children : undefined}
      {...rest}
    >
      {({ isSelected, selectionMode }) => (
        <>
          {selectionMode !== 'none' ? (
            isSelected ? (
              <Icon name="check" />
            ) : (
              <span className="icon" />
            )
          ) : (
            icon && <Icon name={icon} />
          )}
          <span className="menu__words">
            {children}
            {note && <span className="menu__note">{note}</span>}
          </span>
          {end && <span className="menu__end">{end}</span>}
        </>
      )}
    </AriaMenuItem>
  );
}
