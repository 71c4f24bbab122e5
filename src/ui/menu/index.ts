export { Menu } from './Menu';
export { MenuItem } from './MenuItem';
export { MenuLine, MenuSection } from './MenuSection';
