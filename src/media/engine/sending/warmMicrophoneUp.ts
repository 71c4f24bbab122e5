import { AudioInputStore } from '../../devices/AudioInputStore';
import { MediaDevices } from '../../devices/MediaDevices';
import { sleep } from '../VideoHelpers';

const ATTEMPTS = 5;
const PAUSE_MS = 1_000;

/** After a phone call the system gives the microphone back a moment late. Goes on either way. */
export async function warmMicrophoneUp(signal: AbortSignal): Promise<void> {
  for (let attempt = 0; attempt < ATTEMPTS; attempt += 1) {
    await sleep(PAUSE_MS, signal);
    try {
      const stream = await MediaDevices.getAudioPreview(AudioInputStore.getPreferredDevice()?.deviceId);
      const [track] = stream.getAudioTracks();
      const isMuted = track?.muted ?? true;
      for (const opened of stream.getTracks()) opened.stop();
      if (!isMuted) return;
    } catch {}
  }
}
