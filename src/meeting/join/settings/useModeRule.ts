/*
 * Switches the microphone wish off, and in presentation mode the camera wish too, when the mode
 * changes before the viewer is in. The mode found at mount changes nothing, and returning to
 * conversation switches nothing on again.
 */
import { useEffect, useRef } from 'react';
import { ConferenceMode } from '@/core/constants';
import { MediaDeviceActions } from '@/media';

const { Q_AND_A_MODE, FOCUS_MODE, PRESENTATION_MODE } = ConferenceMode;

/** Follows the host who quiets the meeting while the viewer still gets ready. */
export function useModeRule(mode: ConferenceMode | undefined, isModerator: boolean): void {
  const before = useRef(mode);
  useEffect(() => {
    if (before.current === mode) return;
    // Noted before the moderator check, so that somebody who loses that role later isn't silenced
    // for a change long past.
    before.current = mode;
    if (isModerator) return;
    if (mode === Q_AND_A_MODE || mode === FOCUS_MODE || mode === PRESENTATION_MODE)
      MediaDeviceActions.setJoinWithMic(false);
    if (mode === PRESENTATION_MODE) MediaDeviceActions.setJoinWithCamera(false);
  }, [mode, isModerator]);
}
