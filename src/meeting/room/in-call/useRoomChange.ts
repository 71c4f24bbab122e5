import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { VideoStore } from '@/media';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';

/** A moderator takes the viewer along into a room for two. */
export function useRoomChange(): void {
  const invitation = useStore(
    ParticipantStore,
    () => ParticipantStore.getCurrent()?.instant_breakout_invitation ?? undefined,
  );
  useEffect(() => {
    if (!invitation) return;
    ParticipantActions.leaveConference();
    ParticipantActions.changeRooms(
      `/breakout/${encodeURIComponent(String(invitation))}`,
      ParticipantStore.isCurrentOnCall(),
      ParticipantStore.isCurrentCameraActive(),
      ParticipantStore.isCurrentMuted(),
      VideoStore.getCameraDevices(),
    );
  }, [invitation]);
}
