import { useEffect, useRef, useState } from 'react';
import { SessionKeys } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { presenceBeforeReload } from '@/meeting/join/presence';
import { ConferenceCall, goToRoom, InCallModalActions, ParticipantStore } from '@/meeting/state';
import { roomPath } from './roomPath';

/** In place of a room's number: back to the meeting. */
const BACK = -1;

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

/** Where the service sends the viewer without asking them. Moderators go where they like. */
function orderedPath(): string | undefined {
  const own = ParticipantStore.getCurrent();
  const next = own?.new_breakout_invitation_conference_call_id;
  if (!own || !next || own.isModerator) return undefined;
  const call = ConferenceCall.get();
  // two who have a room for themselves leave it together
  const mayGo =
    !call.is_instant_breakout ||
    call.is_waiting_room_breakout ||
    Features.enabled('FEATURE_FLAG_EVENT_CONFERENCES');
  if (!mayGo) return undefined;
  if (next === BACK) return (call.is_breakout && call.primary_path) || undefined;
  return next === own.breakout_invitation_conference_call_id ? undefined : roomPath(next);
}

/** A moderator takes the viewer along into a room for two, asks them into a breakout room, or has them back. */
export function useRoomChange(): void {
  // Leaving changes what is known of the viewer: they are on no call any more, and mustn't be taken there so.
  const isOnTheWay = useRef(false);
  const go = useRef((path: string) => {
    if (isOnTheWay.current) return;
    isOnTheWay.current = true;
    // Whoever was cut off has been taken out meanwhile. They go as they were before, and are heard again.
    const before = ParticipantStore.getCurrent()?.isLeft ? presenceBeforeReload() : undefined;
    goToRoom(path);
    if (before) Platform.setSessionValue(SessionKeys.ROOM_CHANGE, JSON.stringify(before));
  }).current;

  const instant = useNewInvitation(() => ParticipantStore.getCurrent()?.instant_breakout_invitation);
  useEffect(() => {
    if (instant) go(roomPath(String(instant)));
  }, [instant, go]);

  const ordered = useStore(ParticipantStore, orderedPath);
  useEffect(() => {
    if (ordered) go(ordered);
  }, [ordered, go]);

  useStore(ParticipantStore, null, {
    event: 'CLOSE_BREAKOUT',
    onEvent: () => {
      const { is_breakout: isRoom, primary_path: path } = ConferenceCall.get();
      if (isRoom && path) go(path);
    },
  });

  const invitation = useNewInvitation(
    () => ParticipantStore.getCurrent()?.breakout_invitation_conference_call_id,
  );
  const isClosing = useStore(ConferenceCall, () => Boolean(ConferenceCall.get('breakout_closing')));
  useEffect(() => {
    if (!isClosing) return;
    InCallModalActions.hideBreakoutInvitation();
    InCallModalActions.hideBreakoutHelpRequest();
  }, [isClosing]);
  useEffect(() => {
    const current = ParticipantStore.getCurrent();
    // moderators know of the rooms, and a dialog that isn't for them would keep others away
    if (!invitation || !current || current.isModerator || ConferenceCall.get('is_breakout')) return undefined;
    InCallModalActions.showBreakoutInvitation({
      current,
      invitation,
      cameraOn: ParticipantStore.isCurrentCameraActive(),
      isOnCall: ParticipantStore.isCurrentOnCall(),
      isMuted: ParticipantStore.isCurrentMuted(),
    });
    return InCallModalActions.hideBreakoutInvitation;
  }, [invitation]);
}
