import { type ReactNode, useEffect, useState } from 'react';
import { MediaDeviceActions, MediaHelpers, VideoInputStore } from '@/media';
import { presenceBeforeReload } from '@/meeting/join';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Loading } from '@/ui/loading/Loading';

/**
 * Works out once whether the viewer comes in with microphone and camera, before anything asks for them. The stores may
 * still hold what was decided for an earlier meeting.
 */
export function JoinSettingsInit({ children }: { children: ReactNode }) {
  const [isDone, setDone] = useState(false);
  useEffect(() => {
    MediaDeviceActions.initJoinSettings(
      MediaHelpers.getJoinDefaults({
        isModerator: ConferenceCall.isModerator(),
        skippedJoin: ConferenceCall.getSkippedJoin(),
        savedJoinWithCamera: VideoInputStore.usuallyJoinsWithCamera(),
        participantCount: ParticipantStore.getActiveParticipantCount(),
        viewingParticipantCount: ParticipantStore.countWhere({ viewing_call: true }),
        isMuted: ConferenceCall.isMuted(),
        isSoftMuted: ConferenceCall.isSoftMuted(),
        isPresentationMode: ConferenceCall.isPresentationMode(),
        before: presenceBeforeReload(),
      }),
    );
    setDone(true);
  }, []);
  return isDone ? children : <Loading centered />;
}
