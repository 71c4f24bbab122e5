/** How much an uncertain point keeps of what it was. */
const KEPT = 0.6;

/** Keeps the outline from trembling: where the model is unsure, the frame before has a say. */
export function steadyMask(found: Float32Array, before: Float32Array | undefined): Float32Array {
  if (before?.length !== found.length) return found;
  for (let i = 0; i < found.length; i += 1) {
    const now = found[i]!;
    const doubt = 1 - (2 * now - 1) ** 2;
    found[i] = now + (before[i]! - now) * doubt * KEPT;
  }
  return found;
}
