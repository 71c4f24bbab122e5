/**
 * Chat as the other rooms use it. What needs Markdown or the editor loads apart: single messages from
 * "@/chat/rendering", a room from "@/chat/room".
 *
 * What is held lies in messages, rooms and files; what asks and listens, in actions, channels and subscriptions. What
 * is seen of a room is in room, with rendering (single messages), attachments (their files) and composer. The signs that
 * people in a meeting give each other are in reactions.
 */
export { ChatActions } from './actions/ChatActions';
export { ChatMessageActions } from './actions/ChatMessageActions';
export { ConferenceChatChannel } from './channels/chatChannels';
export { chatFiles } from './files/chatFiles';
export { shareFiles } from './files/shareFiles';
export { type ChatMessage, ChatMessageType, type ReceivedChatMessage } from './messages/ChatMessage';
export type { ChatPartner } from './messages/chatPayloads';
export { UnreadMessages } from './messages/UnreadMessages';
export { ReactionPicture } from './reactions/ReactionPicture';
export { REACTIONS, type Reaction } from './reactions/reactions';
export { useReactionName } from './reactions/useReactionName';
export type { ChatParticipant, ChatRoom } from './rooms/ChatRoom';
export { ChatRoomActions } from './rooms/ChatRoomActions';
export { ChatRoomStore } from './rooms/ChatRoomStore';
export { chatParticipants } from './rooms/chatParticipants';
export { chatRooms } from './rooms/chatRooms';
export { conferenceCalls } from './rooms/conferenceCalls';
export { ConferenceChatSubscription } from './subscriptions/ConferenceChatSubscription';
