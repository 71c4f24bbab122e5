/*
 * Draws the current picture of a video element, scaled down, on one canvas that all calls share,
 * and dispatches it as a JPEG data URL.
 */
import type { VideoType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import type { ParticipantId } from './participantPayloads';

const MAX_HEIGHT = 360;
const QUALITY = 0.5;
let scratch: HTMLCanvasElement | undefined;

/** Keeps a still picture of a tile, to show while its video doesn't flow. */
export function captureFrame(
  video: HTMLVideoElement,
  participantId: ParticipantId,
  videoType: VideoType,
): void {
  const { videoWidth, videoHeight } = video;
  // A video without a picture yet has no size, and the division below needs one.
  if (videoWidth === 0) return;
  scratch ??= document.createElement('canvas');
  scratch.height = Math.min(videoHeight, MAX_HEIGHT);
  // Keeps the proportions: 1280 by 720 becomes 640 by 360.
  scratch.width = Math.round((scratch.height * videoWidth) / videoHeight);
  scratch.getContext('2d')?.drawImage(video, 0, 0, scratch.width, scratch.height);
  const frame = scratch.toDataURL('image/jpeg', QUALITY);
  dispatch({ type: 'GOT_ENCODED_VIDEO_FRAME', participantId, videoType, frame });
}
