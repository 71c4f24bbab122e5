export { ChatContext, type ChatSurroundings, type PresentButtonProps, useChatContext } from './ChatContext';
export { ChatRoomView } from './ChatRoomView';
