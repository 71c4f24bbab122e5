import { useEffect, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { SilentAudio } from '@/meeting/join';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { PushToTalk } from './PushToTalk';

const own = () => ConferenceCall.getParticipantId() ?? 0;

/** The microphone does what the service says, and opens for as long as the space bar is held. */
export function useOwnMicrophone(): void {
  const isHeldOpen = useRef(false);
  const endHolding = () => {
    if (!isHeldOpen.current) return;
    isHeldOpen.current = false;
    SilentAudio.playMuted();
    ParticipantActions.iAmMuted();
  };
  useStore(ParticipantStore, null, {
    event: 'I_AM_UNMUTED',
    onEvent: async ({ hotkey }) => {
      if (!(await ParticipantActions.unmute(own(), true)) || !hotkey) return;
      isHeldOpen.current = true;
      ParticipantActions.iAmUnmuted(hotkey);
    },
  });
  useStore(ParticipantStore, null, {
    event: 'I_AM_MUTED',
    onEvent: async () => {
      if (await ParticipantActions.mute(own(), true)) endHolding();
    },
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads nothing but the mark
  useEffect(() => {
    const pushToTalk = new PushToTalk(endHolding);
    return () => pushToTalk.end();
  }, []);
}
