import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';
import { AudioInputStore } from '../devices/AudioInputStore';
import { VideoActions } from '../engine/VideoActions';

/** The choice holds for this visit; saving the settings keeps it. */
export function NoiseSuppressionCheckbox({ className }: { className?: string }) {
  const isOn = useStore(AudioInputStore, AudioInputStore.getNoiseSuppressionPreference);
  // elsewhere the browser's own suppression is on
  if (!Platform.supportsAudioWorklet()) return null;
  return (
    <Checkbox
      id="noise_suppression"
      name="noise_suppression"
      className={className}
      checked={isOn}
      onChange={() => VideoActions.setNoiseSuppressionPreference(!isOn, false)}
    >
      <Text id="select_devices_modal.noise_suppression" />
    </Checkbox>
  );
}
