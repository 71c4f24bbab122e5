import { Features } from '@/core/features';
import { VideoStore } from '@/media';

/** Pictures can be sent now. */
export const isVideoReady = () =>
  Features.enabled('FEATURE_FLAG_VIDEO') &&
  VideoStore.isVideoReady() &&
  !VideoStore.isVideoConnectionFailed();
