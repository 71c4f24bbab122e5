/*
 * Draws the settings dialog with up to three tabs and keeps the pending choices in its own state
 * until they are saved. Features, platform and the viewer's role decide which tabs exist; the
 * device tab is there in any case and catches a choice that has become impossible. Saving closes
 * the dialog and hands each choice to the actions that own it, while cancelling closes it and
 * tells the device actions to drop the selection. Because the choices live above the tabs,
 * switching between tabs doesn't lose them.
 */
import { useState } from 'react';
import { Paths, SettingsModalTab } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { FeatureActions, Features } from '@/core/features';
import { Platform } from '@/core/platform';
import {
  AudioInputStore,
  type CameraDevice,
  MediaActions,
  MediaDeviceActions,
  VideoActions,
  VideoInputStore,
  VideoStore,
} from '@/media';
import {
  DeviceSettingsForm,
  MediaPreview,
  VideoSourceJoinPanel,
  VirtualBackgroundSettings,
} from '@/media/screens';
import { changeMode } from '@/meeting/commands';
import { ConferenceModeSelect } from '@/meeting/moderation';
import { LockControls } from '@/meeting/moderation/LockControls';
import { ConferenceCall, InCallModalActions, ParticipantStore } from '@/meeting/state';
import { TranslationActions, TranslationStore } from '@/session/translations';
import { Button, buttonClasses } from '@/ui/button/Button';
import { useHiddenElements } from '@/ui/contexts';
import { useEdited } from '@/ui/form/useEdited';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Modal, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Tab, Tabs } from '@/ui/tabs';
import { Text } from '@/ui/text';

const { SELECT_DEVICE_TAB, VIRTUAL_BACKGROUND_TAB, CONFERENCE_MODE_TAB } = SettingsModalTab;
const { hideSelectDevices: hide } = InCallModalActions;

/** Leaves the call with the devices that it uses. */
function cancel(): void {
  // Serves the cancel button and the modal's own closing alike. Height, language, mode,
  // push-to-talk and the camera list need no undoing here, since they reach the stores only
  // through saving.
  hide();
  MediaDeviceActions.cancelSelectDevices();
}

/**
 * Camera, microphone and speaker during the call, which follows when the choice is saved; what stands behind the
 * viewer, which follows at once; and for moderators who may speak.
 */
