/*
 * Puts the team chat page together from the list of rooms, the open pane and a watcher that draws
 * nothing. The platform's layout says which of the two parts are drawn, and on a phone the list
 * can cover the pane. From this follows `isHidden`, which tells the watcher whether the open room
 * can be seen. Until the rooms are loaded, a loading screen or a retry stands in place of both
 * parts.
 */
import { useEffect } from 'react';
import { useChannelSubscription } from '@/core/channels';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { useShallowEqualSelector } from '@/core/slices';
import { DriveFilesChannel } from '@/drive';
import { DashboardActions, DashboardStore } from '@/session/dashboard';
import { useAccount } from '@/ui/contexts';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Beside } from '@/ui/frames/Beside';
import { usePhoneLayout } from '@/ui/layout/usePhoneLayout';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { late } from '@/ui/loading/late';
import { useFetchSoon } from '@/ui/loading/useFetchSoon';
import { ChatParticipantsChannel } from '../channels/ChatParticipantsChannel';
import { ChatRoomsChannel } from '../channels/ChatRoomsChannel';
import { TeamChatChannel } from '../channels/chatChannels';
import { chatRooms } from '../rooms/chatRooms';
import { ChatRoomWatcher, fetchRooms } from './ChatRoomWatcher';
import { ChatLanding } from './pane/ChatLanding';
import { ChatRoomPane } from './pane/ChatRoomPane';
import { MessageSearchField } from './pane/MessageSearchField';
import { TeamChatSidebar } from './sidebar/TeamChatSidebar';
import { useMessageSearch } from './useMessageSearch';
import { useRoomChoice } from './useRoomChoice';
import './team-chat.css';

/**
 * Shown in the pane while the code of one of these views is still being loaded.
 */
const inPane = { meanwhile: <LoadingScreen /> };
const NewConversation = late(async () => (await import('./pane/NewConversation')).NewConversation, inPane);
const ChannelBrowser = late(async () => (await import('./channels/ChannelBrowser')).ChannelBrowser, inPane);
const ChatSearchResults = late(
  async () => (await import('./pane/ChatSearchResults')).ChatSearchResults,
  inPane,
);
/**
 * Loads the code of all three views ahead, so that opening one later needn't wait for it.
 */
const fetchPanes = () =>
  Promise.all([NewConversation, ChannelBrowser, ChatSearchResults].map(({ fetch }) => fetch()));

const roomsLoaded = chatRooms.isLoaded();
const allRooms = chatRooms.getAll();
const fetching = chatRooms.getRequestStatus('fetch');

/** Chat among colleagues: the rooms on the left, the one that is open on the right. */
export function TeamChatPage() {
  useFetchSoon(fetchPanes);
  const { id: accountId, token, person } = useAccount();
  // Without a token there are no parameters, and the three subscriptions below get null.
  const parameters = token ? { account_token: token } : null;
  useChannelSubscription(ChatRoomsChannel, parameters);
  useChannelSubscription(DriveFilesChannel, parameters);
  useChannelSubscription(ChatParticipantsChannel, parameters);

  const isLoaded = useShallowEqualSelector(roomsLoaded);
  const rooms = useShallowEqualSelector(allRooms);
  const hasFailed = useShallowEqualSelector((state) => fetching(state) === 'rejected');
  // Waits for the loaded state, so that the empty list from before the first answer isn't reported
  // as the person's rooms.
  useEffect(() => {
    if (isLoaded) DashboardActions.receivedChatRooms(rooms);
  }, [isLoaded, rooms]);

  const layout = Platform.getLayout();
  // 'full' has both parts, 'list' and 'main' one each, and 'none' neither.
  const hasList = layout === 'full' || layout === 'list';
  const hasPane = layout === 'full' || layout === 'main';
  const { section, room } = useRoomChoice(rooms, accountId, !hasPane);
  const isConnected = useStore(TeamChatChannel, () => TeamChatChannel.isConnected(), {
    event: 'CHANNEL_CONNECTION_CHANGE',
  });
  const isListOpen = useStore(DashboardStore, DashboardStore.isSidebarOpen);
  const isPhone = usePhoneLayout();

  const isSearching = useMessageSearch(section ?? room?.id);

  /** On a phone one covers the other: a room that isn't seen isn't read either. */
  const coversPane = hasList && isPhone && (isListOpen || !(room || section || isSearching));
  const me = { isConnected, personId: person?.id, personName: person?.name };
  // On a phone with layout 'full', a closed list and nothing chosen, `coversPane` is true: the
  // list is drawn and the pane is not. Once a room is chosen it turns false, and the room counts
  // as seen unless a search lies over it.
  const isHidden = !hasPane || coversPane || isSearching;
  // Has to be part of each return below: its first effect fetches the rooms, so without it the
  // loading screen would never give way.
  const watcher = <ChatRoomWatcher roomId={room?.id} isHidden={isHidden} isBare={layout === 'none'} />;

  // Stands after all hooks, since React needs the same hooks in the same order on each render.
  if (layout === 'none') return watcher;
  if (!isLoaded)
    return (
      <>
        {hasFailed ? (
          <main className="talk talk--failed">
            <FetchFailed onRetry={fetchRooms} />
          </main>
        ) : (
          <LoadingScreen />
        )}
        {watcher}
      </>
    );
  // The order of the cases decides: search results go before a section, a section before a room,
  // and the landing view is left when nothing is chosen.
  const pane = hasPane && !coversPane && (
    <section className="talk__open">
      {/* Without the list of rooms, the search has no other place. */}
      {!hasList && <MessageSearchField />}
      {isSearching ? (
        <ChatSearchResults />
      ) : section === 'new' ? (
        <NewConversation {...me} />
      ) : section === 'channels' ? (
        <ChannelBrowser />
      ) : room ? (
        <ChatRoomPane room={room} accountId={accountId} {...me} />
      ) : (
        <ChatLanding />
      )}
    </section>
  );
  // With a list, the pane is handed to `Beside` as its opened part; without one it stands alone.
  // While a section is open, no room is marked in the sidebar.
  return (
    <main id="panel_chat" className="talk" aria-labelledby="tab_chat">
      {hasList ? (
        <Beside wide opened={pane}>
          <TeamChatSidebar selectedId={section ? undefined : room?.id} />
        </Beside>
      ) : (
        pane
      )}
      {watcher}
    </main>
  );
}
