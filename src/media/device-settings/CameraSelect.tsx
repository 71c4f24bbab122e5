import { useStore } from '@/core/dispatcher';
import type { DeviceEntry } from '../devices/DeviceEntry';
import { MediaDeviceActions } from '../devices/MediaDeviceActions';
import { VideoInputStore } from '../devices/VideoInputStore';
import { DeviceSelect } from './DeviceSelect';

type Props = {
  /** The device that is shown in place of the viewer's own choice. */
  selectedDeviceId?: string;
  /** Decides what a choice means; without it the camera is the viewer's from now on. */
  onSelected?: (device: DeviceEntry | undefined) => void;
  /** Only with `onSelected`. */
  isClearable?: boolean;
};

export function CameraSelect({ selectedDeviceId, onSelected, isClearable }: Props) {
  const devices = useStore(VideoInputStore, VideoInputStore.getAll);
  const selected = useStore(VideoInputStore, () => VideoInputStore.getSelectedDeviceId());
  const choose = (device: DeviceEntry | undefined) =>
    device && MediaDeviceActions.setVideoInputDevice(device.deviceId);
  return (
    <DeviceSelect
      label="select_devices_modal.camera"
      name="videoInputDevice"
      devices={devices}
      none="select_devices_modal.errors.no_camera"
      value={onSelected ? selectedDeviceId : (selectedDeviceId ?? selected)}
      onChoose={onSelected ?? choose}
      isClearable={isClearable}
    />
  );
}
