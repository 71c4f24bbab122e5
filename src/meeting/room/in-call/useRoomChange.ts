import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, goToRoom, InCallModalActions, ParticipantStore } from '@/meeting/state';

/**
 * An invitation that came while the viewer has been in this room. One that was there when the page opened was followed
 * or declined before: whoever comes back to the meeting must not be sent away again.
 */
function useNewInvitation<T>(read: () => T | null | undefined): T | undefined {
  const invitation = useStore(ParticipantStore, () => read() ?? undefined);
  const [first, setFirst] = useState(invitation);
  // after it was taken back the same room can be offered again
  if (first !== undefined && invitation !== first) setFirst(undefined);
  return invitation === first ? undefined : invitation;
}

/** A moderator takes the viewer along into a room for two, or asks them into a breakout room. */
export function useRoomChange(): void {
  const instant = useNewInvitation(() => ParticipantStore.getCurrent()?.instant_breakout_invitation);
  useEffect(() => {
    if (instant) goToRoom(`/breakout/${encodeURIComponent(String(instant))}`);
  }, [instant]);

  const invitation = useNewInvitation(
    () => ParticipantStore.getCurrent()?.breakout_invitation_conference_call_id,
  );
  useEffect(() => {
    const current = ParticipantStore.getCurrent();
    if (!invitation || !current || ConferenceCall.get('is_breakout')) return;
    InCallModalActions.showBreakoutInvitation({
      current,
      invitation,
      cameraOn: ParticipantStore.isCurrentCameraActive(),
      isOnCall: ParticipantStore.isCurrentOnCall(),
      isMuted: ParticipantStore.isCurrentMuted(),
    });
  }, [invitation]);
}
