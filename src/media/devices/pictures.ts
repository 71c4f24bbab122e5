import { Logger } from '@/core/errors';

export const WIDE = 16 / 9;

/** Asks the camera to deliver exactly this shape, where it can. */
export async function applyAspectRatio(
  track: MediaStreamTrack,
  { targetHeight, targetAR = WIDE }: { readonly targetHeight: number; readonly targetAR?: number },
): Promise<void> {
  try {
    await track.applyConstraints?.({ aspectRatio: { exact: targetAR }, height: { exact: targetHeight } });
  } catch (error) {
    Logger.warn('LocalTrackSwitchAR', error);
  }
}

export interface FittedRect {
  readonly width: number;
  readonly height: number;
  readonly offsetX: number;
  readonly offsetY: number;
}

/** Where a picture lies in a box: whole ("contain"), or so that it fills the box ("cover"). */
export function fitRect(
  mode: 'contain' | 'cover',
  boxWidth: number,
  boxHeight: number,
  sourceWidth: number,
  sourceHeight: number,
): FittedRect {
  const source = sourceWidth / sourceHeight;
  const box = boxWidth / boxHeight;
  const fillsWidth = mode === 'contain' ? source > box : source < box;
  const width = fillsWidth ? boxWidth : boxHeight * source;
  const height = fillsWidth ? boxWidth / source : boxHeight;
  return { width, height, offsetX: (boxWidth - width) / 2, offsetY: (boxHeight - height) / 2 };
}
