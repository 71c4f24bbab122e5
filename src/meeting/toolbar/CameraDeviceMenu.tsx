/*
 * Draws the camera menu: a way to choose cameras, then the entries for backgrounds and settings.
 * The choice takes one of two forms, a list fed by VideoInputStore or, with several cameras at
 * once, a single entry that opens the settings. A pick from the list goes to MediaDeviceActions
 * and comes back as the tick through the store.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { MediaDeviceActions, VideoInputStore } from '@/media';
import { openBackgrounds, openSettings } from '@/meeting/commands';
import { InCallModalActions } from '@/meeting/state';
import { Menu, MenuItem, MenuSection } from '@/ui/menu';
import { Text, useMessage } from '@/ui/text';
import { CommandItem } from './CommandItem';
import { DeviceChoices } from './DeviceChoices';

/** Several cameras at once are chosen among the settings, with a picture of each. */
function SeveralCameras() {
  const say = useMessage();
  return (
    <MenuSection title={<Text id="select_devices_modal.camera" />}>
      <MenuItem
        icon="video-camera"
        textValue={say('button_bar.manage_video')}
        onAction={() => InCallModalActions.showSettingsModal()}
      >
        <Text id="button_bar.manage_video" />
      </MenuItem>
    </MenuSection>
  );
}

/** The choice of the viewer's camera. */
export function CameraDeviceMenu() {
  const cameras = useStore(VideoInputStore, VideoInputStore.getAll);
  const selected = useStore(VideoInputStore, () => VideoInputStore.getSelectedDeviceId());
  // Read through useStore like the devices, so the menu can change its form when the flag does.
  // With the flag on, the list and its previews are not drawn at all.
  const sendsSeveral = useStore(Features, () => Features.enabled('FEATURE_FLAG_MULTI_CAMERA'));
  return (
    <Menu>
      {sendsSeveral ? (
        <SeveralCameras />
      ) : (
        <DeviceChoices
          title="select_devices_modal.camera"
          devices={cameras}
          selected={selected}
          none="select_devices_modal.errors.no_camera"
          hasPreviews={!Platform.isMobileOrTablet() && !Platform.isPhoneShell()}
          onChoose={(deviceId) => {
            // Set first, then save: saveDevices takes no id of its own.
            MediaDeviceActions.setVideoInputDevice(deviceId);
            MediaDeviceActions.saveDevices();
          }}
        />
      )}
      <MenuSection title={<Text id="button_bar.settings.more" />}>
        <CommandItem command={openBackgrounds} />
        <CommandItem command={openSettings} />
      </MenuSection>
    </Menu>
  );
}
