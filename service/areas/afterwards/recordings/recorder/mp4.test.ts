import { expect, it } from 'vitest';
import { spans } from './mp4';

const numbers = (...values: number[]) => {
  const bytes = Buffer.alloc(4 * values.length);
  for (const [place, value] of values.entries()) bytes.writeUInt32BE(value, 4 * place);
  return bytes;
};
const box = (type: string, ...content: Buffer[]) => {
  const bytes = Buffer.concat(content);
  return Buffer.concat([numbers(bytes.length + 8), Buffer.from(type), bytes]);
};
const track = (id: number, start: number, ...lengths: number[]) =>
  box(
    'traf',
    box('tfhd', numbers(0, id)),
    box('tfdt', numbers(0, start)),
    box('trun', numbers(0x100, lengths.length, ...lengths)),
  );

it('gives a track no time in a fragment that has nothing of it, as when the sound ends before the picture', () => {
  const scales = new Map([
    [1, 48_000],
    [2, 1_000],
  ]);
  const last = box('moof', track(1, 0), track(2, 9_000, 400, 100));
  expect(spans(last, scales)).toEqual([{ track: 2, start: 9, end: 9.5 }]);
});
