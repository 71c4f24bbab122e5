import '@/ui/icon/shapes';

export { startConversation } from './startConversation';
export { TeamChatPage } from './TeamChatPage';
