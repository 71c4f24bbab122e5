export { TeamChatPage } from './TeamChatPage';
