import { boxMean } from './boxMean';

const PASSES = 3;
/** What isn't the person counts at least so much: there must be something behind them too. */
const LEAST = 0.002;

/**
 * Blurs what is behind the person, in place. The person doesn't count, so that no shadow of theirs surrounds them.
 * Takes RGBA pixels of the mask's size.
 */
export function blurAround({ data, width, height }: ImageData, mask: Float32Array, radius: number): void {
  const make = () => new Float32Array(width * height);
  const [weights, between] = [make(), make()];
  for (let i = 0; i < mask.length; i += 1) weights[i] = Math.max((1 - mask[i]!) ** 2, LEAST);
  const colours = [0, 1, 2].map((colour) => {
    const values = make();
    for (let i = 0; i < values.length; i += 1) values[i] = data[i * 4 + colour]! * weights[i]!;
    return values;
  });
  for (const values of [...colours, weights])
    for (let pass = 0; pass < PASSES; pass += 1) boxMean(values, values, between, width, height, radius);
  colours.forEach((values, colour) => {
    for (let i = 0; i < values.length; i += 1) data[i * 4 + colour] = values[i]! / weights[i]!;
  });
}
