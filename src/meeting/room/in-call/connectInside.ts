import { Meeting } from '@/media';
import { DocumentPresentationActions, tellWhoEnded } from '@/meeting/documents';
import { WhiteboardActions, WhiteboardStore } from '@/meeting/whiteboard';

/** What the media need of the room once people are in it. */
export function connectInside(): void {
  Meeting.addToRoom({
    setVideoSize({ width, height }, type, participantId) {
      const board = participantId && WhiteboardStore.getVideoWhiteboardId(type, participantId);
      if (board) WhiteboardActions.setDimensions(board, width, height);
    },
    presentDocument: DocumentPresentationActions.present,
    shareReplaced: tellWhoEnded,
  });
}
