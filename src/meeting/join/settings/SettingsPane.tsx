/*
 * Puts the device selects next to what they lead to: a sound level, and notices that camera or
 * microphone will be off. The wishes come from the input stores, the streams and errors from the
 * page around it, and the mute mode can overrule a wish for those who don't moderate.
 */
import { ConferenceMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { AudioInputStore, VideoInputStore } from '@/media';
import {
  AudioLevel,
  CameraSelect,
  type MediaPreviews,
  MicrophoneSelect,
  NoiseSuppressionCheckbox,
  SpeakerSelect,
} from '@/media/screens';
import { Alert } from '@/ui/alert/Alert';
import { Text } from '@/ui/text';

type Props = MediaPreviews & {
  hasVideo: boolean;
  muteMode: ConferenceMode | undefined;
  isModerator: boolean;
};

/** Chooses the devices while the viewer sees and hears what comes of it. */
export function SettingsPane({
  hasVideo,
  muteMode,
  isModerator,
  audioStream,
  audioInputError,
  videoInputError,
}: Props) {
  const joinWithMic = useStore(AudioInputStore, AudioInputStore.joinWithMic);
  const joinWithCamera = useStore(VideoInputStore, VideoInputStore.joinWithCamera);
  // A camera that failed isn't reported as switched off, unless the mode forbids it. In
  // presentation mode a viewer gets the notice even with the camera wanted; a moderator doesn't.
  const isCameraOff =
    (!joinWithCamera && !videoInputError) || (muteMode === ConferenceMode.PRESENTATION_MODE && !isModerator);
  // Stricter than for the camera: Q&A and focus mode silence viewers too, while their cameras may
  // stay on.
  const isMicrophoneOff =
    (!joinWithMic && !audioInputError) || (muteMode !== ConferenceMode.CONVERSATION_MODE && !isModerator);
  return (
    <div className="stack">
      {hasVideo && (
        <div className="stack stack--tight">
          <CameraSelect />
          <Alert open={isCameraOff} type="info" message={<Text id="video_preview.camera_disabled" />} />
        </div>
      )}
      <div className="stack stack--tight">
        <MicrophoneSelect />
        <AudioLevel audioStream={audioStream} />
        <Alert open={isMicrophoneOff} type="info" message={<Text id="video_preview.microphone_disabled" />} />
      </div>
      <NoiseSuppressionCheckbox />
      <SpeakerSelect useSystemDefault={!Platform.supportsAudioOutputAPI()} />
    </div>
  );
}
