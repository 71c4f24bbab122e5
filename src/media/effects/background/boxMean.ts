/** The mean of each value's surroundings, `radius` to all sides; at the edges, of those that there are. */
export function boxMean(
  from: Float32Array,
  to: Float32Array,
  between: Float32Array,
  width: number,
  height: number,
  radius: number,
): void {
  for (let y = 0; y < height; y += 1) {
    const row = y * width;
    let sum = 0;
    for (let x = 0; x < radius; x += 1) sum += from[row + x]!;
    for (let x = 0; x < width; x += 1) {
      if (x + radius < width) sum += from[row + x + radius]!;
      if (x > radius) sum -= from[row + x - radius - 1]!;
      between[row + x] = sum / (Math.min(x + radius, width - 1) - Math.max(x - radius, 0) + 1);
    }
  }
  // whole rows at a time: neighbours in memory are read together
  const sums = new Float32Array(width);
  for (let y = 0; y < radius; y += 1) for (let x = 0; x < width; x += 1) sums[x]! += between[y * width + x]!;
  for (let y = 0; y < height; y += 1) {
    const count = Math.min(y + radius, height - 1) - Math.max(y - radius, 0) + 1;
    const entering = y + radius < height ? (y + radius) * width : -1;
    const leaving = y > radius ? (y - radius - 1) * width : -1;
    for (let x = 0; x < width; x += 1) {
      if (entering >= 0) sums[x]! += between[entering + x]!;
      if (leaving >= 0) sums[x]! -= between[leaving + x]!;
      to[y * width + x] = sums[x]! / count;
    }
  }
}
