import { bitRateFor, type VideoRequest } from '../peers/encoding';
import type { Layer } from '../signalling/protocol';
import type { VideoType } from '../types';

/** A picture goes to the server once, in up to three sizes. The server picks one for each receiver. */
const SIZES: Record<VideoType, Record<1 | 2, { height: number; maxFramerate: number }>> = {
  // as tiles ask for them
  camera: { 1: { height: 180, maxFramerate: 15 }, 2: { height: 360, maxFramerate: 30 } },
  // letters need size more than speed
  desktop: { 1: { height: 270, maxFramerate: 5 }, 2: { height: 720, maxFramerate: 10 } },
};
const WHOLE_FRAMERATE = 30;
/** In the order in which browsers and the server count them: the largest first. */
export const RIDS = ['h', 'm', 'l'] as const;
const LAYERS = { h: 3, m: 2, l: 1 } as const;

/** What to ask the server for, of a picture that is wanted this high. */
export function layerFor({ maxHeight }: VideoRequest): Layer {
  if (maxHeight <= 0) return 0;
  if (maxHeight <= SIZES.camera[1].height) return 1;
  return maxHeight <= SIZES.camera[2].height ? 2 : 3;
}

interface Picture {
  width?: number;
  height?: number;
  videoType?: VideoType;
}

/** How to encode a picture of which these sizes are wanted. */
export function encodingsFor(wanted: readonly Layer[], { width, height, videoType = 'camera' }: Picture) {
  // a phone held upright sends a high picture: its narrow side counts
  const whole = Math.min(width ?? 720, height ?? 720);
  const heightOf = (layer: Layer) => (layer === 1 || layer === 2 ? SIZES[videoType][layer].height : whole);
  const speedOf = (layer: Layer) =>
    layer === 1 || layer === 2 ? SIZES[videoType][layer].maxFramerate : WHOLE_FRAMERATE;
  // what is small already isn't sent in two sizes that are the same: one goes for both, as fast as either
  const speeds = new Map<Layer, number>();
  for (const layer of wanted) {
    const sent = heightOf(1) >= whole ? 1 : layer === 3 && heightOf(2) >= whole ? 2 : layer;
    speeds.set(sent, Math.max(speeds.get(sent) ?? 0, speedOf(layer)));
  }
  return RIDS.map((rid) => {
    const layer = LAYERS[rid];
    const scaleResolutionDownBy = Math.max(1, whole / heightOf(layer));
    return {
      rid,
      active: speeds.has(layer),
      scaleResolutionDownBy,
      maxFramerate: speeds.get(layer) ?? speedOf(layer),
      maxBitrate: bitRateFor(Math.round(whole / scaleResolutionDownBy), videoType),
      // on a line that can't carry both, speech goes first. Browsers take this of all sizes together, from the first
      ...(rid === 'h' && { priority: 'very-low' as const }),
    } satisfies RTCRtpEncodingParameters;
  });
}
