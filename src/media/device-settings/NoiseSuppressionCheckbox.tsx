import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';
import { VideoActions } from '../actions/VideoActions';
import { AudioInputStore } from '../devices/AudioInputStore';
import { NoiseSuppression } from '../engine/effects';

/** For this visit; whoever saves the settings keeps it. */
export function NoiseSuppressionCheckbox({ className }: { className?: string }) {
  const isOn = useStore(AudioInputStore, AudioInputStore.getNoiseSuppressionPreference);
  // without an effect of our own the browser's suppression is on, and can't be switched in a call
  if (!Platform.supportsAudioWorklet() || !NoiseSuppression.createEffect) return null;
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
