/*
 * Draws one line of the room list as a real link, with an avatar or a # sign, the name and the
 * count of unread messages. The room and the selection come from the list above, while unread
 * count and presence are read here by hooks, so they can change a single entry although it is
 * wrapped in `memo`. A plain click goes through `openRoom`, which also sets the sidebar.
 */
import { memo, useEffect, useRef } from 'react';
import { ChatRoomType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Badge } from '@/ui/badge/Badge';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';
import { UnreadMessages } from '../../messages/UnreadMessages';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { chatRooms } from '../../rooms/chatRooms';
import { faceOf, usePresence } from '../colleagues';
import { openRoom, roomAddress } from '../roomAddress';
import { useOwnRoomName } from '../useOwnRoomName';
import { PresenceAvatar } from './PresenceAvatar';

/**
 * A component of its own, so that the presence hook is called only where a conversation of two
 * shows it. The 3 is the place of `snooze` in the `LOOKS` of `PresenceAvatar`.
 */
function Paused({ accountId }: { accountId: number | undefined }) {
  return usePresence(accountId) === 3 ? <Icon name="bell-slash" size="small" /> : null;
}

type Props = { room: ChatRoom; ownId: number | undefined; isSelected: boolean };

/** A room of the list. Each is drawn again only when it became another one itself. */
export const RoomEntry = memo(function RoomEntry({ room, ownId, isSelected }: Props) {
  const say = useMessage();
  const own = useOwnRoomName();
  const { id, slug, accounts, room_type } = room;
  // The count is asked for anew on `UNREAD_MESSAGES_CHANGE`; it isn't part of `room`, so `memo`
  // can't hold it back.
  const unread = useStore(UnreadMessages, () => UnreadMessages.getUnreadMessageCountForRoom(id), {
    event: 'UNREAD_MESSAGES_CHANGE',
  });
  const entry = useRef<HTMLAnchorElement>(null);
  useEffect(() => {
    // `nearest` moves the list no further than needed, and not at all if the entry is in view. It
    // also brings up a room that was opened from elsewhere.
    if (isSelected) entry.current?.scrollIntoView({ block: 'nearest' });
  }, [isSelected]);
  // Conversations get a face and perhaps the paused bell, other rooms the # sign.
  const isConversation = room_type === ChatRoomType.PRIVATE_CHAT;
  return (
    <li>
      {/* The router's own links are all drawn again wherever one goes. */}
      <a
        ref={entry}
        href={roomAddress(room)}
        className={classes('rooms__item', unread > 0 && 'rooms__item--new')}
        aria-current={isSelected || undefined}
        onClick={(event) => {
          // Another window or tab is the browser's business.
          if (event.metaKey || event.ctrlKey || event.shiftKey || event.altKey) return;
          // Without this the browser would follow `href` and load the whole page again.
          event.preventDefault();
          openRoom(room);
        }}
      >
        {isConversation ? (
          <PresenceAvatar accounts={accounts} />
        ) : (
          <b className="rooms__sign" aria-hidden="true">
            #
          </b>
        )}
        <span className="rooms__name fs-exclude">
          {slug || chatRooms.getListOfNames(accounts, ownId, own)}
        </span>
        {isConversation && accounts.length === 2 && <Paused accountId={faceOf(accounts, ownId)?.id} />}
        {unread > 0 && (
          <Badge kind="count" label={say('dashboard.navbar.unread_messages', { count: unread })}>
            {unread}
          </Badge>
        )}
      </a>
    </li>
  );
});
