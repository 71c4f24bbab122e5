/*
 * Draws the navigation of the chat: settings and a compose button on top, then one panel for
 * conversations and one for channels. Both lists come from selectors of `chatRooms` and go through
 * `RoomList`, which leaves out channels the viewer isn't in and draws long lists in two steps.
 * `selectedId` only travels down to mark an entry; the selection itself is made by navigating.
 */
import { memo, startTransition, useEffect, useMemo, useState } from 'react';
import { ChatRoomType } from '@/core/constants';
import { Platform } from '@/core/platform';
import { useShallowEqualSelector } from '@/core/slices';
import { IconButton } from '@/ui/button/IconButton';
import { useAccount, useOrganization } from '@/ui/contexts';
import { Text, useMessage } from '@/ui/text';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { chatRooms } from '../../rooms/chatRooms';
import { MessageSearchField } from '../pane/MessageSearchField';
import { openChatSection } from '../roomAddress';
import { ChatSettingsMenu } from './ChatSettingsMenu';
import { RoomEntry } from './RoomEntry';
import { SidebarPanel } from './SidebarPanel';

/**
 * This selector depends on nobody's id, so one for the whole module is enough; that of the
 * conversations is made for each account.
 */
const channels = chatRooms.getChannels();
const FIRST = 30;

type ListProps = { rooms: readonly ChatRoom[]; ownId: number | undefined; selectedId: number | undefined };

/**
 * `own` is filtered again only when the array or the account changes. A private chat always stays;
 * another room needs the viewer among its accounts.
 */
function RoomList({ rooms, ownId, selectedId }: ListProps) {
  const own = useMemo(
    () =>
      rooms.filter(
        ({ room_type, accounts }) =>
          room_type === ChatRoomType.PRIVATE_CHAT || accounts.some(({ id }) => id === ownId),
      ),
    [rooms, ownId],
  );
  /** What fills the window comes at once, and the rest when nobody waits for it. */
  const [isWhole, setWhole] = useState(own.length <= FIRST);
  // With 45 rooms the first drawing holds 30, and this effect then asks for all 45 as a
  // transition, which typing or clicking may interrupt. With 30 or fewer nothing is left to do.
  // Once whole, a list stays so even if it grows; unfolding its panel mounts it anew and begins
  // with 30 again.
  useEffect(() => {
    if (!isWhole) startTransition(() => setWhole(true));
  }, [isWhole]);
  return (
    <ul>
      {(isWhole ? own : own.slice(0, FIRST)).map((room) => (
        <RoomEntry key={room.id} room={room} ownId={ownId} isSelected={room.id === selectedId} />
      ))}
    </ul>
  );
}

/** Everybody and everything one talks with and about. */
export const TeamChatSidebar = memo(function TeamChatSidebar({
  selectedId,
}: {
  /**
   * Undefined when no room is open; then no entry is marked.
   */
  selectedId: number | undefined;
}) {
  const say = useMessage();
  const { id: ownId } = useAccount();
  const { name = '' } = useOrganization();
  // Kept for as long as the account is the same, so that the hook below isn't given a new selector
  // at each drawing.
  const conversations = useMemo(() => chatRooms.getDirectMessagingRooms(ownId), [ownId]);
  const people = useShallowEqualSelector(conversations);
  const topics = useShallowEqualSelector(channels);
  // In the `list` layout the search field is left out.
  const isAlone = Platform.getLayout() === 'list';
  return (
    <nav className="talk__list" aria-label={say('dashboard.chat.rooms')}>
      <header className="talk__head">
        <ChatSettingsMenu name={name} />
        <IconButton
          className="talk__end"
          icon="compose"
          label={say('dashboard.chat.direct_messages.tooltip')}
          onClick={() => openChatSection('new')}
        />
      </header>
      <div className="talk__scroll rooms">
        {!isAlone && <MessageSearchField />}
        <SidebarPanel heading="dashboard.chat.direct_messages.heading">
          {people.length > 0 ? (
            <RoomList rooms={people} ownId={ownId} selectedId={selectedId} />
          ) : (
            <p className="small quiet">
              <Text id="dashboard.chat.direct_messages.no_messages" />
            </p>
          )}
        </SidebarPanel>
        <SidebarPanel
          heading="dashboard.chat.channels.heading"
          create={
            <IconButton
              icon="add"
              size="small"
              label={say('dashboard.chat.channels.tooltip')}
              onClick={() => openChatSection('channels')}
            />
          }
        >
          <RoomList rooms={topics} ownId={ownId} selectedId={selectedId} />
        </SidebarPanel>
      </div>
    </nav>
  );
});
