/** What the shell's routes load. Parts that other rooms use have entrances of their own in the folders. */
export { DashboardApp } from './frame/DashboardApp';
