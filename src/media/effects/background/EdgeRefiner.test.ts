import { expect, test } from 'vitest';
import { blurAround } from './blurAround';
import { EdgeRefiner } from './EdgeRefiner';

const [WIDTH, HEIGHT, SCALE] = [32, 18, 4];
/** Dark to the left of `edge`, bright to the right. */
function picture(width: number, height: number, edge: number): ImageData {
  const data = new Uint8ClampedArray(width * height * 4);
  for (let i = 0; i < width * height; i += 1) data.fill(i % width < edge ? 30 : 220, i * 4, i * 4 + 3);
  return { data, width, height } as ImageData;
}

test('the outline lies where the picture has its edge, not where the model roughly saw it', () => {
  const edge = 16;
  // the model is unsure over six points around an edge that it sees one point too far to the left
  const mask = Float32Array.from({ length: WIDTH * HEIGHT }, (_, i) =>
    Math.min(1, Math.max(0, (edge + 2 - (i % WIDTH)) / 6)),
  );
  const large = picture(WIDTH * SCALE, HEIGHT * SCALE, edge * SCALE);
  new EdgeRefiner(WIDTH, HEIGHT).refine(mask, picture(WIDTH, HEIGHT, edge).data, large);
  const alpha = (x: number) => large.data[(9 * SCALE * large.width + x) * 4 + 3]!;
  const places = [2, edge * SCALE - 2, edge * SCALE + 1, large.width - 3];
  expect(places.map((x) => alpha(x) > 128)).toEqual([true, true, false, false]);
  // hardly anything lies between
  expect(alpha(edge * SCALE - 1) - alpha(edge * SCALE)).toBeGreaterThan(60);
});

test('the person leaves no shadow in the blur behind them', () => {
  const room = picture(WIDTH, HEIGHT, 16);
  const mask = Float32Array.from({ length: WIDTH * HEIGHT }, (_, i) => (i % WIDTH < 16 ? 1 : 0));
  blurAround(room, mask, 2);
  expect(room.data[(9 * WIDTH + 17) * 4]).toBeGreaterThan(210);
});
