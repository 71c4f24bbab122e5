import type { CameraFrame, Picture } from './messages';

export interface CompositeFrame {
  readonly source: CameraFrame;
  /** The same, as pixels: the pipeline may draw into them. */
  readonly picture: Picture;
  /** How surely the person is at each point, 0 to 1. */
  readonly mask: Float32Array;
  /** Found in this very frame, and not in the one before. */
  readonly newMask: boolean;
  /** The frame at the mask's size. */
  readonly small: ImageData;
}

/** Puts another background behind the person of one stream. */
export abstract class BackgroundPipeline {
  #image: ImageBitmap | undefined;
  #fitted: ImageData | undefined;

  /** Nothing: what is behind the person is blurred. */
  setBackground(image: ImageBitmap | undefined): void {
    this.#image?.close();
    this.#image = image;
    this.#fitted = undefined;
  }

  /** The chosen image as large as the frame: the same object until it is another one. */
  protected fit(width: number, height: number): ImageData | undefined {
    if (!this.#image) return undefined;
    if (this.#fitted?.width !== width || this.#fitted.height !== height)
      this.#fitted = cover(this.#image, width, height);
    return this.#fitted;
  }

  abstract composite(frame: CompositeFrame): ImageBitmap | Picture;

  stop(): void {
    this.setBackground(undefined);
  }
}

/** Covers the whole place and keeps its shape; what is too much is cut off on both sides. */
function cover(image: ImageBitmap, width: number, height: number): ImageData {
  const context = new OffscreenCanvas(width, height).getContext('2d', { alpha: false })!;
  context.imageSmoothingQuality = 'high';
  const scale = Math.max(width / image.width, height / image.height);
  const [wide, high] = [image.width * scale, image.height * scale];
  context.drawImage(image, (width - wide) / 2, (height - high) / 2, wide, high);
  return context.getImageData(0, 0, width, height);
}
