export { NotificationPermissionPage } from './NotificationPermissionPage';
export { NotificationPermissionStore } from './NotificationPermissionStore';
export { NotificationPrompt } from './NotificationPrompt';
export { NotificationSettingsPanel } from './NotificationSettingsPanel';
