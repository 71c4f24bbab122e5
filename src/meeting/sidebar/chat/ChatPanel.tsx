/*
 * Puts the meeting's chat together: tabs, mode menu, notices, and the room whose messages are
 * shown. useChosenRoom works out from the stores whether that is the main room or a private one,
 * and ChatPanel collects the rights and facts that ChatRoomView needs. Choosing a tab or a partner
 * only changes the stores; the panel then follows them. While a private room has still to be found
 * the picker stands in its place, and a missing main room shows as loading.
 */
import { useEffect, useState } from 'react';
import { ChatActions, ChatRoomStore, ConferenceChatChannel, UnreadMessages } from '@/chat';
import { ChatRoomView } from '@/chat/room';
import { ChatMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { mayWriteAlone } from '@/meeting/commands/participants/rights';
import { ConferenceCall, ParticipantStore, Presentations } from '@/meeting/state';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { Loading } from '@/ui/loading/Loading';
import { Tab, Tabs } from '@/ui/tabs';
import { Text } from '@/ui/text';
import { useSidebarPlace } from '../SidebarPlace';
import { ChatModeSelect } from './ChatModeSelect';
import { PrivateChatExitHeader } from './PrivateChatExitHeader';
import { PrivateChatPicker } from './PrivateChatPicker';
import './chat-panel.css';

type TabName = 'public_tab' | 'private_tab';

/** How much is new there; nothing while there is none. */
const Count = ({ of: count }: { of: number | undefined }) => (count ? `\u00a0 (${count})` : null);

/** Whose words are shown: those of all, or of one person, who may still have to be chosen. */
function useChosenRoom(isModerator: boolean) {
  // A null id becomes undefined, because ChatPanel tests for undefined alone when it decides
  // between the loading sign and the room.
  const mainRoomID = useStore(ConferenceCall, () => ConferenceCall.get('main_chat_room_id') ?? undefined);
  const chatMode = useStore(ConferenceCall, ConferenceCall.getChatMode);
  const partner = useStore(UnreadMessages, UnreadMessages.getPrivateChatParticipant);
  // A partner can be known before there is a room with them. The id is undefined until then, and
  // ChatPanel goes on showing the picker.
  const privateRoomID = useStore(
    ChatRoomStore,
    () => partner && ChatRoomStore.findByParticipantID(partner.id)?.id,
  );
  const isChoosing = useStore(UnreadMessages, UnreadMessages.isChoosingPartner);
  /** The mode in which the viewer came here. */
  const [chosenIn, setChosenIn] = useState(chatMode);
  // Reads the mode from the store at the moment of the event, not the one from the last drawing,
  // which may be older.
  const stay = () => setChosenIn(ConferenceCall.getChatMode());
  // Entering a private room accepts the mode that holds now, so isMoved becomes false and the
  // field may take the focus again.
  useStore(UnreadMessages, null, { event: 'ENTER_PRIVATE_CHAT_ROOM', onEvent: stay });

  // Both tabs go through switchToChatRoom first, called without a room; the private one then
  // starts the search for a partner.
  const choose = (tab: TabName) => {
    ChatActions.switchToChatRoom();
    if (tab === 'private_tab') ChatActions.choosePartner();
  };
  // Another mode ends the search for somebody, but for moderators: they may write to anybody in every mode, and
  // search already when the mode that they have just chosen arrives. Whoever writes with one person stays with them:
  // the next words would go to everybody.
  useEffect(() => {
    // Only the search ends here. chosenIn keeps its old value, so isMoved remains true and the
    // focus isn't drawn into a room the viewer didn't pick.
    if (chosenIn !== chatMode && !isModerator) ChatActions.choosePartner(false);
  }, [chosenIn, chatMode, isModerator]);
  // The search is kept in a store that outlives the panel. Without the cleanup it would still be
  // on when the chat is opened again.
  useEffect(() => {
    setChosenIn(ConferenceCall.getChatMode());
    return () => ChatActions.choosePartner(false);
  }, []);
  // The tab is derived and never set: a partner or a running search means private, and without
  // both it is public. It therefore also follows changes made elsewhere in the room.
  const tab: TabName = partner || isChoosing ? 'private_tab' : 'public_tab';
  // For example, somebody who opened the chat in CHAT_OPEN_AND_PRIVATE_CHAT and sees it change to
  // CHAT_MODERATOR has isMoved true, until they enter a private room or the old mode returns.
  return { mainRoomID, chatMode, partner, privateRoomID, tab, choose, isMoved: chosenIn !== chatMode };
}

/** The meeting's chat: with all, and with one person alone where the meeting allows it. */
export function ChatPanel() {
  const { isLiveStream, interceptChat } = useSidebarPlace();
  const [isModerator, ownName] = useStore(ParticipantStore, () => [
    ParticipantStore.isCurrentModerator(),
    ParticipantStore.getCurrent()?.name,
  ]);
  const { mainRoomID, chatMode, partner, privateRoomID, tab, choose, isMoved } = useChosenRoom(isModerator);
  const isGuest = useStore(Account, Account.isGuest);
  const [isRestrictedChat, ownId, personId] = useStore(ConferenceCall, () => [
    ConferenceCall.isQandAOrPresentationMode(),
    ConferenceCall.getParticipantId(),
    ConferenceCall.getPersonId(),
  ]);
  const [docshareEnabled, hasPrivateChat] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_DOCSHARE'),
    Features.enabled('FEATURE_FLAG_PRIVATE_CHAT'),
  ]);
  const [publicNews, privateNews] = useStore(UnreadMessages, () => [
    UnreadMessages.getUnreadPublicMessageCount(),
    UnreadMessages.getUnreadPrivateMessageCount(),
  ]);
  // The connection is read again on this event of the channel.
  const isConnected = useStore(ConferenceChatChannel, () => ConferenceChatChannel.isConnected(), {
    event: 'CHANNEL_CONNECTION_CHANGE',
  });
  // A document needs only to be there to be presented, while a media file also needs a platform
  // that can capture media.
  const [canPresentDocs, canShareMedia] = useStore(Presentations, () => [
    Presentations.getContent('document') !== undefined,
    Presentations.getContent('mediaFile') !== undefined && Platform.supportsMediaCapture(),
  ]);

  // The partner is looked up by id in ParticipantStore, so the right to write to them is worked
  // out again when something about them changes there.
  const isPrivateAllowed = useStore(ParticipantStore, () =>
    mayWriteAlone(partner && ParticipantStore.get(partner.id)),
  );
  // Private rooms that already exist keep the tab in place after the mode has changed, so that
  // what was written there can still be reached.
  const hasPrivateRooms = useStore(ChatRoomStore, () => ChatRoomStore.all().length > 0);
  // The feature flag comes before everything else: without it not even a moderator gets the tab.
  // With it, a participant in CHAT_MODERATOR who has one private room still sees the tab, and one
  // without any doesn't.
  const hasPrivateTab =
    hasPrivateChat && (chatMode === ChatMode.CHAT_OPEN_AND_PRIVATE_CHAT || isModerator || hasPrivateRooms);
  const isForModerators = chatMode === ChatMode.CHAT_MODERATOR && !isModerator;
  // Undefined means two things further down. On the private tab nobody is chosen or the room isn't
  // there yet, which brings up the picker; on the public tab the main room's id hasn't arrived,
  // which brings up the loading sign.
  const roomID = tab === 'private_tab' ? privateRoomID : mainRoomID;
  // Writing in the main room depends on the call's chat rules alone. In a private room
  // isPrivateAllowed has to hold as well, so a conversation can stay readable after the right to
  // write in it is gone.
  return (
    <div className="chat-panel">
      <div className="panel__top chat-panel__top">
        <Alert
          id="chat-moderator-only"
          open={isForModerators}
          type="info"
          message={<Text id="chat.webinar_mode.chat_moderator_only" />}
        />
        <div className="chat-panel__tabs">
          {hasPrivateTab && (
            <Tabs initialTab={tab} onChange={(name) => choose(name as TabName)}>
              <Tab name="public_tab" id="public_chat_tab" active={tab === 'public_tab'}>
                <Text id="chat.button.everyone" />
                <Count of={publicNews} />
              </Tab>
              <Tab name="private_tab" id="private_chat_tab" active={tab === 'private_tab'}>
                <Text id="chat.button.private_chat" />
                <Count of={privateNews} />
              </Tab>
            </Tabs>
          )}
          {isModerator && <ChatModeSelect chatMode={chatMode} />}
        </div>
        {partner && roomID !== undefined && (
          <PrivateChatExitHeader partner={partner} onBack={() => choose('public_tab')} />
        )}
      </div>
      {tab === 'private_tab' && roomID === undefined ? (
        <PrivateChatPicker onParticipantSelected={ChatActions.onPrivateChatParticipantSelected} />
      ) : roomID === undefined ? (
        <Loading centered />
      ) : (
        <ChatRoomView
          roomID={roomID}
          isConnected={isConnected}
          privateRoom={roomID !== mainRoomID}
          chatMode={chatMode}
          isChatAllowed={
            ConferenceCall.isChatAllowed(isGuest, isModerator) && (roomID === mainRoomID || isPrivateAllowed)
          }
          // What somebody types just now is meant for elsewhere.
          disableAutoFocus={isMoved}
          isRestrictedChat={isRestrictedChat}
          isModerator={isModerator}
          isLiveStream={isLiveStream}
          docshareEnabled={docshareEnabled}
          currentParticipantId={ownId}
          currentPersonId={personId}
          currentPersonName={ownName}
          privateChatParticipant={partner ?? null}
          canPresentDocs={canPresentDocs}
          canShareMedia={canShareMedia}
          interceptChat={interceptChat}
        />
      )}
    </div>
  );
}
