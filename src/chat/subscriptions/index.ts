export { TeamChatSubscription } from './TeamChatSubscription';
