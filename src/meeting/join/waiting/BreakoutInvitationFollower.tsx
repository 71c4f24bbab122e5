import { useEffect, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { MediaStreamStore, VideoStore } from '@/media';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';

type Props = {
  /** Whether they come with sound, though they are on no call yet. */
  autoOnCall: boolean;
  /** Whether they have chosen to be seen. People who have been inside already are seen as they were there. */
  deferredCamera: boolean;
  autoUnmute: boolean;
};

/** Follows a host who takes the viewer along into a room of their own, from in front of the door too. */
export function BreakoutInvitationFollower({ autoOnCall, deferredCamera, autoUnmute }: Props) {
  const isHandled = useRef(false);
  const invitation = useStore(
    ParticipantStore,
    () => ParticipantStore.getCurrent()?.instant_breakout_invitation ?? undefined,
  );
  useEffect(() => {
    if (!invitation || isHandled.current) return;
    isHandled.current = true;
    ParticipantActions.leaveConference();
    ParticipantActions.changeRooms(
      `/breakout/${encodeURIComponent(String(invitation))}`,
      ParticipantStore.isCurrentOnCall() || autoOnCall,
      VideoStore.hasJoined() ? MediaStreamStore.isCameraWanted() : deferredCamera,
      ParticipantStore.isCurrentMuted() && !autoUnmute,
      VideoStore.getCameraDevices(),
    );
  }, [invitation, autoOnCall, deferredCamera, autoUnmute]);
  return null;
}
