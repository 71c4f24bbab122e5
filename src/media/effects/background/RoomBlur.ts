import { BoxMean } from './BoxMean';
import type { Picture } from './messages';

/** How many times the mean of each point's nearest is taken: as soft as a blur of 16 points in a picture of 1280. */
const PASSES = 4;
/** The least weight of a point, even of one on the person: there must be something behind them too. */
const LEAST = 0.002;

/**
 * Blurs what is behind the person. The person doesn't count, so that no shadow of theirs surrounds them. It works on
 * a very small picture, whose points nobody can tell from those of a large one any more.
 */
export class RoomBlur {
  readonly #width: number;
  readonly #height: number;
  readonly #weights: Float32Array;
  readonly #colours: readonly Float32Array[];
  readonly #mean: BoxMean;
  readonly #line: Float32Array;

  /** Takes the mask's size. */
  constructor(width: number, height: number) {
    this.#width = width >> 1;
    this.#height = height >> 1;
    const make = () => new Float32Array(this.#width * this.#height);
    this.#weights = make();
    this.#colours = [make(), make(), make()];
    this.#mean = new BoxMean(this.#width, this.#height, 1);
    this.#line = new Float32Array(this.#width * 3 + 3);
  }

  /** `small` is the frame at the mask's size; `to` gets the blur in its own. */
  blur(small: ImageData, mask: Float32Array, to: Picture): void {
    this.#weigh(small, mask);
    for (const values of [...this.#colours, this.#weights])
      for (let pass = 0; pass < PASSES; pass += 1) this.#mean.take(values);
    for (const values of this.#colours)
      for (let i = 0; i < values.length; i += 1) values[i]! /= this.#weights[i]!;
    this.#enlarge(to);
  }

  /** Halves the picture. */
  #weigh({ data, width }: ImageData, mask: Float32Array): void {
    const [reds, greens, blues] = this.#colours as [Float32Array, Float32Array, Float32Array];
    for (let y = 0, at = 0; y < this.#height; y += 1)
      for (let x = 0; x < this.#width; x += 1, at += 1) {
        let [sum, red, green, blue] = [0, 0, 0, 0];
        for (let part = 0; part < 4; part += 1) {
          const from = (y * 2 + (part >> 1)) * width + x * 2 + (part & 1);
          const weight = Math.max((1 - mask[from]!) ** 2, LEAST);
          sum += weight;
          red += data[from * 4]! * weight;
          green += data[from * 4 + 1]! * weight;
          blue += data[from * 4 + 2]! * weight;
        }
        this.#weights[at] = sum;
        reds[at] = red;
        greens[at] = green;
        blues[at] = blue;
      }
  }

  /** Draws four points at a time: in a blur they are the same. */
  #enlarge({ data, width, height }: Picture): void {
    const points = new Uint32Array(data.buffer);
    const [columns, rows, line] = [this.#width, this.#height, this.#line];
    const [reds, greens, blues] = this.#colours as [Float32Array, Float32Array, Float32Array];
    const step = (2 * columns) / width;
    for (let y = 0; y < height; y += 2) {
      const place = Math.min(Math.max(((y + 1) * rows) / height - 0.5, 0), rows - 1.001);
      const top = Math.floor(place) * columns;
      const down = place - Math.floor(place);
      for (let x = 0, at = 0; x < columns; x += 1, at += 3) {
        const [above, below] = [top + x, top + columns + x];
        line[at] = reds[above]! + (reds[below]! - reds[above]!) * down;
        line[at + 1] = greens[above]! + (greens[below]! - greens[above]!) * down;
        line[at + 2] = blues[above]! + (blues[below]! - blues[above]!) * down;
      }
      const row = y * width;
      const last = columns - 1.001;
      for (let x = 0, across = step / 2 - 0.5; x < width; x += 2, across += step) {
        const at = across < 0 ? 0 : Math.min(across, last);
        const column = at | 0;
        const part = at - column;
        const left = column * 3;
        const red = line[left]! + (line[left + 3]! - line[left]!) * part;
        const green = line[left + 1]! + (line[left + 4]! - line[left + 1]!) * part;
        const blue = line[left + 2]! + (line[left + 5]! - line[left + 2]!) * part;
        const point = 0xff000000 | (blue << 16) | (green << 8) | red;
        points[row + x] = point;
        if (x + 1 < width) points[row + x + 1] = point;
      }
      if (y + 1 < height) points.copyWithin(row + width, row, row + width);
    }
  }
}
