import { Header } from 'react-aria-components/Header';
import { MenuItem as AriaMenuItem, MenuSection as AriaMenuSection } from 'react-aria-components/Menu';
import { Separator } from 'react-aria-components/Separator';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import type { MenuItemProps, MenuSectionProps } from './MenuParts';

/** What a `MenuItem` is inside of an open menu. */
export function Item({
  icon,
  disabled,
  closeOnSelect,
  note,
  end,
  danger,
  className,
  children,
  ...rest
}: MenuItemProps) {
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

export function Section({ title, chosen, choose = 'single', onChoose, children, ...rest }: MenuSectionProps) {
  return (
    <AriaMenuSection
      selectionMode={chosen ? choose : undefined}
      selectedKeys={chosen}
      disallowEmptySelection={choose === 'single'}
      onSelectionChange={(keys) => onChoose?.([...keys].map(String))}
      {...rest}
    >
      {title && <Header className="menu__name">{title}</Header>}
      {children}
    </AriaMenuSection>
  );
}

export function Line() {
  return <Separator className="menu__line" />;
}
