import { isModerator } from '../../calls/meetings/Participant';
import { hears } from '../../calls/meetings/pushes';
import type { Visit } from '../../calls/meetings/visits';

/** In a conversation everybody who is there shows files to all, otherwise only moderators. */
export const mayPresent = (visit: Visit): boolean =>
  hears(visit) &&
  visit.participant.inside > 0 &&
  !visit.participant.recorder &&
  (isModerator(visit.participant) || visit.meeting.conference_mode === 'CONVERSATION_MODE');
