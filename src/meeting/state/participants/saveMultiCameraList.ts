import { SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';

/** Has the next room open the same cameras. */
export function saveMultiCameraList(cameras: readonly unknown[] = []): void {
  if (cameras.length > 0) Platform.setSessionValue(SessionKeys.MULTI_CAMERA, JSON.stringify(cameras));
}
