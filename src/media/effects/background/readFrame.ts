import type { CameraFrame, Picture } from './messages';

/** How many points of each line of a place count when a picture is made small. */
const LOOKS = 3;

let reader: OffscreenCanvasRenderingContext2D | undefined;

/** Reads the pixels of a frame, into the given memory where that has the size. */
export async function readFrame(
  frame: CameraFrame,
  width: number,
  height: number,
  spare: ArrayBuffer | undefined,
): Promise<Picture> {
  const length = width * height * 4;
  if ('copyTo' in frame) {
    const data = new Uint8ClampedArray(spare?.byteLength === length ? spare : new ArrayBuffer(length));
    try {
      await frame.copyTo(data, { format: 'RGBA', colorSpace: 'srgb' });
      return { width, height, data };
    } catch {
      // a browser that doesn't convert colours draws them
    }
  }
  reader ??= new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })!;
  if (reader.canvas.width !== width || reader.canvas.height !== height)
    Object.assign(reader.canvas, { width, height });
  reader.drawImage(frame, 0, 0, width, height);
  const { data } = reader.getImageData(0, 0, width, height);
  return { width, height, data };
}

/** The same picture, small. */
export function shrink({ data, width, height }: Picture, to: ImageData): void {
  const [across, down] = [width / to.width, height / to.height];
  for (let y = 0, at = 0; y < to.height; y += 1)
    for (let x = 0; x < to.width; x += 1, at += 4) {
      let [red, green, blue] = [0, 0, 0];
      for (let j = 0; j < LOOKS; j += 1) {
        const line = Math.floor((y + (j + 0.5) / LOOKS) * down) * width;
        for (let i = 0; i < LOOKS; i += 1) {
          const from = (line + Math.floor((x + (i + 0.5) / LOOKS) * across)) * 4;
          red += data[from]!;
          green += data[from + 1]!;
          blue += data[from + 2]!;
        }
      }
      to.data[at] = red / LOOKS ** 2;
      to.data[at + 1] = green / LOOKS ** 2;
      to.data[at + 2] = blue / LOOKS ** 2;
      to.data[at + 3] = 255;
    }
}
