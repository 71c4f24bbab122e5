import { BackgroundPipeline, type CompositeFrame } from './BackgroundPipeline';
import { blurAround } from './blurAround';
import { EdgeRefiner } from './EdgeRefiner';

/** The outline is drawn so high, which the eye can't tell from the frame's own size. */
const OUTLINE_HEIGHT = 360;
/** Three such blurs in a row are as soft as one of 16 points in a picture of 1280. */
const BLUR_RADIUS = 3;

/** Draws without a graphics processor. */
export class Canvas2DBackgroundPipeline extends BackgroundPipeline {
  readonly #context = this.canvas.getContext('2d')!;
  readonly #outline = new OffscreenCanvas(1, 1);
  readonly #outlineContext = this.#outline.getContext('2d', { willReadFrequently: true })!;
  readonly #blurred = new OffscreenCanvas(1, 1);
  readonly #blurredContext = this.#blurred.getContext('2d')!;
  #refiner: EdgeRefiner | undefined;

  protected draw(frame: CompositeFrame, background: OffscreenCanvas | undefined): void {
    const { source, width, height } = frame;
    const context = this.#context;
    this.#drawOutline(frame);
    context.globalCompositeOperation = 'copy';
    context.drawImage(this.#outline, 0, 0, width, height);
    context.globalCompositeOperation = 'source-in';
    context.drawImage(source, 0, 0, width, height);
    context.globalCompositeOperation = 'destination-over';
    context.drawImage(background ?? this.#blur(frame), 0, 0, width, height);
  }

  #drawOutline({ source, width, height, mask, small }: CompositeFrame): void {
    const scale = Math.min(1, OUTLINE_HEIGHT / height);
    const [wide, high] = [Math.round(width * scale), Math.round(height * scale)];
    if (this.#outline.width !== wide || this.#outline.height !== high) {
      Object.assign(this.#outline, { width: wide, height: high });
      this.#refiner = new EdgeRefiner(small.width, small.height);
    }
    const context = this.#outlineContext;
    context.globalCompositeOperation = 'copy';
    context.drawImage(source, 0, 0, wide, high);
    const large = context.getImageData(0, 0, wide, high);
    this.#refiner!.refine(mask, small.data, large);
    context.putImageData(large, 0, 0);
  }

  #blur({ small, mask }: CompositeFrame): OffscreenCanvas {
    if (this.#blurred.width !== small.width || this.#blurred.height !== small.height)
      Object.assign(this.#blurred, { width: small.width, height: small.height });
    const picture = new ImageData(small.data.slice(), small.width, small.height);
    blurAround(picture, mask, BLUR_RADIUS);
    this.#blurredContext.putImageData(picture, 0, 0);
    return this.#blurred;
  }
}
