export { UnreadMessages } from './UnreadMessages';
