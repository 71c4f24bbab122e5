/*
 * Offers the speakers of `AudioOutputStore` in a `DeviceSelect`, or, with `useSystemDefault`, only
 * says that the system decides. Both forms carry the same test button at the end of the label's
 * line.
 */
import { useStore } from '@/core/dispatcher';
import { Text } from '@/ui/text';
import { AudioOutputStore } from '../devices/AudioOutputStore';
import { MediaDeviceActions } from '../devices/MediaDeviceActions';
import { DeviceSelect } from './DeviceSelect';
import { TestSoundButton } from './TestSoundButton';

type Props = {
  /** The page can't choose a speaker: the system does. */
  useSystemDefault?: boolean;
  showTest?: boolean;
  testWrapperClassname?: string;
};

export function SpeakerSelect({ useSystemDefault = false, showTest = true, testWrapperClassname }: Props) {
  const devices = useStore(AudioOutputStore, AudioOutputStore.getAll);
  // May be the first of the list when neither a selected nor a saved speaker is listed.
  // `AudioOutputStore` doesn't save that one, so showing it here commits the viewer to nothing.
  const selected = useStore(AudioOutputStore, () => AudioOutputStore.getSelectedDeviceId());
  const test = showTest && (
    <span className={testWrapperClassname}>
      <TestSoundButton useSystemDefault={useSystemDefault} className="device-select__test" />
    </span>
  );
  // Has to stay below the hooks, which must run in the same order at every render.
  if (useSystemDefault)
    return (
      <div className="field">
        <div className="device-select__head">
          <span className="field__label">
            <Text id="select_devices_modal.speaker" />
          </span>
          {test}
        </div>
        <p className="device-select__none">
          <Text id="select_devices_modal.audio_in_os" />
        </p>
      </div>
    );
  return (
    <DeviceSelect
      label="select_devices_modal.speaker"
      name="audioOutputDevice"
      devices={devices}
      none="select_devices_modal.os_default"
      value={selected}
      onChoose={(device) => device && MediaDeviceActions.setAudioOutputDevice(device.deviceId)}
      end={test}
    />
  );
}
