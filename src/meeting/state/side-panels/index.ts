export { SidebarActions } from './SidebarActions';
export { SidebarStore } from './SidebarStore';
export { type SidePanel, SidePanelList, SidePanels } from './SidePanels';
