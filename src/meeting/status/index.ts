export { StatusMessageBar } from './StatusMessageBar';
export { StatusMessagesPage } from './StatusMessagesPage';
