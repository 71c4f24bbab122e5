export { SidebarActions } from './SidebarActions';
export { SidebarStore } from './SidebarStore';
