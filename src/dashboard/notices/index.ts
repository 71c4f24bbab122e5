export { CustomerNotificationBar } from './CustomerNotificationBar';
