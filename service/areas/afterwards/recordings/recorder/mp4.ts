/*
 * A film comes as a fragmented MP4: boxes of [length, type, content], first "ftyp" and "moov" (which tracks there
 * are), then for every moment a "moof" (when its pictures and sounds are due) with its "mdat" (the pictures and sounds).
 */

const HEAD = 8;
/** More than any film of ours sends at once: whoever sends such a box sends no film. */
const MOST_BYTES = 64 * 1024 * 1024;
const typeAt = (bytes: Buffer, at: number) => bytes.toString('latin1', at + 4, at + HEAD);

/** Length of the box that begins here, as its first 16 bytes tell; nothing while they aren't all there. */
export function boxLength(bytes: Buffer, at = 0): number | undefined {
  if (bytes.length < at + HEAD) return undefined;
  const length = bytes.readUInt32BE(at);
  if (length !== 1) return length;
  return bytes.length < at + 16 ? undefined : Number(bytes.readBigUInt64BE(at + HEAD));
}

/** Cuts bytes, however they come, into the header of the film and its whole fragments. */
export class FilmCutter {
  private held = Buffer.alloc(0);

  take(bytes: Uint8Array): Buffer[] {
    this.held = Buffer.concat([this.held, bytes]);
    const cut: Buffer[] = [];
    for (let end = 0, start = 0; ; ) {
      const length = boxLength(this.held, end);
      if (length !== undefined && (length < HEAD || length > MOST_BYTES))
        throw new Error('This is no fragmented MP4.');
      if (length === undefined || this.held.length < end + length) {
        this.held = this.held.subarray(start);
        return cut;
      }
      const type = typeAt(this.held, end);
      end += length;
      if (type !== 'moov' && type !== 'mdat') continue;
      cut.push(this.held.subarray(start, end));
      start = end;
    }
  }
}

/** The boxes directly inside a part of these bytes. */
function* boxesIn(bytes: Buffer, from = 0, to = bytes.length) {
  for (let at = from; at + HEAD <= to; ) {
    const length = boxLength(bytes, at);
    if (!length || length < HEAD) return;
    yield { type: typeAt(bytes, at), start: at + HEAD, end: Math.min(at + length, to) };
    at += length;
  }
}

type Place = { start: number; end: number };
const inside = (bytes: Buffer, { start, end }: Place, ...path: string[]): Place[] => {
  const [type, ...rest] = path;
  if (type === undefined) return [{ start, end }];
  return [...boxesIn(bytes, start, end)]
    .filter((box) => box.type === type)
    .flatMap((box) => inside(bytes, box, ...rest));
};
const find = (bytes: Buffer, ...path: string[]) => inside(bytes, { start: 0, end: bytes.length }, ...path);

/** Reads a number of 32 or 64 bits, as the box's version says; or writes one. */
const long = (bytes: Buffer, box: Place, at: number) =>
  bytes[box.start] === 1 ? Number(bytes.readBigUInt64BE(at)) : bytes.readUInt32BE(at);
function putLong(bytes: Buffer, box: Place, at: number, value: number) {
  if (bytes[box.start] === 1) bytes.writeBigUInt64BE(BigInt(Math.round(value)), at);
  else bytes.writeUInt32BE(Math.round(value), at);
}
/** Where the fields after both dates of creation begin. */
const afterDates = (bytes: Buffer, { start }: Place) => start + (bytes[start] === 1 ? 20 : 12);

/** Whether this piece of a cut film is its header. */
export const isHeader = (piece: Buffer): boolean => find(piece, 'moov').length > 0;

/** The units of time of each track, by its number; the first one is the picture where there is one. */
export function timescales(moov: Buffer): Map<number, number> {
  return new Map(
    find(moov, 'moov', 'trak').map((trak) => {
      const [tkhd] = inside(moov, trak, 'tkhd');
      const [mdhd] = inside(moov, trak, 'mdia', 'mdhd');
      return [moov.readUInt32BE(afterDates(moov, tkhd!)), moov.readUInt32BE(afterDates(moov, mdhd!))];
    }),
  );
}

/** Says in the header how long the film is. */
export function setDuration(moov: Buffer, seconds: number): void {
  const [mvhd] = find(moov, 'moov', 'mvhd');
  const at = afterDates(moov, mvhd!);
  const timescale = moov.readUInt32BE(at);
  putLong(moov, mvhd!, at + 4, seconds * timescale);
  for (const tkhd of find(moov, 'moov', 'trak', 'tkhd'))
    putLong(moov, tkhd, afterDates(moov, tkhd) + 8, seconds * timescale);
  for (const mdhd of find(moov, 'moov', 'trak', 'mdia', 'mdhd')) {
    const place = afterDates(moov, mdhd);
    putLong(moov, mdhd, place + 4, seconds * moov.readUInt32BE(place));
  }
}

