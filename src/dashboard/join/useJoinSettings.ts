import { useStore } from '@/core/dispatcher';
import { AudioInputStore, VideoInputStore } from '@/media/devices';

/** How the person likes to come into meetings; kept on this device. */
export function useJoinSettings() {
  return {
    joinWithCamera: useStore(VideoInputStore, VideoInputStore.usuallyJoinsWithCamera),
    connectAudio: useStore(AudioInputStore, AudioInputStore.connectAudio),
  };
}
