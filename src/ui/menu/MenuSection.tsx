import type { ReactNode } from 'react';
import { Header } from 'react-aria-components/Header';
import { MenuSection as AriaMenuSection } from 'react-aria-components/Menu';
import { Separator } from 'react-aria-components/Separator';

type Props = {
  title?: ReactNode;
  'aria-label'?: string;
  /** Keys of the items that carry a tick. With it the section is a choice. */
  chosen?: readonly string[];
  /** One of them, or any number. */
  choose?: 'single' | 'multiple';
  onChoose?: (chosen: string[]) => void;
  children: ReactNode;
};

/** Items that belong together, under a name. With `chosen` they are a choice: `<MenuSection title="Camera" chosen={[id]} onChoose={([id]) => …}>`. */
export function MenuSection({ title, chosen, choose = 'single', onChoose, children, ...rest }: Props) {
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

export function MenuLine() {
  return <Separator className="menu__line" />;
}
