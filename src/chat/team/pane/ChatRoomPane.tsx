import { useEffect } from 'react';
import { ChatMode, ChatRoomType } from '@/core/constants';
import { FileDrop } from '@/ui/drop/FileDrop';
import { ChatActions } from '../../actions/ChatActions';
import { shareFiles } from '../../files/shareFiles';
import { ChatRoomView } from '../../room/ChatRoomView';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { ChatRoomHeader } from './ChatRoomHeader';

/** Who writes, and whether what they write gets away. */
export interface Writer {
  readonly isConnected: boolean;
  readonly personId: number | undefined;
  readonly personName: string | undefined;
}

type Props = Writer & { room: ChatRoom; accountId: number | undefined };

/** The room that is open. Files that fall on it are shared there. */
export function ChatRoomPane({ room, accountId, isConnected, personId, personName }: Props) {
  const { id: roomID, room_type, accounts } = room;
  const isMember = room_type === ChatRoomType.PRIVATE_CHAT || accounts.some(({ id }) => id === accountId);
  // When they join it or come back, they read on from here.
  useEffect(() => (isMember ? undefined : () => ChatActions.stopLookingInto(roomID)), [roomID, isMember]);
  return (
    <FileDrop
      className="talk__room"
      disabled={!isMember}
      onFilesDropped={(files) => void shareFiles(files, { roomID, personName })}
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
  );
}
