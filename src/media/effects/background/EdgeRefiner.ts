import { boxMean } from './boxMean';

/** So far around each point its edge is looked for, in points of the mask. */
const RADIUS = 3;
/** Differences in brightness below its root are no edge. */
const SMOOTH = 0.0004;
/** Below the first nobody is there, above the second the person covers all. */
const NOTHING = 0.4;
const ALL = 0.9;

/**
 * The model finds the person roughly. This lays the outline where the picture itself has an edge, so that hair and
 * fingers end where they end: near each point the mask is taken for a linear function of the picture's brightness
 * (a guided filter), which then is applied to the picture at a larger size.
 */
export class EdgeRefiner {
  readonly #width: number;
  readonly #height: number;
  readonly #brightness: Float32Array;
  readonly #product: Float32Array;
  readonly #square: Float32Array;
  readonly #meanOfMask: Float32Array;
  readonly #meanOfBrightness: Float32Array;
  readonly #between: Float32Array;

  constructor(width: number, height: number) {
    this.#width = width;
    this.#height = height;
    const make = () => new Float32Array(width * height);
    this.#brightness = make();
    this.#product = make();
    this.#square = make();
    this.#meanOfMask = make();
    this.#meanOfBrightness = make();
    this.#between = make();
  }

  /** `small` is the picture at the mask's size. The larger one gets the person's outline into its alpha. */
  refine(mask: Float32Array, small: Uint8ClampedArray, large: ImageData): void {
    const [width, height] = [this.#width, this.#height];
    const [light, product, square] = [this.#brightness, this.#product, this.#square];
    const [meanOfMask, meanOfLight, between] = [this.#meanOfMask, this.#meanOfBrightness, this.#between];
    for (let i = 0, at = 0; i < mask.length; i += 1, at += 4) {
      const value = (small[at]! * 0.299 + small[at + 1]! * 0.587 + small[at + 2]! * 0.114) / 255;
      light[i] = value;
      square[i] = value * value;
      product[i] = value * mask[i]!;
    }
    const average = (values: Float32Array, to = values) =>
      boxMean(values, to, between, width, height, RADIUS);
    average(mask, meanOfMask);
    average(light, meanOfLight);
    average(product);
    average(square);
    // mask = slope × brightness + offset
    const [slope, offset] = [product, square];
    for (let i = 0; i < mask.length; i += 1) {
      const bright = meanOfLight[i]!;
      const a = (product[i]! - bright * meanOfMask[i]!) / (square[i]! - bright * bright + SMOOTH);
      slope[i] = a;
      offset[i] = meanOfMask[i]! - a * bright;
    }
    average(slope);
    average(offset);
    this.#apply(slope, offset, large);
  }

  #apply(slope: Float32Array, offset: Float32Array, { data, width, height }: ImageData): void {
    const [columns, rows] = [this.#width, this.#height];
    const lefts = new Int32Array(width);
    const parts = new Float32Array(width);
    for (let x = 0; x < width; x += 1) {
      const place = Math.min(Math.max(((x + 0.5) * columns) / width - 0.5, 0), columns - 1.001);
      lefts[x] = place;
      parts[x] = place - lefts[x]!;
    }
    const slopes = new Float32Array(columns);
    const offsets = new Float32Array(columns);
    const scale = 1 / (ALL - NOTHING);
    for (let y = 0, at = 0; y < height; y += 1) {
      const place = Math.min(Math.max(((y + 0.5) * rows) / height - 0.5, 0), rows - 1.001);
      const top = Math.floor(place) * columns;
      const down = place - Math.floor(place);
      for (let x = 0; x < columns; x += 1) {
        const i = top + x;
        slopes[x] = slope[i]! + (slope[i + columns]! - slope[i]!) * down;
        offsets[x] = offset[i]! + (offset[i + columns]! - offset[i]!) * down;
      }
      for (let x = 0; x < width; x += 1, at += 4) {
        const left = lefts[x]!;
        const part = parts[x]!;
        const a = slopes[left]! + (slopes[left + 1]! - slopes[left]!) * part;
        const b = offsets[left]! + (offsets[left + 1]! - offsets[left]!) * part;
        const light = (data[at]! * 0.299 + data[at + 1]! * 0.587 + data[at + 2]! * 0.114) / 255;
        const share = Math.min(Math.max((a * light + b - NOTHING) * scale, 0), 1);
        data[at + 3] = share * share * (3 - 2 * share) * 255;
      }
    }
  }
}
