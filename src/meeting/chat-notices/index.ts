export { CallNotifications } from './CallNotifications';
