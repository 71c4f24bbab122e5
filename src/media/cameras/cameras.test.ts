// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CameraDevice } from '../devices/CameraDevice';
import { FakeMediaTrack } from '../engine/fakeLibrary';
import { layOut } from './grid';
import { MultiCamera } from './MultiCamera';

const hd = { width: 1280, height: 720 };
const box = (x: number, y: number, width: number, height: number) => ({ x, y, width, height });

// The expected numbers follow from cells of 640 by 360 in a picture 1280 wide. A third camera
// leaves one place missing, so it moves right by 640 / 2 = 320. A 4:3 camera is 360 * 4 / 3 = 480
// wide and has (640 - 480) / 2 = 80 on either side; a square one starts at 640 + (640 - 360) / 2 =
// 780.
test.each([
  ['two one above the other', [hd, hd], 1, [1280, 1440], [box(0, 0, 1280, 720), box(0, 720, 1280, 720)]],
  [
    'a third one in the middle below',
    [hd, hd, hd],
    2,
    [1280, 720],
    [box(0, 0, 640, 360), box(640, 0, 640, 360), box(320, 360, 640, 360)],
  ],
  [
    'a squarish one in the middle of its cell',
    [{ aspectRatio: 4 / 3, height: 720 }, hd, {}, { shape: 1 }],
    2,
    [1280, 720],
    [box(80, 0, 480, 360), box(640, 0, 640, 360), box(0, 360, 640, 360), box(780, 360, 360, 360)],
  ],
])('lays out %s', (_, cameras, columns, [width, height], cells) => {
  const laidOut = layOut(cameras, columns);
  expect([laidOut.width, laidOut.height]).toEqual([width, height]);
  laidOut.cells.forEach((cell, i) => {
    for (const [key, value] of Object.entries(cells[i]!)) expect(cell[key as 'x']).toBeCloseTo(value, 6);
  });
});

/**
 * Takes the place of the global `MediaStream`, so the `instanceof` checks in `MultiCamera` hold
 * for it. It is active as long as one track is live.
 */
class FakeStream {
  readonly tracks: FakeMediaTrack[];
  constructor(tracks: FakeMediaTrack[] = []) {
    this.tracks = tracks;
  }
  get active() {
    return this.tracks.some(({ readyState }) => readyState === 'live');
  }
  getTracks = () => this.tracks;
  getVideoTracks = () => this.tracks;
}

let draw: () => void;
const timer = { start: vi.fn(), stop: vi.fn() };
const canvas = { drawImage: vi.fn(), fillRect: vi.fn(), setTransform: vi.fn(), resetTransform: vi.fn() };
/**
 * In order of opening, across all composers of a test; a reopened camera is added at the end.
 */
const opened: FakeStream[] = [];
/** The next cameras don't open. */
let isGone = false;
const open = async () => {
  const stream = new FakeStream(isGone ? [] : [new FakeMediaTrack('video')]);
  opened.push(stream);
  return stream as unknown as MediaStream;
};
const composer = () =>
  new MultiCamera(open, (onTick) => {
    // Keeps the tick of the composer started last, so that a test draws by hand instead of waiting
    // for a timer.
    draw = onTick;
    return timer;
  });
const camera = (position: number, more: Partial<CameraDevice> = {}): CameraDevice => ({
  label: `Camera ${position}`,
  position,
  selected: true,
  ...more,
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  opened.length = 0;
  isGone = false;
  vi.stubGlobal('MediaStream', FakeStream);
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  // A plain writable property, so that an element simply keeps the stream it is given.
  Object.defineProperty(HTMLMediaElement.prototype, 'srcObject', {
    value: null,
    writable: true,
    configurable: true,
  });
  Object.assign(HTMLCanvasElement.prototype, {
    getContext: () => canvas,
    captureStream: () => new FakeStream([new FakeMediaTrack('video')]),
  });
});
afterEach(() => vi.useRealTimers());

test('sends a single camera as it is, and a mirrored one by way of the canvas', async () => {
  const plain = await composer().start([camera(1)]);
  expect(plain).toBe(opened[0]);
  expect(plain.getVideoTracks()[0]).toMatchObject({ multiCamera: true, originalAR: true });
  expect(await composer().start([camera(1, { flipX: true })])).not.toBe(opened[1]);
  draw();
  // The only camera fills the picture, with x 0 and width 1280, so the shift is 2 * 0 + 1280.
  expect(canvas.setTransform).toHaveBeenCalledWith(-1, 0, 0, 1, 1280, 0);
  await expect(composer().start([])).rejects.toThrow('No devices');
});

test('tries a lost camera again until it is back, while the others go on', async () => {
  await composer().start([camera(1), camera(2)]);
  opened[0]!.tracks[0]!.stop();
  isGone = true;
  // This tick blacks out the first cell and asks for the camera again, which makes the third entry
  // in `opened`.
  draw();
  expect(canvas.drawImage).toHaveBeenCalledTimes(1);
  expect(canvas.fillRect).toHaveBeenCalledTimes(1);
  // Four of the five seconds have passed, so the next tick must not open a fourth stream.
  await vi.advanceTimersByTimeAsync(4_000);
  draw();
  expect(opened).toHaveLength(3);
  await vi.advanceTimersByTimeAsync(1_000);
  isGone = false;
  draw();
  // Moves no time, but lets the promises settle, so that the new stream is in its element before
  // the next tick.
  await vi.advanceTimersByTimeAsync(0);
  canvas.drawImage.mockClear();
  draw();
  expect(canvas.drawImage).toHaveBeenCalledTimes(2);
});

test('releases every camera when the picture is not sent any more', async () => {
  const stream = await composer().start([camera(1), camera(2), camera(3)]);
  for (const track of stream.getTracks()) track.stop();
  // Ended tracks alone release nothing: the tick has to notice them.
  draw();
  expect(opened.some(({ active }) => active)).toBe(false);
  expect(timer.stop).toHaveBeenCalledTimes(1);
});

test('gives nothing to send when no camera opens', async () => {
  isGone = true;
  expect((await composer().start([camera(1), camera(2)])).active).toBe(false);
  // `start` returns before it makes a canvas or a timer.
  expect(timer.start).not.toHaveBeenCalled();
});
