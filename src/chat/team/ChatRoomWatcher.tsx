import { memo, useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { sliceStore } from '@/core/slices';
import { ChatActions } from '../actions/ChatActions';
import { ChatRoomsChannel } from '../channels/ChatRoomsChannel';
import { TeamChatChannel } from '../channels/chatChannels';
import { UnreadMessages } from '../messages/UnreadMessages';
import { chatParticipants } from '../rooms/chatParticipants';
import { chatRooms } from '../rooms/chatRooms';

export const fetchRooms = () => void sliceStore.dispatch(chatRooms.fetch());
const fetchColleagues = () => void sliceStore.dispatch(chatParticipants.fetch());

function fetchUnknownRoom(roomId: number): void {
  const state = sliceStore.getState();
  if (
    chatRooms.isLoaded()(state) &&
    !chatRooms
      .getAll()(state)
      .some(({ id }) => id === roomId)
  )
    fetchRooms();
}

type Props = {
  roomId: number | undefined;
  /** The room isn't on the screen: its new messages stay unread, and are fetched here after an interruption. */
  isHidden: boolean;
  /** The page around the client draws the chat itself: where it brings the focus here, the room was read. */
  isBare?: boolean;
};

/** Keeps rooms and colleagues true while the page is there, also after the connection was away. Draws nothing. */
export const ChatRoomWatcher = memo(function ChatRoomWatcher({ roomId, isHidden, isBare = false }: Props) {
  useEffect(() => {
    fetchRooms();
    fetchColleagues();
  }, []);
  useStore(ChatRoomsChannel, null, { event: 'CHANNEL_RECONNECTED', onEvent: fetchRooms });
  // The first words of a new conversation can be here before it is.
  useStore(UnreadMessages, null, {
    event: 'CREATE',
    onEvent: ({ chat_room_id, participant_id }) => {
      if (!participant_id) fetchUnknownRoom(chat_room_id);
    },
  });
  useStore(TeamChatChannel, null, {
    event: 'CHANNEL_RECONNECTED',
    onEvent: () => {
      fetchColleagues();
      if (isHidden && roomId !== undefined) void ChatActions.fetchNewMessages({ chat_room_id: roomId });
    },
  });
  useEffect(() => {
    if (roomId === undefined || (isHidden && !isBare)) return undefined;
    const markRead = () => {
      const newest = UnreadMessages.getNewestMessage(roomId);
      if (newest) ChatActions.updateLastChatMessageRead({ chat_message_id: newest.id, chat_room_id: roomId });
    };
    window.addEventListener('focus', markRead);
    return () => window.removeEventListener('focus', markRead);
  }, [roomId, isHidden, isBare]);
  return null;
});
