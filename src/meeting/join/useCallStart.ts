import { useEffect, useRef } from 'react';
import { Platform } from '@/core/platform';
import { MediaActions } from '@/media';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import type { JoinChoice } from './JoinChoice';
import type { Admission } from './joinView';

function startCall(choice: JoinChoice): void {
  const isFromPhone = ParticipantStore.getLinkedParticipant() !== undefined;
  if (isFromPhone) ParticipantActions.switchFromPhone();
  MediaActions.startCall({ ...choice, ensureMicUnmuted: isFromPhone && Platform.isIosBrowser() });
}

/**
 * Starts the call, once: when the viewer has chosen how to come in, and may come in. Whichever comes last sets it
 * off.
 */
export function useCallStart(choice: JoinChoice | undefined, admission: Admission): void {
  const progress = useRef<'new' | 'held' | 'started'>('new');
  useEffect(() => {
    if (!choice || progress.current === 'started') return;
    if (admission !== 'open') {
      progress.current = 'held';
      if (admission === 'waiting') ParticipantActions.enterWaitingRoom();
      return;
    }
    const wasHeld = progress.current === 'held';
    progress.current = 'started';
    // who was let in has to learn first who else is there
    if (wasHeld) ParticipantActions.refreshAll(() => startCall(choice));
    else startCall(choice);
  }, [choice, admission]);
}
