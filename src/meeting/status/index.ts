export { StatusMessageBar } from './StatusMessageBar';
export { StatusMessageStore } from './StatusMessageStore';
