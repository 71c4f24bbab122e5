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
  /** How many are sent the picture: each of them by itself. */
  receivers: number;
}

/** The greatest height in which a camera is sent to this number of receivers, whatever they ask for. */
const CEILINGS: readonly (readonly [receivers: number, height: number])[] = [
  [1, Number.POSITIVE_INFINITY],
  [4, 720],
  [12, 360],
  [Number.POSITIVE_INFINITY, 180],
];
/** What all receivers of a picture together may cost, in kbps. */
const BUDGET = 12_000;

/** Up to which height which bit rate is plenty, in kbps. */
const RATES: readonly (readonly [height: number, camera: number, desktop: number])[] = [
  [180, 200, 400],
  [360, 600, 1_000],
  [540, 1_200, 1_800],
  [720, 2_000, 2_500],
  [1080, 3_500, 4_000],
  [Number.POSITIVE_INFINITY, 6_000, 8_000],
];

/** What all connections together may take before anybody knows what the line carries, and the least for one, in kbps. */
const START = { all: 2_000, one: 300 };
/** The bit rate at which the picture for one receiver begins: sharp where there are few. */
export const startRateFor = (receivers: number) => Math.max(START.all / Math.max(receivers, 1), START.one);

/** What is plenty for a picture of this height, in bits a second. */
export function bitRateFor(height: number, videoType: VideoType | undefined): number {
  const [, camera, desktop] = RATES.find(([most]) => height <= most)!;
  return 1_000 * (videoType === 'desktop' ? desktop : camera);
}

/** How a picture is sent to one receiver: smaller, slower, or not at all. */
export function encodingFor(request: VideoRequest, { width, height, videoType, receivers }: Picture) {
  // a phone held upright sends a high picture: its narrow side counts
  const size = Math.min(width ?? 720, height ?? 720);
  // letters that can't be read are of no use: a screen keeps its size, and comes more slowly
  const ceiling =
    videoType === 'desktop' ? Number.POSITIVE_INFINITY : CEILINGS.find(([most]) => receivers <= most)![1];
  const scaleResolutionDownBy = Math.max(1, size / Math.max(Math.min(request.maxHeight, ceiling), 1));
  const sent = Math.round(size / scaleResolutionDownBy);
  return {
    active: request.maxHeight > 0,
    scaleResolutionDownBy,
    maxFramerate: request.maxFrameRate ?? (videoType === 'desktop' ? undefined : 30),
    maxBitrate: Math.round(Math.min(bitRateFor(sent, videoType), (1_000 * BUDGET) / Math.max(receivers, 1))),
    // on a line that can't carry both, speech goes first
    priority: 'very-low',
  } satisfies RTCRtpEncodingParameters;
}