export function SettingsModal({ activeTab = SELECT_DEVICE_TAB }: { activeTab?: SettingsModalTab }) {
  // The prop sets only the first tab; a later change of it while the dialog is open has no effect.
  const [chosenTab, setTab] = useState<SettingsModalTab>(activeTab);
  // Read once on mounting: from then on this is the viewer's pending choice, which a change of the
  // feature elsewhere doesn't overwrite.
  const [usePushToTalk, setPushToTalk] = useState(() => Features.enabled('FEATURE_FLAG_PUSH2TALK'));
  const [height, setHeight] = useState(VideoInputStore.getCameraMaxHeight);
  // another moderator may change it meanwhile: whoever saves a camera then doesn't change it back
  const [mode, setMode] = useEdited(useStore(ConferenceCall, ConferenceCall.getMuteMode));
  // Stays undefined until a language is picked, which lets saving tell "untouched" from a choice.
  const [locale, setLocale] = useState<string>();
  const [cameras, setCameras] = useState<readonly CameraDevice[]>(VideoStore.getCameraDevices);
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const [hasVideo, isMultiCamera, mayChangeMode] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_VIDEO'),
    Features.enabled('FEATURE_FLAG_MULTI_CAMERA'),
    Features.enabled('FEATURE_FLAG_CHANGE_CONFERENCE_MODE_IN_CALL'),
  ]);
  const { hiddenElements = [] } = useHiddenElements();
  const isModeHidden = hiddenElements.includes(UI_MAP_IDS.MODALS__SETTINGS_MODAL__MEETING_MODE);
  // Decides both which tabs are drawn and which may be active. It is worked out at each render, so
  // a moderator who loses the role while on the mode tab falls back to the device tab at once. The
  // chosen tab itself stays remembered, and shows again if the role returns.
  const tabs = {
    [SELECT_DEVICE_TAB]: true,
    [VIRTUAL_BACKGROUND_TAB]: hasVideo && !isMultiCamera && Platform.supportsVirtualBackground(),
    [CONFERENCE_MODE_TAB]: mayChangeMode && isModerator && !isModeHidden,
  };
  /** Who may come in stands beside who may speak, where that can be chosen. */
  const lockTab = tabs[CONFERENCE_MODE_TAB] ? CONFERENCE_MODE_TAB : SELECT_DEVICE_TAB;
  // a moderator who is none any more has lost theirs
  const tab = tabs[chosenTab] ? chosenTab : SELECT_DEVICE_TAB;

  const save = () => {
    hide();
    // Must be compared before the next line passes the new height on. With 720 stored and 1080
    // chosen this is true; compared afterwards, the store could already hold 1080 and the change
    // would go unnoticed.
    const hasNewHeight = height !== VideoInputStore.getCameraMaxHeight();
    VideoActions.setCameraMaxHeight(height);
    MediaDeviceActions.saveDevices(hasNewHeight);
    VideoActions.setNoiseSuppressionPreference(AudioInputStore.getNoiseSuppressionPreference(), true);
    FeatureActions.toggle('FEATURE_FLAG_PUSH2TALK', true, usePushToTalk);
    // The camera list can be edited only in the panel for several cameras, so without that feature
    // there is nothing to save.
    if (isMultiCamera) MediaActions.setCameraDevices(cameras);
    // The tab is checked again because the right to change the mode may have gone since the
    // choice. An equal mode is skipped, so saving only a device doesn't issue a mode change.
    if (tabs[CONFERENCE_MODE_TAB] && mode && mode !== ConferenceCall.getMuteMode()) changeMode.press(mode);
    // Only a picked language that differs from the current one is set; picking another and then
    // going back to the first changes nothing.
    if (locale && locale !== TranslationStore.getLocale()) TranslationActions.setLocale(locale);
  };

  // A lone device tab gets no tab bar. The device and background tabs share one preview, which
  // stays mounted when switching between them, whereas the mode tab takes its place and unmounts
  // it. The lock controls appear on just one tab: with the mode tab available they stand there,
  // otherwise with the devices. The background tab has no footer, since its choice applies at once
  // and there is nothing to save or cancel.
  return (
    <Modal size="medium" className="modal--device-settings" onClose={cancel}>
      <ModalHeader>
        <ModalTitle>
          <Text id="select_devices_modal.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        {Object.values(tabs).filter(Boolean).length > 1 && (
          <Tabs initialTab={tab} onChange={(name) => setTab(name as SettingsModalTab)}>
            <Tab name={SELECT_DEVICE_TAB} id="selectDeviceTab">
              <Text id="select_devices_modal.audio_video_tab" />
            </Tab>
            {tabs[VIRTUAL_BACKGROUND_TAB] && (
              <Tab name={VIRTUAL_BACKGROUND_TAB} id="virtualBackgroundTab">
                <Text id="select_devices_modal.virtual_background_tab" />
              </Tab>
            )}
            {tabs[CONFERENCE_MODE_TAB] && (
              <Tab name={CONFERENCE_MODE_TAB} id="conferenceModeTab">
                <Text id="select_devices_modal.conference_mode_tab" />
              </Tab>
            )}
          </Tabs>
        )}
        {tab === CONFERENCE_MODE_TAB ? (
          mode && <ConferenceModeSelect mode={mode} onModeClick={setMode} />
        ) : (
          <MediaPreview inCall audioOnly={isMultiCamera || !hasVideo}>
            {(previews) =>
              tab === VIRTUAL_BACKGROUND_TAB ? (
                <VirtualBackgroundSettings videoStream={previews.videoStream} />
              ) : isMultiCamera ? (
                <VideoSourceJoinPanel
                  audioStream={previews.audioStream}
                  cameraDevices={cameras}
                  setCameraDevices={setCameras}
                />
              ) : (
                <DeviceSettingsForm
                  {...previews}
                  inCall
                  usePushToTalk={usePushToTalk}
                  onPushToTalkChanged={setPushToTalk}
                  cameraMaxHeight={height}
                  onCameraMaxResolutionChanged={({ value }) => setHeight(value)}
                  appLanguage={locale}
                  onAppLanguageChanged={setLocale}
                />
              )
            }
          </MediaPreview>
        )}
        {isModerator && tab === lockTab && <LockControls />}
      </ModalBody>
      {tab !== VIRTUAL_BACKGROUND_TAB && (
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
      )}
    </Modal>
  );
}
