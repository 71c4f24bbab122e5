import { isModerator } from '../meetings/Participant';
import { hears } from '../meetings/pushes';
import type { Visit } from '../meetings/visits';

/** Whether it is a board of this meeting: its own, one over what somebody in it shows, or a page of a document. */
export function isBoardOf({ meeting }: Visit, whiteboardId: string): boolean {
  if (whiteboardId === `shared_${meeting.id}`) return true;
  const [, participantId, meetingId] = /^video-(?:camera|desktop)-(\d+)-(\d+)$/.exec(whiteboardId) ?? [];
  if (meetingId)
    return (
      Number(meetingId) === meeting.id && meeting.participants.some(({ id }) => id === Number(participantId))
    );
  return /^docshare_[\w-]+_\d+$/.test(whiteboardId);
}

/**
 * In a conversation everybody draws, otherwise only moderators, and people on the screen or film that they show. Nobody
 * does whom the others don't see.
 */
export function mayDraw(visit: Visit, whiteboardId: string): boolean {
  const { meeting, participant } = visit;
  if (!hears(visit) || participant.inside === 0 || participant.recorder || !isBoardOf(visit, whiteboardId))
    return false;
  return (
    isModerator(participant) ||
    meeting.conference_mode === 'CONVERSATION_MODE' ||
    whiteboardId.startsWith(`video-desktop-${participant.id}-`)
  );
}
