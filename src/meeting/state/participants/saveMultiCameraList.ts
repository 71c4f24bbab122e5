import { SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { MediaStreamStore, VideoStore } from '@/media';

/** Keeps the cameras for the next room, unless the viewer has switched them off in this one. */
export function saveMultiCameraList(cameras: readonly unknown[] = []): void {
  const areOff = VideoStore.hasJoined() && !MediaStreamStore.isCameraWanted();
  if (cameras.length > 0 && !areOff)
    Platform.setSessionValue(SessionKeys.MULTI_CAMERA, JSON.stringify(cameras));
}
