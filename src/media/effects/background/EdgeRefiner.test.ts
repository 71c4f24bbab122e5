/*
 * Tries the outline and the blur on made-up pictures with one upright edge, so that a few points
 * of a row are enough to judge by. The mask has 32 by 18 points, and the frames are about four
 * times as large.
 */
import { expect, test } from 'vitest';
import { EdgeRefiner } from './EdgeRefiner';
import { RoomBlur } from './RoomBlur';

const [WIDTH, HEIGHT, SCALE] = [32, 18, 4];
/** Dark to the left of `edge`, bright to the right. */
function picture(width: number, height: number, edge: number) {
  const data = new Uint8ClampedArray(width * height * 4);
  // The end of `fill` is exclusive, so the fourth byte, alpha, stays 0.
  for (let i = 0; i < width * height; i += 1) data.fill(i % width < edge ? 30 : 220, i * 4, i * 4 + 3);
  return { data, width, height };
}

test('the outline lies where the picture has its edge, not where the model roughly saw it', () => {
  // The mask is 1 up to column 14, 0.6 at column 16 and 0 from column 19, while the brightness
  // jumps between 15 and 16.
  const edge = 16;
  // the model is unsure over five points, and sees the edge too far to the right
  const mask = Float32Array.from({ length: WIDTH * HEIGHT }, (_, i) =>
    Math.min(1, Math.max(0, (edge + 3 - (i % WIDTH)) / 5)),
  );
  const large = picture(WIDTH * SCALE, HEIGHT * SCALE, edge * SCALE);
  const green = picture(large.width, large.height, 0);
  for (let at = 0; at < green.data.length; at += 4) green.data.set([0, 255, 0, 255], at);
  new EdgeRefiner(WIDTH, HEIGHT).lay(green, large, mask, picture(WIDTH, HEIGHT, edge).data);
  const isGreen = (x: number, y: number) => large.data[(y * large.width + x) * 4 + 1]! > 128;
  for (const y of [0, 30, large.height - 1]) {
    const places = [2, edge * SCALE - 2, edge * SCALE + 1, large.width - 1];
    expect(places.map((x) => isGreen(x, y))).toEqual([false, false, true, true]);
  }
});

test('the person leaves no shadow in the blur behind them', () => {
  const room = picture(WIDTH, HEIGHT, 16);
  const mask = Float32Array.from({ length: WIDTH * HEIGHT }, (_, i) => (i % WIDTH < 16 ? 1 : 0));
  // One point more each way, so that the frame is no whole multiple of the mask.
  const large = picture(WIDTH * SCALE + 1, HEIGHT * SCALE + 1, 0);
  new RoomBlur(WIDTH, HEIGHT).blur(room as ImageData, mask, large);
  // Column 68 lies just beside the person: mixing in little more than a tenth of their 30 would
  // pull the room's 220 below 200.
  const reds = [0, 10, 17 * SCALE, large.width - 1].map((x) => large.data[(37 * large.width + x) * 4]!);
  expect(reds.map((red) => red > 200)).toEqual([false, false, true, true]);
  // Alpha began as 0 here, so the blur itself must have written it.
  expect(large.data.at(-1)).toBe(255);
});
