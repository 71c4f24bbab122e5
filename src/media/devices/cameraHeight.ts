import { Features } from '@/core/features';
import { Platform } from '@/core/platform';

export const LIMITED_HEIGHT = 180;
const USUAL_HEIGHT = 360;
const IOS_HEIGHT = 720;

/** The height that cameras open with until the viewer chooses another. */
export function defaultCameraHeight(): number {
  const wanted = Features.getParam('FEATURE_FLAG_VIDEO_RESOLUTION') || USUAL_HEIGHT;
  return Math.max(Platform.isOnIos() ? IOS_HEIGHT : USUAL_HEIGHT, wanted);
}

interface Wishes {
  readonly stored: unknown;
  readonly formerlyStored: unknown;
  /** In the page's address. */
  readonly asked: string | undefined;
  /** Set by a recorder that plays a film in place of the camera: "1280x720". */
  readonly source: string | null;
}

/** What was decided about the camera's picture; without a height the default holds. The later wish wins. */
export function chooseCameraHeight({ stored, formerlyStored, asked, source }: Wishes): {
  height: number | undefined;
  ratio: number;
} {
  let height: number | undefined;
  // the limit is a feature's, and ends with it
  if (Number.isInteger(stored) && stored !== LIMITED_HEIGHT) height = stored as number;
  // earlier versions offered it
  if (height === 540) height = USUAL_HEIGHT;
  if (height === USUAL_HEIGHT && Platform.isOnIos()) height = IOS_HEIGHT;
  const former = Number(formerlyStored);
  if (former && former > (height ?? defaultCameraHeight())) height = former;
  if (Number(asked)) height = Number(asked);
  const [sourceWidth, sourceHeight] = (source ?? '').split('x').map(Number);
  if (!sourceWidth || !sourceHeight) return { height, ratio: 0 };
  return { height: sourceHeight, ratio: sourceWidth / sourceHeight };
}
