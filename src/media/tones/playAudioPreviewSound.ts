import { RingbackTone } from './RingbackTone';
import { ToneHelper } from './ToneHelper';

/** Lets the viewer hear a speaker; without one, whichever is in use. `onended` comes also when it can't be heard. */
export async function playAudioPreviewSound(deviceId?: string, onended?: () => void): Promise<void> {
  if (!(await ToneHelper.play(RingbackTone.getURI(), 1, false, { deviceId, onended }))) onended?.();
}
