export { NotificationPermission } from './NotificationPermission';
export { NotificationPermissionStore } from './NotificationPermissionStore';
export { NotificationPrompt } from './NotificationPrompt';
export { NotificationSettingsPanel } from './NotificationSettingsPanel';
