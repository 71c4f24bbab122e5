import { useEffect, useRef } from 'react';
import { SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { AudioInputStore, MediaStreamStore, VideoInputStore } from '@/media';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import type { JoinChoice } from './JoinChoice';

/** How somebody takes part in a meeting, or did before. */
export interface Presence {
  readonly isOnCall?: boolean;
  readonly cameraOn?: boolean;
  readonly isMuted?: boolean;
}

/** How the viewer takes part now, which can be another way than the one that they came in by. */
export const readPresence = ({ connectAudio }: JoinChoice): Presence => ({
  isOnCall: connectAudio || ParticipantStore.isCurrentOnCall(),
  cameraOn: MediaStreamStore.isCameraWanted(),
  isMuted: ParticipantStore.isCurrentMuted(),
});

/** How the viewer was in this meeting when its page was loaded anew. Nothing for those who come, or come again. */
export function presenceBeforeReload(): Presence | undefined {
  const kept = Platform.getSessionValue(SessionKeys.PRESENCE);
  if (!kept) return undefined;
  try {
    const { meeting, ...presence } = JSON.parse(kept);
    return meeting === ConferenceCall.get('id') ? presence : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Keeps the viewer's presence in the tab while they are inside, so that a reload, or a browser that crashed, puts
 * nobody on air who had switched themselves off. Leaving the meeting forgets it.
 *
 * A page that closes leaves the meeting too, and switches everything off, which was nobody's wish. So this hook stands
 * before the one that does that: the window calls its listeners in their order.
 */
export function useKeptPresence(choice: JoinChoice | undefined, isInside: boolean): void {
  const isClosing = useRef(false);
  useEffect(() => {
    const close = () => {
      isClosing.current = true;
    };
    window.addEventListener('pagehide', close);
    return () => {
      window.removeEventListener('pagehide', close);
      Platform.clearSessionValue(SessionKeys.PRESENCE);
    };
  }, []);
  useEffect(() => {
    const meeting = ConferenceCall.get('id');
    let last = '';
    const keep = (presence: Presence) => {
      const text = JSON.stringify({ meeting, ...presence });
      if (text !== last) Platform.setSessionValue(SessionKeys.PRESENCE, text);
      last = text;
    };
    if (!choice) {
      // what is switched off on the device page stays so too
      const keepWishes = () => {
        if (!isClosing.current)
          keep({ cameraOn: VideoInputStore.joinWithCamera(), isMuted: !AudioInputStore.joinWithMic() });
      };
      const ends = [
        AudioInputStore.listen('CHANGE', keepWishes),
        VideoInputStore.listen('CHANGE', keepWishes),
      ];
      return () => {
        for (const end of ends) end();
      };
    }
    if (!isInside) return undefined;
    // until the service has heard of the join, the choice is all that is known
    let presence: Presence = {
      isOnCall: choice.connectAudio,
      cameraOn: choice.joinWithCamera,
      isMuted: !AudioInputStore.joinWithMic(),
    };
    keep(presence);
    const keepPresence = () => {
      if (isClosing.current) return;
      if (ParticipantStore.isCurrentOnCall() || !choice.connectAudio) presence = readPresence(choice);
      keep(presence);
    };
    // of the camera this page knows by itself: also while the audio isn't connected
    const keepCamera = () => {
      presence = { ...presence, cameraOn: MediaStreamStore.isCameraWanted() };
      keepPresence();
    };
    const ends = [
      ParticipantStore.listen('CHANGE', keepPresence),
      MediaStreamStore.listen('CHANGE', keepCamera),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [choice, isInside]);
}
