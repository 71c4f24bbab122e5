import { BoxMean } from './BoxMean';
import type { Picture } from './messages';

/** How far around each point its edge is looked for, in points of the mask. */
const RADIUS = 3;
/** Differences in brightness below its root are no edge. */
const SMOOTH = 0.0004;
/** Below the first nobody is there, above the second the person covers all. */
const NOTHING = 0.5;
const ALL = 0.95;

/** Where a place of the mask begins in a larger picture, and how far each of its points is on the way to the next. */
interface Grid {
  readonly starts: Int32Array;
  readonly parts: Float32Array;
}

function gridOf(size: number, places: number): Grid {
  const starts = new Int32Array(places).fill(size);
  const parts = new Float32Array(size);
  for (let point = size - 1; point >= 0; point -= 1) {
    const place = Math.min(Math.max(((point + 0.5) * places) / size - 0.5, 0), places - 1.001);
    starts[Math.floor(place)] = point;
    parts[point] = place - Math.floor(place);
  }
  return { starts, parts };
}

/**
 * The model finds the person roughly. This lays the outline where the picture itself has an edge, so that hair and
 * fingers end where they end: near each point the mask is taken for a linear function of the picture's brightness
 * (a guided filter), which then is applied to the picture in its full size.
 */
export class EdgeRefiner {
  readonly #width: number;
  readonly #height: number;
  readonly #brightness: Float32Array;
  readonly #slope: Float32Array;
  readonly #offset: Float32Array;
  readonly #meanOfMask: Float32Array;
  readonly #meanOfBrightness: Float32Array;
  readonly #mean: BoxMean;
  /** What the mask can be at each point, in the brightest and in the darkest light. */
  readonly #most: Float32Array;
  readonly #least: Float32Array;
  /** Places in the lines that are drawn: where stretches without the person begin and end, and where the outline is. */
  readonly #empty: number[] = [];
  readonly #edges: number[] = [];
  #size = '';
  #across: Grid = gridOf(1, 1);
  #down: Grid = gridOf(1, 1);

  constructor(width: number, height: number) {
    this.#width = width;
    this.#height = height;
    const make = () => new Float32Array(width * height);
    this.#brightness = make();
    this.#slope = make();
    this.#offset = make();
    this.#meanOfMask = make();
    this.#meanOfBrightness = make();
    this.#mean = new BoxMean(width, height, RADIUS);
    this.#most = make();
    this.#least = make();
  }

