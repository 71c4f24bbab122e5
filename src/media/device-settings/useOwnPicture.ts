import { useStore } from '@/core/dispatcher';
import { asItIs, type BackgroundPreview, useBackgroundPreview } from '../preview/useBackgroundPreview';
import { MediaStreamStore } from '../streams/MediaStreamStore';

const cameraOf = (stream: MediaStream) => stream.getVideoTracks()[0]?.getSettings().deviceId;

/** The chosen camera as others will see it. What a call sends of it already is shown itself: its background is there. */
export function useOwnPicture(camera: MediaStream | null): BackgroundPreview {
  const sent = useStore(MediaStreamStore, MediaStreamStore.getLocalMediaStream);
  const isSent = sent !== null && (!camera || cameraOf(camera) === cameraOf(sent));
  const preview = useBackgroundPreview(isSent ? null : camera);
  return isSent ? asItIs(sent) : preview;
}
