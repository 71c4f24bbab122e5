import { judgeGallery } from '@/meeting/stage/geometry/fitGallery';
import type { Bench } from './bench';

/** Windows that people have, and what the room's two lines and its edges take of each. */
const windows = [
  [1440, 900],
  [1920, 1080],
  [1024, 768],
  [768, 1024],
  [390, 844],
  [844, 390],
] as const;
const EDGES = 8;
const linesOf = (height: number) => (height <= 480 ? 36 + 48 : 44 + 76);
const percent = (part: number) => Math.round(part * 100);

/** For each number of people: the share of the window that is picture / the most that any picture loses, in %. */
const judge = (width: number, height: number) => () =>
  Object.fromEntries(
    Array.from({ length: 16 }, (_, place) => {
      const [wide, high] = [width - EDGES, height - linesOf(height)];
      const { picture, lost } = judgeGallery(place + 1, wide, high);
      return [`${place + 1}:`, `${percent((picture * wide * high) / (width * height))}/${percent(lost)}`];
    }),
  );

export default Object.fromEntries(
  windows.map(([width, height]) => [`${width} × ${height}, % picture/lost`, judge(width, height)]),
) satisfies Bench;
