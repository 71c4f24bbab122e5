import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { AudioInputStore } from '../devices/AudioInputStore';
import { Video } from '../engine/Video';
import { VideoActions } from '../engine/VideoActions';

/** Does to the microphone what the viewer has saved. Who believes that noise is kept out hears when it isn't. */
export async function followNoisePreference(): Promise<void> {
  const isWanted = AudioInputStore.getNoiseSuppressionPreference();
  const isDone = await VideoActions.toggleNoiseSuppression(isWanted);
  if (isWanted && !isDone && Video.hasMicrophone)
    Toasts.error(<Text id="select_devices_modal.noise_suppression_failed" />);
}
