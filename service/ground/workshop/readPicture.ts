import { readFile } from 'node:fs/promises';
import Vips from 'wasm-vips';

// Runs in the workshop, as all that opens strangers' files.

export interface PictureSize {
  readonly width: number;
  readonly height: number;
}

/** The kinds that people may send, as the library calls what reads them. Others are no pictures here. */
const KNOWN = /^(png|jpeg|gif|webp)load/;

type Library = Awaited<ReturnType<typeof Vips>>;
let library: Promise<Library> | undefined;
async function load(): Promise<Library> {
  const vips = await Vips({ dynamicLibraries: [] });
  // one picture takes one processor, and nothing is kept of it
  vips.concurrency(1);
  vips.Cache.max(0);
  return vips;
}

/** A JPEG of pixels that have red, green, blue and nothing to see through. */
export async function photograph(pixels: Uint8Array, width: number, height: number): Promise<Uint8Array> {
  library ??= load();
  const { Image, BandFormat } = await library;
  const all = Image.newFromMemory(pixels, width, height, 4, BandFormat.uchar);
  const opaque = all.extractBand(0, { n: 3 });
  try {
    return opaque.writeToBuffer('.jpg[Q=85]');
  } finally {
    for (const done of [opaque, all]) done.delete();
  }
}

async function open(file: string | Uint8Array) {
  library ??= load();
  const vips = await library;
  const bytes = typeof file === 'string' ? await readFile(file) : file;
  const picture = vips.Image.newFromBuffer(bytes);
  const kind = KNOWN.exec(picture.getString('vips-loader'))?.[1];
  const upright = picture.autorot();
  const size = { width: upright.width, height: upright.height };
  for (const done of [upright, picture]) done.delete();
  if (!kind) throw new Error('This is no picture.');
  /** Makes the picture smaller where a side is longer than `longest` pixels, in the format that the ending names. */
  const shrink = (longest: number, ending: string) => {
    const small = vips.Image.thumbnailBuffer(bytes, longest, { height: longest, size: 'down' });
    try {
      return small.writeToBuffer(ending);
    } finally {
      small.delete();
    }
  };
  return { kind, size, shrink };
}

/** A picture's size as it is seen: cameras are held upright too. */
export const measure = async (path: string): Promise<PictureSize> => (await open(path)).size;

/** The picture with `longest` pixels on its longer side, as a WebP. */
export const draw = async (path: string, longest: number): Promise<Uint8Array> =>
  (await open(path)).shrink(longest, '.webp[Q=82,effort=2]');

/**
 * The same picture, made smaller where it has more than `longest` pixels on a side; nothing where it has less than
 * `shortest` on one.
 */
export async function fit(bytes: Uint8Array, longest: number, shortest = 1): Promise<Uint8Array | undefined> {
  const { kind, size, shrink } = await open(bytes);
  if (Math.min(size.width, size.height) < shortest) return undefined;
  if (Math.max(size.width, size.height) <= longest) return bytes;
  return shrink(longest, kind === 'jpeg' ? '.jpg' : '.png');
}
