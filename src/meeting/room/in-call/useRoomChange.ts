import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { goToRoom, ParticipantStore } from '@/meeting/state';

/** A moderator takes the viewer along into a room for two. */
export function useRoomChange(): void {
  const invitation = useStore(
    ParticipantStore,
    () => ParticipantStore.getCurrent()?.instant_breakout_invitation ?? undefined,
  );
  useEffect(() => {
    if (invitation) goToRoom(`/breakout/${encodeURIComponent(String(invitation))}`);
  }, [invitation]);
}
