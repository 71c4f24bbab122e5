import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { MediaDeviceActions, VideoInputStore } from '@/media';
import { openSettings } from '@/meeting/commands';
import { Menu, MenuSection } from '@/ui/menu';
import { Text } from '@/ui/text';
import { CommandItem } from './CommandItem';
import { DeviceChoices } from './DeviceChoices';

/** Which camera shows the viewer. */
export function CameraDeviceMenu() {
  const cameras = useStore(VideoInputStore, VideoInputStore.getAll);
  const selected = useStore(VideoInputStore, () => VideoInputStore.getSelectedDeviceId());
  return (
    <Menu>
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
      <MenuSection title={<Text id="button_bar.settings.more" />}>
        <CommandItem command={openSettings} />
      </MenuSection>
    </Menu>
  );
}
