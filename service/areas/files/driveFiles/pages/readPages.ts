import { readFile } from 'node:fs/promises';
import { type PDFiumDocument, PDFiumLibrary } from '@hyzyla/pdfium';
import { PNG } from 'pngjs';
import { type PictureSize, photograph } from '../../../../ground/workshop/readPicture';

// Runs in the workshop: nobody knows what is in a stranger's document.

const MOST_PAGES = 1_000;
/** A page that is larger as a PNG is a photograph or a scan. */
const LARGEST_PNG = 700_000;

let library: PDFiumLibrary | undefined;
/** The document that was read last: it stays open for its next page. */
let held: { readonly path: string; readonly document: PDFiumDocument } | undefined;

async function open(path: string): Promise<PDFiumDocument> {
  if (held?.path === path) return held.document;
  held?.document.destroy();
  held = undefined;
  library ??= await PDFiumLibrary.init();
  held = { path, document: await library.loadDocument(await readFile(path)) };
  return held.document;
}

/** The size of every page, in points. Fails for what is no readable PDF. */
export async function measure(path: string): Promise<PictureSize[]> {
  const document = await open(path);
  const count = document.getPageCount();
  if (count > MOST_PAGES) throw new Error(`${count} pages are too many.`);
  return Array.from({ length: count }, (_, index) => {
    const { originalWidth, originalHeight } = document.getPage(index).getOriginalSize();
    return { width: Math.max(1, Math.round(originalWidth)), height: Math.max(1, Math.round(originalHeight)) };
  });
}

/** A page, counted from 0, as a picture whose longer side has `longest` pixels. */
export async function draw(path: string, page: number, longest: number): Promise<Uint8Array> {
  const sheet = (await open(path)).getPage(page);
  const { originalWidth, originalHeight } = sheet.getOriginalSize();
  const scale = longest / Math.max(originalWidth, originalHeight, 1);
  const side = (length: number) => Math.max(1, Math.round(length * scale));
  const { width, height, data } = await sheet.render({
    width: side(originalWidth),
    height: side(originalHeight),
    render: async (picture) => picture.data,
  });
  const pixels = Buffer.from(data.buffer, data.byteOffset, data.byteLength);
  const png = PNG.sync.write({ width, height, data: pixels } as PNG, { colorType: 2, deflateLevel: 4 });
  return png.length > LARGEST_PNG ? photograph(pixels, width, height) : png;
}
