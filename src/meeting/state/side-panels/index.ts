export { SidebarActions } from './SidebarActions';
export { SidebarStore } from './SidebarStore';
export { type SidePanel, SidePanels } from './SidePanels';