/** When a fragment begins and ends in each of its tracks, in seconds. One that has nothing in it has no time either. */
export function spans(moof: Buffer, scales: ReadonlyMap<number, number>) {
  return find(moof, 'moof', 'traf').flatMap((traf) => {
    const [tfhd] = inside(moof, traf, 'tfhd');
    const [tfdt] = inside(moof, traf, 'tfdt');
    const track = tfhd && moof.readUInt32BE(tfhd.start + 4);
    const scale = scales.get(track ?? 0);
    const runs = inside(moof, traf, 'trun').filter((run) => moof.readUInt32BE(run.start + 4) > 0);
    if (!tfdt || !scale || track === undefined || runs.length === 0) return [];
    const start = long(moof, tfdt, tfdt.start + 4);
    let length = 0;
    // without a length of their own the next fragment tells when they were over
    for (const run of runs) length += runLength(moof, run);
    return { track, start: start / scale, end: (start + length) / scale };
  });
}

/** How long a fragment goes on, in seconds. */
export function fragmentSeconds(fragment: Buffer, scales: ReadonlyMap<number, number>): number {
  const lengths = find(fragment, 'moof', 'traf').map((traf) => {
    const [tfhd] = inside(fragment, traf, 'tfhd');
    if (!tfhd) return 0;
    const flags = fragment.readUInt32BE(tfhd.start) & 0xff_ffff;
    const usualAt = tfhd.start + 8 + (flags & 0x1 ? 8 : 0) + (flags & 0x2 ? 4 : 0);
    const usual = flags & 0x8 ? fragment.readUInt32BE(usualAt) : 0;
    let length = 0;
    for (const trun of inside(fragment, traf, 'trun')) length += runLength(fragment, trun, usual);
    return length / (scales.get(fragment.readUInt32BE(tfhd.start + 4)) || 1);
  });
  return Math.max(0, ...lengths);
}

/** How long the samples of one run last together. `usual`: what each takes that doesn't say it itself. */
function runLength(moof: Buffer, { start, end }: Place, usual = 0): number {
  const flags = moof.readUInt32BE(start) & 0xff_ffff;
  if (!(flags & 0x100)) return usual * moof.readUInt32BE(start + 4);
  const fields = [0x100, 0x200, 0x400, 0x800].filter((flag) => flags & flag).length;
  let at = start + 8 + (flags & 0x1 ? 4 : 0) + (flags & 0x4 ? 4 : 0);
  let length = 0;
  for (let left = moof.readUInt32BE(start + 4); left > 0 && at + 4 <= end; left--, at += 4 * fields)
    length += moof.readUInt32BE(at);
  return length;
}

/** Where each part of the film lies, for players that jump. `room` bytes are written, with what is left over free. */
export function makeIndex(
  track: number,
  parts: readonly { bytes: number; start: number; end: number }[],
  room: number,
): Buffer {
  const most = Math.floor((room - 48) / 12);
  const each = Math.ceil(parts.length / most);
  const entries: { bytes: number; seconds: number }[] = [];
  for (let at = 0; at < parts.length; at += each) {
    const group = parts.slice(at, at + each);
    entries.push({
      bytes: group.reduce((sum, { bytes }) => sum + bytes, 0),
      seconds: group.at(-1)!.end - group[0]!.start,
    });
  }
  const scale = 1000;
  const length = 40 + 12 * entries.length;
  const index = Buffer.alloc(room);
  index.writeUInt32BE(length, 0);
  index.write('sidx', 4, 'latin1');
  index.writeUInt8(1, 8);
  index.writeUInt32BE(track, 12);
  index.writeUInt32BE(scale, 16);
  index.writeBigUInt64BE(BigInt(Math.round((parts[0]?.start ?? 0) * scale)), 20);
  index.writeBigUInt64BE(BigInt(room - length), 28);
  index.writeUInt16BE(entries.length, 38);
  entries.forEach(({ bytes, seconds }, number) => {
    const at = 40 + 12 * number;
    index.writeUInt32BE(bytes, at);
    index.writeUInt32BE(Math.round(seconds * scale), at + 4);
    // begins with a whole picture
    index.writeUInt32BE(0x9000_0000, at + 8);
  });
  writeFree(index, length);
  return index;
}

/** Fills the rest of these bytes with a box that players pass over. */
export function writeFree(bytes: Buffer, from = 0): Buffer {
  bytes.writeUInt32BE(bytes.length - from, from);
  bytes.write('free', from + 4, 'latin1');
  return bytes;
}
