/*
 * Connects the room's drop target with the main chat: DroppedFiles gets isAllowed to ask and
 * upload to call with the files. The answer of isAllowed depends on three other stores, so their
 * changes are passed on as a change of DroppedFiles. The listeners stay in place, so one call is
 * enough.
 */
import { shareFiles } from '@/chat';
import { Features } from '@/core/features';
import { ConferenceCall, ParticipantStore, SidebarActions } from '@/meeting/state';
import { Account } from '@/session/account';
import { DroppedFiles } from '../../room/in-call/DroppedFiles';

function isAllowed(): boolean {
  const isModerator = ParticipantStore.isCurrentModerator();
  return (
    ConferenceCall.isLoaded() &&
    Features.enabled('FEATURE_FLAG_DOCSHARE') &&
    ConferenceCall.isChatAllowed(Account.isGuest(), isModerator) &&
    (isModerator || !ConferenceCall.isQandAOrPresentationMode())
  );
}

/** Files that somebody lets fall on the room go to everybody in it. */
export function takeDroppedFiles(): void {
  DroppedFiles.connect({
    isAllowed,
    upload(files) {
      const roomID = ConferenceCall.get('main_chat_room_id');
      // Without a main room the files go nowhere, and the sidebar isn't opened either.
      if (!roomID) return;
      SidebarActions.showChat();
      void shareFiles(files, { roomID, participantId: ConferenceCall.getParticipantId() });
    },
  });
  const follow = () => DroppedFiles.emit('CHANGE');
  ConferenceCall.on('CHANGE', follow);
  ParticipantStore.on('CHANGE', follow);
  Features.on('CHANGE', follow);
}
