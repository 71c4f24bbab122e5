export { StatusMessageBar } from './StatusMessageBar';
export { StatusMessageStore } from './StatusMessageStore';
export { StatusMessagesPage } from './StatusMessagesPage';
