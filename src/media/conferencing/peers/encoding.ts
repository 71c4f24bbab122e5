import type { VideoType } from '../types';

/** What a receiver asks of one video. Height 0 means: send nothing. */
export interface VideoRequest {
  maxHeight: number;
  maxFrameRate?: number;
}

interface Picture {
  width?: number;
  height?: number;
  videoType: VideoType | undefined;
}

/** Up to which height which bit rate is plenty, in kbps. */
const RATES: readonly (readonly [height: number, camera: number, desktop: number])[] = [
  [180, 200, 400],
  [360, 600, 1_000],
  [540, 1_200, 1_800],
  [720, 2_000, 2_500],
  [1080, 3_500, 4_000],
  [Number.POSITIVE_INFINITY, 6_000, 8_000],
];

/** How a picture is sent to one receiver: smaller, slower, or not at all. */
export function encodingFor(request: VideoRequest, { width, height, videoType }: Picture) {
  // a phone held upright sends a high picture: its narrow side counts
  const size = Math.min(width ?? 720, height ?? 720);
  const scaleResolutionDownBy = Math.max(1, size / Math.max(request.maxHeight, 1));
  const sent = Math.round(size / scaleResolutionDownBy);
  const [, camera, desktop] = RATES.find(([most]) => sent <= most)!;
  return {
    active: request.maxHeight > 0,
    scaleResolutionDownBy,
    maxFramerate: request.maxFrameRate ?? (videoType === 'desktop' ? undefined : 30),
    maxBitrate: 1_000 * (videoType === 'desktop' ? desktop : camera),
  } satisfies RTCRtpEncodingParameters;
}
