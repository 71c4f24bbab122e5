import { useEffect, useRef } from 'react';
import { SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { MediaActions, VideoActions } from '@/media';
import { ConferenceCall, ConferenceCallActions, ParticipantActions, ParticipantStore } from '@/meeting/state';
import type { JoinChoice } from './JoinChoice';
import type { Admission } from './joinView';
import { type Presence, readPresence } from './presence';

function startCall(choice: JoinChoice): void {
  const isFromPhone = ParticipantStore.getLinkedParticipant() !== undefined;
  if (isFromPhone) ParticipantActions.switchFromPhone();
  // somebody may have begun to present since they chose
  const isSeen = ParticipantStore.isCurrentModerator() || !ConferenceCall.isPresentationMode();
  MediaActions.startCall({
    ...choice,
    joinWithCamera: choice.joinWithCamera && isSeen,
    ensureMicUnmuted: isFromPhone && Platform.isIosBrowser(),
  });
}

/** Takes somebody back into the room from which they were sent in front of the door, as they were there. */
function comeBack(presence: Presence | undefined): void {
  Platform.setSessionValue(SessionKeys.ROOM_CHANGE, JSON.stringify(presence));
  ConferenceCallActions.reload();
}

/**
 * Starts the call, once: when the viewer has chosen how to come in, and may come in. Whichever comes last sets it
 * off.
 */
export function useCallStart(
  choice: JoinChoice | undefined,
  admission: Admission,
  hasPlace: () => boolean = () => true,
): void {
  const progress = useRef<'new' | 'held' | 'started' | 'sentAway'>('new');
  /** How people took part who were sent out. */
  const presence = useRef<Presence>(undefined);
  useEffect(() => {
    if (!choice) return;
    const { current: before } = progress;
    if (admission !== 'open') {
      const wasInside = before === 'started' || before === 'sentAway';
      progress.current = wasInside ? 'sentAway' : 'held';
      if (before === 'started') {
        presence.current = readPresence(choice);
        void VideoActions.stop();
      } else if (admission === 'waiting') ParticipantActions.enterWaitingRoom();
    } else if (before === 'sentAway') comeBack(presence.current);
    else if (before !== 'started') {
      progress.current = 'started';
      // who was let in has to learn first who else is there, and whether that leaves a place for them
      if (before === 'held')
        ParticipantActions.refreshAll(() => {
          // unless they were sent out again meanwhile
          if (progress.current === 'started' && hasPlace()) startCall(choice);
        });
      // the last place may have gone since the join page was opened
      else if (hasPlace()) startCall(choice);
    }
  }, [choice, admission, hasPlace]);
}
