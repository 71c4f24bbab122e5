/** What every player needs before the first part: which tracks there are, and how they are coded. */
export interface Header {
  readonly kind: 'header';
  readonly bytes: Buffer;
}
/** A part of the film that begins where the last one ended. */
export interface Fragment {
  readonly kind: 'fragment';
  readonly bytes: Buffer;
  readonly seconds: number;
}

/** More than any film of ours sends at once: whoever sends such a box sends no film. */
const MOST_BYTES = 64 * 1024 * 1024;

interface Box {
  readonly type: string;
  readonly bytes: Buffer;
  readonly content: Buffer;
}

/** The next box, when all of it is here. */
function nextBox(bytes: Buffer): Box | undefined {
  if (bytes.length < 8) return undefined;
  const isLong = bytes.readUInt32BE(0) === 1;
  if (isLong && bytes.length < 16) return undefined;
  const size = isLong ? Number(bytes.readBigUInt64BE(8)) : bytes.readUInt32BE(0);
  const head = isLong ? 16 : 8;
  if (size < head || size > MOST_BYTES) throw new Error('This is no fragmented MP4.');
  if (bytes.length < size) return undefined;
  const type = bytes.toString('latin1', 4, 8);
  return { type, bytes: bytes.subarray(0, size), content: bytes.subarray(head, size) };
}

function* boxesIn(bytes: Buffer): Generator<Box> {
  let rest = bytes;
  for (let box = nextBox(rest); box; box = nextBox(rest)) {
    yield box;
    rest = rest.subarray(box.bytes.length);
  }
}
const find = (bytes: Buffer, ...path: string[]): Buffer | undefined =>
  path.reduce<Buffer | undefined>(
    (inside, type) => inside && [...boxesIn(inside)].find((box) => box.type === type)?.content,
    bytes,
  );

/** How many units of time a second has, by track. */
function timeScales(moov: Buffer): Map<number, number> {
  const tracks = [...boxesIn(moov)].filter(({ type }) => type === 'trak');
  return new Map(
    tracks.flatMap(({ content }) => {
      const [tkhd, mdhd] = [find(content, 'tkhd'), find(content, 'mdia', 'mdhd')];
      if (!tkhd || !mdhd) return [];
      return [[tkhd.readUInt32BE(tkhd[0] ? 20 : 12), mdhd.readUInt32BE(mdhd[0] ? 20 : 12)] as const];
    }),
  );
}

/** How long one track goes on in a fragment. */
function secondsOf(traf: Buffer, scales: ReadonlyMap<number, number>): number {
  const tfhd = find(traf, 'tfhd');
  if (!tfhd) return 0;
  const flags = tfhd.readUInt32BE(0) & 0xffffff;
  const usualAt = 8 + (flags & 1 ? 8 : 0) + (flags & 2 ? 4 : 0);
  const usual = flags & 8 ? tfhd.readUInt32BE(usualAt) : 0;
  let units = 0;
  for (const { type, content } of boxesIn(traf)) {
    if (type !== 'trun') continue;
    const run = content.readUInt32BE(0) & 0xffffff;
    const count = content.readUInt32BE(4);
    if (!(run & 0x100)) {
      units += count * usual;
      continue;
    }
    const first = 8 + (run & 1 ? 4 : 0) + (run & 4 ? 4 : 0);
    const step = 4 * [0x100, 0x200, 0x400, 0x800].filter((flag) => run & flag).length;
    for (let at = first; at + 4 <= content.length; at += step) units += content.readUInt32BE(at);
  }
  return units / (scales.get(tfhd.readUInt32BE(4)) || 1);
}

/**
 * Cuts a film that comes in pieces of any length (fragmented MP4, as browsers record it) into what players of streams
 * fetch one by one.
 */
export function readFragments(): (piece: Uint8Array) => (Header | Fragment)[] {
  let rest: Buffer = Buffer.alloc(0);
  let scales: ReadonlyMap<number, number> = new Map();
  let begun: Buffer[] = [];
  let seconds = 0;
  return (piece) => {
    rest = Buffer.concat([rest, piece]);
    const found: (Header | Fragment)[] = [];
    for (let box = nextBox(rest); box; box = nextBox(rest)) {
      const { type, bytes, content } = box;
      rest = rest.subarray(bytes.length);
      if (type === 'ftyp') begun = [bytes];
      else if (type === 'moov') {
        scales = timeScales(content);
        found.push({ kind: 'header', bytes: Buffer.concat([...begun, bytes]) });
        begun = [];
      } else if (type === 'moof') {
        begun = [bytes];
        const tracks = [...boxesIn(content)].filter((inner) => inner.type === 'traf');
        seconds = Math.max(0, ...tracks.map((traf) => secondsOf(traf.content, scales)));
      } else if (type === 'mdat' && begun.length > 0) {
        found.push({ kind: 'fragment', bytes: Buffer.concat([...begun, bytes]), seconds });
        begun = [];
      }
    }
    return found;
  };
}
