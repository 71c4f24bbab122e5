/*
 * Gathers what the chat needs to know from three meeting stores and hands it down through
 * ChatContext, so ChatPanel and the components inside it read the meeting from one object. Each
 * store read picks out plain values, and the object is built anew only when one of them differs.
 * Stopping a presentation runs the other way, from whoever calls stopPresenting in the context
 * back to Presentations.
 */
import { useMemo } from 'react';
import { ChatContext, type ChatSurroundings } from '@/chat/room';
import { useStore } from '@/core/dispatcher';
import type { DriveFile } from '@/drive';
import { ConferenceCall, ParticipantStore, Presentations } from '@/meeting/state';
import { ChatNoMessageInfo } from './ChatNoMessageInfo';
import { ChatPanel } from './ChatPanel';
import { PresentFileButton } from './PresentFileButton';

/**
 * The same file can be shown as a document and as media at once, so both kinds are compared. A
 * file that isn't being shown stops nothing.
 */
function stopPresenting({ id }: DriveFile): void {
  for (const kind of ['document', 'mediaFile'] as const)
    if (Presentations.getFileId(kind) === id) Presentations.stop(kind);
}

/** The name of a person who writes, looked up each time: the chat needn't follow all that changes about people. */
const getPersonName = (personId: number) => ParticipantStore.findBy({ person_id: personId })?.name;

/** The chat panel, with what it has to know of the meeting around it. */
export function ChatPanelProvider() {
  const conferenceId = useStore(ConferenceCall, () => ConferenceCall.get('id'));
  // Takes plain values out of the record, so a change to some other field, such as a raised hand,
  // leaves the memo below as it is.
  const [ownId, ownPersonId, isModerator] = useStore(ParticipantStore, () => {
    const own = ParticipantStore.getCurrent();
    return [own?.id, own?.person_id, own?.isModerator ?? false];
  });
  const [documentId, presenterId, mediaId] = useStore(Presentations, () => [
    Presentations.getFileId('document'),
    Presentations.getPresenterId('document'),
    Presentations.getFileId('mediaFile'),
  ]);
  const surroundings = useMemo(
    (): ChatSurroundings => ({
      conferenceId,
      currentParticipant:
        ownId === undefined ? undefined : { id: ownId, person_id: ownPersonId, isModerator },
      getPersonName,
      documentPresentation:
        documentId === undefined ? undefined : { drive_file_id: documentId, presenter_id: presenterId },
      driveFilePresentation: mediaId === undefined ? undefined : { id: mediaId },
      stopPresenting,
      noMessage: ChatNoMessageInfo,
      presentButton: PresentFileButton,
    }),
    [conferenceId, ownId, ownPersonId, isModerator, documentId, presenterId, mediaId],
  );
  return (
    <ChatContext value={surroundings}>
      <ChatPanel />
    </ChatContext>
  );
}
