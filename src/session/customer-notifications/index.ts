export { CustomerNotificationStore } from './CustomerNotificationStore';
export { type CustomerNotification, CustomerNotifications } from './CustomerNotifications';
