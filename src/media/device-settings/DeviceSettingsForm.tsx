/*
 * Lays out the choices about sound and picture in two groups, with the preview's errors above
 * them. The microphone and speaker selects and the noise and mirror boxes read their stores and
 * send actions by themselves, while push to talk, resolution and language belong to the parent and
 * pass through props. The preview streams come from the parent as well: the audio one feeds the
 * level, the video one goes through `useOwnPicture` before it is drawn.
 */
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { TranslationStore } from '@/session/translations';
import { Checkbox } from '@/ui/form/Checkbox';
import { LanguageSelection } from '@/ui/select/LanguageSelection';
import { Text } from '@/ui/text';
import { VideoInputStore } from '../devices/VideoInputStore';
import { AudioLevel } from '../level/AudioLevel';
import { CameraPicture } from '../preview/CameraPicture';
import type { MediaPreviews } from '../preview/MediaPreview';
import { CameraSelect } from './CameraSelect';
import { DeviceErrorAlert } from './DeviceErrorAlert';
import { MicrophoneSelect } from './MicrophoneSelect';
import { MirrorPreviewCheckbox } from './MirrorPreviewCheckbox';
import { NoiseSuppressionCheckbox } from './NoiseSuppressionCheckbox';
import { SpeakerSelect } from './SpeakerSelect';
import { useOwnPicture } from './useOwnPicture';
import { type ResolutionOption, VideoResolutionSelect } from './VideoResolutionSelect';

type Props = MediaPreviews & {
  /**
   * Changes the layout, adds the note under the resolution, and is one of the conditions for the
   * language choice and for an empty picture frame.
   */
  inCall?: boolean;
  /**
   * The box is ticked from this prop, and a click only hands the opposite to
   * `onPushToTalkChanged`; a parent that doesn't pass the new value back leaves the box as it was.
   */
  usePushToTalk: boolean;
  onPushToTalkChanged: (isOn: boolean) => void;
  cameraMaxHeight: number;
  onCameraMaxResolutionChanged: (option: ResolutionOption) => void;
  /** During a call the language of the client can be chosen here too: this one, when it is saved. */
  appLanguage?: string | undefined;
  /**
   * Without this handler the language field is left out even during a call. It also needs more
   * than one supported locale, since a single one leaves nothing to choose.
   */
  onAppLanguageChanged?: (locale: string) => void;
};

/** All that can be chosen about sound and picture. The form around it saves it. */
export function DeviceSettingsForm({
  inCall = false,
  usePushToTalk,
  onPushToTalkChanged,
  cameraMaxHeight,
  onCameraMaxResolutionChanged,
  appLanguage,
  onAppLanguageChanged,
  ...previews
}: Props) {
  const isMirrored = useStore(VideoInputStore, VideoInputStore.getMirrorPreviewPreference);
  const hasLanguages = useStore(TranslationStore, () => TranslationStore.getSupportedLocales().length > 1);
  const { audioStream, videoStream, videoInputError } = previews;
  // May hold the stream that the call sends rather than `videoStream`, so whether there is a
  // picture is judged by this result. With no stream and no failure yet, the frame still stands
  // outside a call, which keeps its place while the camera opens; during a call, or after a camera
  // error, it is left out.
  const picture = useOwnPicture(videoStream);
  // During a call some systems open no camera for this.
  const isSeen = picture.stream || picture.hasFailed || !(inCall || videoInputError);
  return (
    <div className="stack stack--wide">
      <DeviceErrorAlert {...previews} />
      <div className={inCall ? 'pair' : 'stack stack--wide'}>
        <fieldset className="stack">
          <legend className="strong">
            <Text id="select_devices_modal.audio_settings" />
          </legend>
          <div className="stack stack--tight">
            <MicrophoneSelect />
            <AudioLevel audioStream={audioStream} warnSystemMuted />
          </div>
          <NoiseSuppressionCheckbox />
          <SpeakerSelect useSystemDefault={!Platform.supportsAudioOutputAPI()} />
          <Checkbox checked={usePushToTalk} onChange={() => onPushToTalkChanged(!usePushToTalk)}>
            <Text id="select_devices_modal.push_to_talk" />
          </Checkbox>
        </fieldset>
        <fieldset className="stack">
          <legend className="strong">
            <Text id="select_devices_modal.video_settings" />
          </legend>
          <CameraSelect />
          {isSeen && (
            <div className="device-settings__picture">
              <CameraPicture {...picture} isMirrored={isMirrored} />
            </div>
          )}
          <VideoResolutionSelect
            cameraMaxHeight={cameraMaxHeight}
            onChange={onCameraMaxResolutionChanged}
            inCall={inCall}
          />
          <MirrorPreviewCheckbox />
        </fieldset>
      </div>
      {inCall && onAppLanguageChanged && hasLanguages && (
        <div className="field">
          <span className="field__label">
            <Text id="select_devices_modal.app_language" />
          </span>
          <LanguageSelection initialValue={appLanguage} onChange={onAppLanguageChanged} />
        </div>
      )}
    </div>
  );
}
