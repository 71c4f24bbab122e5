import type { CameraFrame } from './messages';

export interface CompositeFrame {
  readonly source: CameraFrame;
  readonly width: number;
  readonly height: number;
  /** How surely the person is at each point, 0 to 1. */
  readonly mask: Float32Array;
  /** Found in this very frame, and not in the one before. */
  readonly newMask: boolean;
  /** The frame at the mask's size. */
  readonly small: ImageData;
}

/** Puts another background behind the person of one stream. */
export abstract class BackgroundPipeline {
  protected readonly canvas = new OffscreenCanvas(1, 1);
  #picture: ImageBitmap | undefined;
  #fitted: OffscreenCanvas | undefined;

  /** Nothing: what is behind the person is blurred. */
  setBackground(picture: ImageBitmap | undefined): void {
    this.#picture?.close();
    this.#picture = picture;
    this.#fitted = undefined;
  }

  composite(frame: CompositeFrame): ImageBitmap {
    const { canvas } = this;
    if (canvas.width !== frame.width || canvas.height !== frame.height) {
      Object.assign(canvas, { width: frame.width, height: frame.height });
      this.#fitted = undefined;
    }
    const isNew = this.#picture !== undefined && !this.#fitted;
    if (this.#picture) this.#fitted ??= cover(this.#picture, frame.width, frame.height);
    this.draw(frame, this.#fitted, isNew);
    return canvas.transferToImageBitmap();
  }

  /** `background` has the frame's size. */
  protected abstract draw(
    frame: CompositeFrame,
    background: OffscreenCanvas | undefined,
    isNew: boolean,
  ): void;

  stop(): void {
    this.setBackground(undefined);
  }
}

/** Covers the whole place and keeps its shape; what is too much is cut off on both sides. */
function cover(picture: ImageBitmap, width: number, height: number): OffscreenCanvas {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d', { alpha: false })!;
  context.imageSmoothingQuality = 'high';
  const scale = Math.max(width / picture.width, height / picture.height);
  const [wide, high] = [picture.width * scale, picture.height * scale];
  context.drawImage(picture, (width - wide) / 2, (height - high) / 2, wide, high);
  return canvas;
}
