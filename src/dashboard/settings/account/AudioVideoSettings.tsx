import { useEffect, useState } from 'react';
import { FeatureActions, Features } from '@/core/features';
import { MediaDeviceActions, VideoActions, VideoInputStore } from '@/media';
import { DeviceSettingsForm, MediaPreview } from '@/media/screens';
import { Account } from '@/session/account';
import { SettingsForm } from '../SettingsForm';
import { useAccountSaveAlert } from '../useAccountSaveAlert';

/** Camera, microphone and speaker for the next meetings. What isn't saved is dropped. */
export function AudioVideoSettings() {
  const saving = useAccountSaveAlert(Account, 'settings.chimes.save_success');
  const [usePushToTalk, setPushToTalk] = useState(() => Features.enabled('FEATURE_FLAG_PUSH2TALK'));
  const [height, setHeight] = useState(VideoInputStore.getCameraMaxHeight);
  useEffect(() => MediaDeviceActions.cancelSelectDevices, []);

  const save = async () => {
    FeatureActions.toggle('FEATURE_FLAG_PUSH2TALK', true, usePushToTalk);
    const hasNewHeight = height !== VideoInputStore.getCameraMaxHeight();
    VideoActions.setCameraMaxHeight(height);
    MediaDeviceActions.saveDevices(hasNewHeight);
  };
  return (
    <SettingsForm saving={saving} onSave={save}>
      <MediaPreview requestAudioVideo>
        {(previews) => (
          <DeviceSettingsForm
            {...previews}
            usePushToTalk={usePushToTalk}
            onPushToTalkChanged={setPushToTalk}
            cameraMaxHeight={height}
            onCameraMaxResolutionChanged={({ value }) => setHeight(value)}
          />
        )}
      </MediaPreview>
    </SettingsForm>
  );
}
