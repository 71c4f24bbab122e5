import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { MediaDeviceActions, VideoInputStore } from '@/media';
import { openBackgrounds, openSettings } from '@/meeting/commands';
import { Menu, MenuSection } from '@/ui/menu';
import { Text } from '@/ui/text';
import { CommandItem } from './CommandItem';
import { DeviceChoices } from './DeviceChoices';

/** Which camera shows the viewer. */
export function CameraDeviceMenu() {
  const cameras = useStore(VideoInputStore, VideoInputStore.getAll);
  const selected = useStore(VideoInputStore, () => VideoInputStore.getSelectedDeviceId());
  // several at once are chosen among the settings
  const isOne = useStore(Features, () => !Features.enabled('FEATURE_FLAG_MULTI_CAMERA'));
  return (
    <Menu>
      {isOne && (
        <DeviceChoices
          title="select_devices_modal.camera"
          devices={cameras}
          selected={selected}
          none="select_devices_modal.errors.no_camera"
          hasPreviews={!Platform.isMobileOrTablet() && !Platform.isPhoneShell()}
          onChoose={(deviceId) => {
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
