import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { FeatureActions, Features } from '@/core/features';
import { AudioInputStore, MediaDeviceActions, VideoActions, VideoInputStore } from '@/media';
import { DeviceSettingsForm, MediaPreview, OpeningDevices } from '@/media/screens';
import { InCallViewActions } from '@/meeting/state';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';

/** Camera, microphone and speaker for the next meetings. What isn't saved is dropped. */
export function AudioVideoSettings() {
  const saving = useSaving('settings.chimes.save_success');
  const [usePushToTalk, setPushToTalk] = useEdited(
    useStore(Features, () => Features.enabled('FEATURE_FLAG_PUSH2TALK')),
  );
  const [height, setHeight] = useEdited(useStore(VideoInputStore, VideoInputStore.getCameraMaxHeight));
  useEffect(() => {
    // Until now only a meeting has asked for what was chosen on earlier visits.
    void InCallViewActions.loadSaved();
    return MediaDeviceActions.cancelSelectDevices;
  }, []);

  const save = async () => {
    FeatureActions.toggle('FEATURE_FLAG_PUSH2TALK', true, usePushToTalk);
    const hasNewHeight = height !== VideoInputStore.getCameraMaxHeight();
    VideoActions.setCameraMaxHeight(height);
    MediaDeviceActions.saveDevices(hasNewHeight);
    // its box changes it for this visit only
    VideoActions.setNoiseSuppressionPreference(AudioInputStore.getNoiseSuppressionPreference(), true);
    // These settings are kept on this device, where nothing can be refused; reading waits until they are written.
    await FeatureActions.loadSavedFeatures();
    return undefined;
  };
  return (
    <MediaPreview requestAudioVideo>
      {(previews) => {
        const { audioStream, audioInputError, videoStream, videoInputError } = previews;
        // Before they are allowed to open, browsers don't tell which devices there are.
        if (!(audioStream || audioInputError || videoStream || videoInputError)) return <OpeningDevices />;
        return (
          <SavingForm saving={saving} onSave={save}>
            <DeviceSettingsForm
              {...previews}
              usePushToTalk={usePushToTalk}
              onPushToTalkChanged={setPushToTalk}
              cameraMaxHeight={height}
              onCameraMaxResolutionChanged={({ value }) => setHeight(value)}
            />
          </SavingForm>
        );
      }}
    </MediaPreview>
  );
}
