export { startConversation } from './startConversation';
export { TeamChatPage } from './TeamChatPage';
