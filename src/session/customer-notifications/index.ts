export { CustomerNotificationStore } from './CustomerNotificationStore';
export { CustomerNotifications } from './CustomerNotifications';
