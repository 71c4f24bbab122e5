/** The weight of each value in a mean, at each place of a line whose ends have fewer neighbours. */
function sharesOf(length: number, radius: number): Float32Array {
  return Float32Array.from(
    { length },
    (_, at) => 1 / (Math.min(at + radius, length - 1) - Math.max(at - radius, 0) + 1),
  );
}

/** Takes the mean of each value's surroundings, again and again, for pictures of one size. */
export class BoxMean {
  readonly #width: number;
  readonly #height: number;
  readonly #radius: number;
  readonly #across: Float32Array;
  readonly #down: Float32Array;
  readonly #between: Float32Array;
  readonly #sums: Float32Array;

  constructor(width: number, height: number, radius: number) {
    this.#width = width;
    this.#height = height;
    this.#radius = Math.min(radius, width - 1, height - 1);
    this.#across = sharesOf(width, this.#radius);
    this.#down = sharesOf(height, this.#radius);
    this.#between = new Float32Array(width * height);
    this.#sums = new Float32Array(width);
  }

  /** `to` may be the values themselves. */
  take(values: Float32Array, to = values): void {
    const [width, height, radius, between, sums] = [
      this.#width,
      this.#height,
      this.#radius,
      this.#between,
      this.#sums,
    ];
    const across = this.#across;
    for (let y = 0; y < height; y += 1) {
      const row = y * width;
      let sum = 0;
      for (let x = 0; x < radius; x += 1) sum += values[row + x]!;
      let x = 0;
      for (; x <= radius && x + radius < width; x += 1) {
        sum += values[row + x + radius]!;
        between[row + x] = sum * across[x]!;
      }
      for (; x + radius < width; x += 1) {
        sum += values[row + x + radius]! - values[row + x - radius - 1]!;
        between[row + x] = sum * across[x]!;
      }
      for (; x < width; x += 1) {
        if (x > radius) sum -= values[row + x - radius - 1]!;
        between[row + x] = sum * across[x]!;
      }
    }
    // whole lines at a time: neighbours in memory are read together
    sums.fill(0);
    for (let i = 0; i < radius * width; i += 1) sums[i % width]! += between[i]!;
    for (let y = 0; y < height; y += 1) {
      const share = this.#down[y]!;
      const [row, entering, leaving] = [y * width, (y + radius) * width, (y - radius - 1) * width];
      if (y + radius < height) for (let x = 0; x < width; x += 1) sums[x]! += between[entering + x]!;
      if (y > radius) for (let x = 0; x < width; x += 1) sums[x]! -= between[leaving + x]!;
      for (let x = 0; x < width; x += 1) to[row + x] = sums[x]! * share;
    }
  }
}
