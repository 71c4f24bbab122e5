/*
 * Joins two things about one person: the writeToParticipant command, which decides whether the
 * button is there and what a press does, and the unread count of the chat room that belongs to
 * them.
 */
import { ChatRoomStore, UnreadMessages } from '@/chat';
import { useStore } from '@/core/dispatcher';
import { useCommand, writeToParticipant } from '@/meeting/commands';
import { Badge } from '@/ui/badge/Badge';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import { useMessage } from '@/ui/text';

function useUnread(participantId: number): number {
  // There may be no room with this person yet; the count is then 0, and the unread store isn't
  // asked.
  const roomId = useStore(ChatRoomStore, () => ChatRoomStore.findByParticipantID(participantId)?.id);
  return useStore(
    UnreadMessages,
    () => (roomId === undefined ? 0 : UnreadMessages.getUnreadMessageCountForRoom(roomId)),
    { event: 'UNREAD_MESSAGES_CHANGE' },
  );
}

/** Leads to the chat with one person, and counts what the viewer hasn't read there. */
export function PrivateChatIcon({ participantId }: { participantId: number }) {
  const say = useMessage();
  const look = useCommand(writeToParticipant, participantId);
  const unread = useUnread(participantId);
  // This comes after the hooks, which have to run in the same order on every render, even when
  // nothing is drawn.
  if (!look) return null;
  return (
    <span className={classes('people__chat', unread > 0 && 'people__chat--new')}>
      <IconButton
        icon="comment"
        size="small"
        label={say(look.tooltip ?? look.label)}
        onClick={() => writeToParticipant.press(participantId)}
      />
      {unread > 0 && <Badge kind="count">{unread}</Badge>}
    </span>
  );
}
