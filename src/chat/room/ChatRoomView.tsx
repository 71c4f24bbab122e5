import { memo, useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { late } from '@/ui/loading/late';
import { ChatActions } from '../actions/ChatActions';
import { RichText } from '../composer/ChatEditor';
import { ChatFooter } from '../composer/ChatFooter';
import { fetchChatFiles } from '../files/fetchChatFiles';
import { UnreadMessages } from '../messages/UnreadMessages';
import { ChatListLoading } from '../rendering/ChatInfoBoxes';
import { useChatContext } from './ChatContext';
import type { ChatRoomViewProps } from './ChatRoomViewProps';
import { NewMessagesVoice } from './NewMessagesVoice';
import './chat-room.css';

const ChatMessageList = late(async () => (await import('./ChatMessageList')).ChatMessageList, {
  meanwhile: (
    // biome-ignore lint/a11y/useSemanticElements: as the list that takes its place
    <div className="chat__list" role="list">
      <ChatListLoading />
    </div>
  ),
});

/** Gets what a room shows later than its frame, before somebody opens one: the messages, then the editor. */
export const fetchRoomParts = async (): Promise<void> => {
  await ChatMessageList.fetch();
  await RichText.fetch();
};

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
