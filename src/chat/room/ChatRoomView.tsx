import { memo, useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { ChatActions } from '../actions/ChatActions';
import { ChatFooter } from '../composer/ChatFooter';
import { fetchChatFiles } from '../files/fetchChatFiles';
import { UnreadMessages } from '../messages/UnreadMessages';
import { useChatContext } from './ChatContext';
import { ChatMessageList } from './ChatMessageList';
import type { ChatRoomViewProps } from './ChatRoomViewProps';
import { NewMessagesVoice } from './NewMessagesVoice';
import './chat-room.css';

/** Reads on in a room from where pushes may have been missed, as soon as they come again. */
function useCatchingUp(roomID: number, isConnected: boolean): void {
  const { conferenceId } = useChatContext();
  const isBehind = useStore(UnreadMessages, () => UnreadMessages.getKnownUntil(roomID) !== undefined);
  useEffect(() => {
    if (isConnected && isBehind)
      void ChatActions.fetchNewMessages({ chat_room_id: roomID, conference_call_id: conferenceId });
  }, [roomID, isConnected, isBehind, conferenceId]);
  useEffect(() => {
    if (isConnected) void fetchChatFiles(roomID);
  }, [roomID, isConnected]);
}

/** One chat room: what was written, and where to write. */
export const ChatRoomView = memo(function ChatRoomView({
  canPresentDocs = true,
  canShareMedia = false,
  ...room
}: ChatRoomViewProps) {
  const { roomID, roomType, isConnected = false, isTeamChat = false, privateChatParticipant } = room;
  useCatchingUp(roomID, isConnected);
  useEffect(() => {
    ChatActions.setViewingRoomID(roomID);
    return ChatActions.clearViewingRoomID;
  }, [roomID]);
  return (
    <div className="chat">
      <ChatMessageList
        key={roomID}
        roomID={roomID}
        roomType={roomType}
        canPresentDocs={canPresentDocs}
        canShareMedia={canShareMedia}
        isPrivateChatMessage={privateChatParticipant !== null}
        isTeamChat={isTeamChat}
      />
      <NewMessagesVoice key={`new in ${roomID}`} roomID={roomID} />
      <ChatFooter key={`writing in ${roomID}`} {...room} />
    </div>
  );
});
