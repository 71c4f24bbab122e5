/** Numbers as a film's file has them, four bytes each. */
export const u32 = (...numbers: number[]) => {
  const bytes = Buffer.alloc(4 * numbers.length);
  for (const [index, number] of numbers.entries()) bytes.writeUInt32BE(number, 4 * index);
  return bytes;
};
/** One part of a film's file. */
export const box = (type: string, ...content: Buffer[]) => {
  const inside = Buffer.concat(content);
  return Buffer.concat([u32(inside.length + 8), Buffer.from(type), inside]);
};

const TRACK = 1;
const SCALE = 1000;

/** The smallest film that is cut like a real one: parts of two seconds each, with four pictures. */
export function film(parts: number) {
  const track = box(
    'trak',
    box('tkhd', u32(0, 0, 0, TRACK)),
    box('mdia', box('mdhd', u32(0, 0, 0, SCALE, 0))),
  );
  const header = Buffer.concat([box('ftyp', Buffer.from('isom')), box('moov', track)]);
  const fragments = Array.from({ length: parts }, (_, number) =>
    Buffer.concat([
      box('moof', box('traf', box('tfhd', u32(0, TRACK)), box('trun', u32(0x100, 4, 500, 500, 500, 500)))),
      box('mdat', Buffer.from(`part ${number}`)),
    ]),
  );
  return { header, fragments };
}
