import { type MenuItemProps, useMenuParts } from './MenuParts';

export function MenuItem(props: MenuItemProps) {
  const { Item } = useMenuParts();
  return Item && <Item {...props} />;
}
