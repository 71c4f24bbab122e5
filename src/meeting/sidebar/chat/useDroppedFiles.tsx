/*
 * Tells a drop target whether files are welcome and what to do with them. The first is worked out
 * while drawing and followed through three stores; the second is read from the stores at the
 * moment of the drop, so files go to the chat that is in view then.
 */
import { ChatActions, ChatRoomStore, shareFiles, UnreadMessages } from '@/chat';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { mayWriteAlone } from '@/meeting/commands/participants/rights';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Account } from '@/session/account';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

function mayAttach(): boolean {
  const isModerator = ParticipantStore.isCurrentModerator();
  return (
    ConferenceCall.isLoaded() &&
    Features.enabled('FEATURE_FLAG_DOCSHARE') &&
    !Features.enabled('FEATURE_FLAG_WATCH_PARTY_TESTER') &&
    ConferenceCall.isChatAllowed(Account.isGuest(), isModerator) &&
    (isModerator || !ConferenceCall.isQandAOrPresentationMode())
  );
}

/** Sends them to whomever the viewer writes to just now, and shows that chat. */
function share(files: readonly File[]): void {
  const partner = UnreadMessages.getPrivateChatParticipant();
  // Comes before the search for a room, because the room of a private chat is still there after
  // such chats were closed.
  if (partner && !mayWriteAlone(ParticipantStore.get(partner.id))) {
    Toasts.warn(<Text id="chat.private_chat.closed" />);
    return;
  }
  // A partner without a room, or a partner still to be chosen, gives undefined and not the main
  // room: otherwise files meant for one person would reach everybody.
  const roomID = partner
    ? ChatRoomStore.findByParticipantID(partner.id)?.id
    : UnreadMessages.isChoosingPartner()
      ? undefined
      : ConferenceCall.get('main_chat_room_id');
  if (!roomID) {
    Toasts.info(<Text id="chat.private_chat.choose_first" />);
    return;
  }
  ChatActions.switchToChatRoom(partner);
  void shareFiles(files, {
    roomID,
    personName: ParticipantStore.getCurrent()?.name,
    participantId: ConferenceCall.getParticipantId(),
  });
}

/** What becomes of files that somebody lets fall on the room or on a panel beside it. */
export function useDroppedFiles(): { onFilesDropped: (files: readonly File[]) => void; disabled: boolean } {
  // These two calls are there for their subscriptions; the value is taken from the third.
  // mayAttach reads all three stores, and a change in one of them has to bring a new answer.
  useStore(ConferenceCall, mayAttach);
  useStore(ParticipantStore, mayAttach);
  return { onFilesDropped: share, disabled: !useStore(Features, mayAttach) };
}
