import { useState } from 'react';
import { Paths } from '@/core/constants';
import { FeatureActions, Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { AudioInputStore, MediaDeviceActions, VideoActions, VideoInputStore } from '@/media';
import { DeviceSettingsForm, MediaPreview } from '@/media/screens';
import { InCallModalActions } from '@/meeting/state';
import { TranslationActions } from '@/session/translations';
import { Button, buttonClasses } from '@/ui/button/Button';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Modal, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';

const { hideSelectDevices: hide } = InCallModalActions;

/** Leaves the call with the devices that it uses. */
function cancel(): void {
  hide();
  MediaDeviceActions.cancelSelectDevices();
}

/** Camera, microphone and speaker during the call, which follows when the choice is saved. */
export function SettingsModal() {
  const [usePushToTalk, setPushToTalk] = useState(() => Features.enabled('FEATURE_FLAG_PUSH2TALK'));
  const [height, setHeight] = useState(VideoInputStore.getCameraMaxHeight);
  const [locale, setLocale] = useState<string>();

  const save = () => {
    hide();
    const hasNewHeight = height !== VideoInputStore.getCameraMaxHeight();
    VideoActions.setCameraMaxHeight(height);
    MediaDeviceActions.saveDevices(hasNewHeight);
    VideoActions.setNoiseSuppressionPreference(AudioInputStore.getNoiseSuppressionPreference(), true);
    FeatureActions.toggle('FEATURE_FLAG_PUSH2TALK', true, usePushToTalk);
    if (locale) TranslationActions.setLocale(locale);
  };

  return (
    <Modal size="small" onClose={cancel}>
      <ModalHeader>
        <ModalTitle>
          <Text id="select_devices_modal.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        <MediaPreview inCall>
          {(previews) => (
            <DeviceSettingsForm
              {...previews}
              inCall
              usePushToTalk={usePushToTalk}
              onPushToTalkChanged={setPushToTalk}
              cameraMaxHeight={height}
              onCameraMaxResolutionChanged={({ value }) => setHeight(value)}
              onAppLanguageChanged={setLocale}
            />
          )}
        </MediaPreview>
      </ModalBody>
      <ModalFooter>
        {!Platform.isPhoneShell() && (
          <UiMapElement id={UI_MAP_IDS.MODALS__SETTINGS_MODAL__TEST_CONNECTION}>
            <ExternalLink
              id="SettingsModalConnectionTest"
              className={buttonClasses({ look: 'clear' })}
              href={Paths.CONNECTION_TEST}
              target="_blank"
            >
              <Text id="select_devices_modal.connection_test" />
            </ExternalLink>
          </UiMapElement>
        )}
        <Button look="tertiary" onClick={cancel}>
          <Text id="buttons.cancel" />
        </Button>
        <Button onClick={save}>
          <Text id="buttons.save" />
        </Button>
      </ModalFooter>
    </Modal>
  );
}
