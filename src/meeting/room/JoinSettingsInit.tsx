import { type ReactNode, useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { AudioInputStore, MediaDeviceActions, MediaHelpers, VideoInputStore } from '@/media';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Loading } from '@/ui/loading/Loading';

/** Works out once whether the viewer comes in with microphone and camera, before anything asks for them. */
export function JoinSettingsInit({ children }: { children: ReactNode }) {
  const hasMicrophone = useStore(AudioInputStore, AudioInputStore.isInitialized);
  const hasCamera = useStore(VideoInputStore, VideoInputStore.isInitialized);
  useEffect(
    () =>
      MediaDeviceActions.initJoinSettings(
        MediaHelpers.getJoinDefaults({
          isModerator: ConferenceCall.isModerator(),
          skippedJoin: ConferenceCall.getSkippedJoin(),
          savedJoinWithCamera: VideoInputStore.joinWithCamera(),
          participantCount: ParticipantStore.getActiveParticipantCount(),
          viewingParticipantCount: ParticipantStore.countWhere({ viewing_call: true }),
          isMuted: ConferenceCall.isMuted(),
          isSoftMuted: ConferenceCall.isSoftMuted(),
          isPresentationMode: ConferenceCall.isPresentationMode(),
        }),
      ),
    [],
  );
  return hasMicrophone && hasCamera ? children : <Loading centered />;
}
