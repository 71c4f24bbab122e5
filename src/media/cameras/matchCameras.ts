import type { CameraDevice } from '../devices/CameraDevice';
import type { DeviceEntry } from '../devices/DeviceEntry';
import type { VideoSource } from '../devices/VideoSourceStore';

export const SHARP = 720;

/** A camera at its place, as the place asks for it. */
export const placeCamera = (
  { position, numeric_aspect_ratio, flip_x, flip_y }: VideoSource,
  label: string,
): CameraDevice => ({
  position,
  label,
  selected: true,
  resolution: SHARP,
  aspectRatio: numeric_aspect_ratio,
  flipX: flip_x,
  flipY: flip_y,
});

function finder(expression: VideoSource['device_label_regex_as_regex']): RegExp | undefined {
  try {
    return expression ? new RegExp(expression) : undefined;
  } catch {
    // nobody has tried it
    return undefined;
  }
}

/** Finds the camera of each place by its name. */
export const matchCameras = (
  sources: readonly VideoSource[],
  cameras: readonly DeviceEntry[],
): CameraDevice[] =>
  sources.flatMap((source) => {
    const expression = finder(source.device_label_regex_as_regex);
    const camera = expression && cameras.find(({ label }) => label.search(expression) >= 0);
    return camera ? placeCamera(source, camera.label) : [];
  });
