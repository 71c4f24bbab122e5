import { useEffect } from 'react';
import { ChatMode, ChatRoomType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { FileDrop } from '@/ui/drop/FileDrop';
import { ChatActions } from '../../actions/ChatActions';
import { shareFiles } from '../../files/shareFiles';
import { UnreadMessages } from '../../messages/UnreadMessages';
import { ChatRoomView } from '../../room/ChatRoomView';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { ChatRoomHeader } from './ChatRoomHeader';
import { ChatSearchResults } from './ChatSearchResults';
import { MessageSearchField } from './MessageSearchField';

/** Who writes, and whether what they write gets away. */
export interface Writer {
  readonly isConnected: boolean;
  readonly personId: number | undefined;
  readonly personName: string | undefined;
}

type Props = Writer & { room: ChatRoom; accountId: number | undefined };

/** The room that is open; in its place, while messages are searched, what was found. */
export function ChatRoomPane({ room, accountId, isConnected, personId, personName }: Props) {
  const { id: roomID, room_type, accounts } = room;
  const hasSearch = useStore(Features, () => Features.enabled('FEATURE_FLAG_TEAM_CHAT_SEARCH'));
  const isSearching = useStore(UnreadMessages, () => UnreadMessages.getSearchResults()[4] !== undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a search ends with the room in which it began
  useEffect(ChatActions.resetSearchResults, [roomID]);

  /** Without the list of rooms, the search has no other place. */
  const field = hasSearch && Platform.getLayout() === 'main' && <MessageSearchField />;
  if (hasSearch && isSearching)
    return (
      <>
        {field}
        <ChatSearchResults />
      </>
    );
  const isMember = room_type === ChatRoomType.PRIVATE_CHAT || accounts.some(({ id }) => id === accountId);
  return (
    <>
      {field}
      <FileDrop
        className="talk__room"
        disabled={!isMember}
        onFilesDropped={(files) => void shareFiles(files, { roomID })}
      >
        <ChatRoomHeader room={room} />
        <ChatRoomView
          roomID={roomID}
          roomType={room_type}
          chatMode={ChatMode.CHAT_OPEN}
          isConnected={isConnected}
          isChatAllowed
          isTeamChat
          docshareEnabled
          canPresentDocs={false}
          currentPersonId={personId}
          currentPersonName={personName}
          currentAccountId={accountId}
          chatParticipants={accounts}
        />
      </FileDrop>
    </>
  );
}