  /** Puts the background into the picture, wherever the person isn't. `small` is the picture at the mask's size. */
  lay(background: Picture, picture: Picture, mask: Float32Array, small: Uint8ClampedArray): void {
    this.#follow(mask, small);
    const { width, height } = picture;
    const size = `${width} ${height}`;
    if (size !== this.#size) {
      this.#size = size;
      this.#across = gridOf(width, this.#width);
      this.#down = gridOf(height, this.#height);
    }
    const points = new Uint32Array(picture.data.buffer);
    const behind = new Uint32Array(background.data.buffer);
    const { starts, parts } = this.#down;
    for (let row = 0; row < this.#height; row += 1) {
      const end = row + 1 < this.#height ? Math.min(starts[row + 1]!, height) : height;
      const below = row + 1 < this.#height ? row + 1 : row;
      this.#findStretches(row * this.#width, below * this.#width, width);
      for (let y = starts[row]!; y < end; y += 1) {
        const line = y * width;
        for (let i = 0; i < this.#empty.length; i += 2) {
          const [from, to] = [line + this.#empty[i]!, line + this.#empty[i + 1]!];
          points.set(behind.subarray(from, to), from);
        }
        for (const column of this.#edges)
          this.#mix(
            column,
            row * this.#width,
            below * this.#width,
            parts[y]!,
            line,
            width,
            picture,
            background,
          );
      }
    }
  }

  /**
   * Most of a line is the person or isn't, whatever its brightness. Only what lies between is looked at closely.
   * `top` and `low` are where the two lines of the mask begin.
   */
  #findStretches(top: number, low: number, width: number): void {
    const { starts } = this.#across;
    const [most, least, columns] = [this.#most, this.#least, this.#width];
    this.#empty.length = 0;
    this.#edges.length = 0;
    let from = -1;
    for (let column = 0; column < columns; column += 1) {
      const next = column + 1 < columns ? column + 1 : column;
      const isEmpty =
        most[top + column]! <= NOTHING &&
        most[top + next]! <= NOTHING &&
        most[low + column]! <= NOTHING &&
        most[low + next]! <= NOTHING;
      if (isEmpty) {
        if (from < 0) from = starts[column]!;
        continue;
      }
      if (from >= 0) this.#empty.push(from, starts[column]!);
      from = -1;
      const isPerson =
        least[top + column]! >= ALL &&
        least[top + next]! >= ALL &&
        least[low + column]! >= ALL &&
        least[low + next]! >= ALL;
      if (!isPerson) this.#edges.push(column);
    }
    if (from >= 0) this.#empty.push(from, width);
  }

  /** Mixes person and background where one column of the mask goes over into the next. */
  #mix(
    column: number,
    top: number,
    low: number,
    down: number,
    line: number,
    width: number,
    { data: picture }: Picture,
    { data: background }: Picture,
  ): void {
    const { starts, parts } = this.#across;
    const [slope, offset] = [this.#slope, this.#offset];
    const isLast = column + 1 === this.#width;
    const next = isLast ? column : column + 1;
    const to = isLast ? width : Math.min(starts[next]!, width);
    const a = slope[top + column]! + (slope[low + column]! - slope[top + column]!) * down;
    const b = offset[top + column]! + (offset[low + column]! - offset[top + column]!) * down;
    const c = slope[top + next]! + (slope[low + next]! - slope[top + next]!) * down;
    const d = offset[top + next]! + (offset[low + next]! - offset[top + next]!) * down;
    for (let x = starts[column]!; x < to; x += 1) {
      const part = parts[x]!;
      const at = (line + x) * 4;
      const light = (picture[at]! * 0.299 + picture[at + 1]! * 0.587 + picture[at + 2]! * 0.114) / 255;
      const found = (a + (c - a) * part) * light + b + (d - b) * part;
      const sure = Math.min(Math.max((found - NOTHING) / (ALL - NOTHING), 0), 1);
      const share = sure * sure * (3 - 2 * sure);
      for (let colour = at; colour < at + 3; colour += 1)
        picture[colour] = background[colour]! + (picture[colour]! - background[colour]!) * share;
    }
  }

  /** mask = slope × brightness + offset */
  #follow(mask: Float32Array, small: Uint8ClampedArray): void {
    const [light, slope, offset] = [this.#brightness, this.#slope, this.#offset];
    const [meanOfMask, meanOfLight, mean] = [this.#meanOfMask, this.#meanOfBrightness, this.#mean];
    for (let i = 0, at = 0; i < mask.length; i += 1, at += 4) {
      const value = (small[at]! * 0.299 + small[at + 1]! * 0.587 + small[at + 2]! * 0.114) / 255;
      light[i] = value;
      offset[i] = value * value;
      slope[i] = value * mask[i]!;
    }
    mean.take(mask, meanOfMask);
    mean.take(light, meanOfLight);
    mean.take(slope);
    mean.take(offset);
    for (let i = 0; i < mask.length; i += 1) {
      const bright = meanOfLight[i]!;
      const a = (slope[i]! - bright * meanOfMask[i]!) / (offset[i]! - bright * bright + SMOOTH);
      slope[i] = a;
      offset[i] = meanOfMask[i]! - a * bright;
    }
    mean.take(slope);
    mean.take(offset);
    for (let i = 0; i < mask.length; i += 1) {
      const [dark, bright] = [offset[i]!, offset[i]! + slope[i]!];
      this.#most[i] = Math.max(dark, bright);
      this.#least[i] = Math.min(dark, bright);
    }
  }
}
