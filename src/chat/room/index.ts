export { ChatContext, type ChatSurroundings, type PresentButtonProps, useChatContext } from './ChatContext';
export { ChatRoomView, fetchRoomParts } from './ChatRoomView';
