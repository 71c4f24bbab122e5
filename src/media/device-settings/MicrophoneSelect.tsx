/*
 * Ties the microphones of `AudioInputStore` to a `DeviceSelect`: a pick goes out through
 * `MediaDeviceActions`, and the selection shown is read from the store again.
 */
import { useStore } from '@/core/dispatcher';
import { AudioInputStore } from '../devices/AudioInputStore';
import { MediaDeviceActions } from '../devices/MediaDeviceActions';
import { DeviceSelect } from './DeviceSelect';

export function MicrophoneSelect({ disabled = false }: { disabled?: boolean }) {
  const devices = useStore(AudioInputStore, AudioInputStore.getAll);
  // Falls back to the saved microphone and then to the first listed one, so the select can show
  // one that nobody picked.
  const selected = useStore(AudioInputStore, () => AudioInputStore.getSelectedDeviceId());
  return (
    <DeviceSelect
      label="select_devices_modal.microphone"
      name="audioInputDevice"
      devices={devices}
      none="select_devices_modal.errors.no_mic"
      value={selected}
      onChoose={(device) => device && MediaDeviceActions.setAudioInputDevice(device.deviceId)}
      disabled={disabled}
    />
  );
}
