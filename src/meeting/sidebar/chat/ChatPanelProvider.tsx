import { useMemo } from 'react';
import { ChatContext, type ChatSurroundings } from '@/chat/room';
import { useStore } from '@/core/dispatcher';
import type { DriveFile } from '@/drive';
import { ConferenceCall, ParticipantStore, Presentations } from '@/meeting/state';
import { ChatNoMessageInfo } from './ChatNoMessageInfo';
import { ChatPanel } from './ChatPanel';
import { PresentFileButton } from './PresentFileButton';

function stopPresenting({ id }: DriveFile): void {
  for (const kind of ['document', 'mediaFile'] as const)
    if (Presentations.getFileId(kind) === id) Presentations.stop(kind);
}

/** The chat panel, with what it has to know of the meeting around it. */
export function ChatPanelProvider() {
  const conferenceId = useStore(ConferenceCall, () => ConferenceCall.get('id'));
  const currentParticipant = useStore(ParticipantStore, () => ParticipantStore.getCurrent());
  const people = useStore(ParticipantStore, ParticipantStore.getAll);
  const [documentId, presenterId, mediaId] = useStore(Presentations, () => [
    Presentations.getFileId('document'),
    Presentations.getPresenterId('document'),
    Presentations.getFileId('mediaFile'),
  ]);
  const surroundings = useMemo(
    (): ChatSurroundings => ({
      conferenceId,
      currentParticipant,
      participants: people,
      documentPresentation:
        documentId === undefined ? undefined : { drive_file_id: documentId, presenter_id: presenterId },
      driveFilePresentation: mediaId === undefined ? undefined : { id: mediaId },
      stopPresenting,
      noMessage: ChatNoMessageInfo,
      presentButton: PresentFileButton,
    }),
    [conferenceId, currentParticipant, people, documentId, presenterId, mediaId],
  );
  return (
    <ChatContext value={surroundings}>
      <ChatPanel />
    </ChatContext>
  );
}
