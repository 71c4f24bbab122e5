/*
 * Runs `draw` through a real workshop on a PDF made on the spot, and checks with a second decoder
 * that a photograph comes back as a JPEG of the right size and colours. Random noise hardly
 * compresses, which pushes the PNG past the limit where `draw` changes to JPEG.
 */
import { randomFillSync } from 'node:crypto';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import PdfDocument from 'pdfkit';
import { PNG } from 'pngjs';
import { expect, test } from 'vitest';
import Vips from 'wasm-vips';
import { Workshop } from '../../../../ground/workshop/Workshop';

test('a page that is a photograph is drawn as one, in its own colours', async () => {
  const photo = new PNG({ width: 600, height: 800 });
  randomFillSync(photo.data);
  // much red, some green, no blue
  for (let at = 0; at < photo.data.length; at += 4) {
    // Red lies between 192 and 255 and green between 0 and 63, so their averages are near 223 and
    // 31. Swapped channels would fail the bounds below, which leave room for what JPEG loses.
    photo.data[at]! |= 0xc0;
    photo.data[at + 1]! &= 0x3f;
    photo.data[at + 2] = 0;
    photo.data[at + 3] = 255;
  }
  const paper = new PdfDocument({ size: [600, 800], margin: 0 });
  paper.image(PNG.sync.write(photo), 0, 0).end();
  const folder = mkdtempSync(join(tmpdir(), 'velmora-pages-'));
  const path = join(folder, 'photo.pdf');
  const workshop = new Workshop();
  try {
    writeFileSync(path, await buffer(paper));
    const pages = workshop.tools<typeof import('./readPages')>(new URL('./readPages.ts', import.meta.url));
    const vips = await Vips({ dynamicLibraries: [] });
    const page = vips.Image.newFromBuffer(await pages('somebody', 'draw', path, 0, 1600));
    expect([page.getString('vips-loader'), page.width, page.height]).toEqual(['jpegload_buffer', 1200, 1600]);
    const [red, green, blue] = [0, 1, 2].map((band) => page.extractBand(band).avg());
    expect([red! > 200, green! > 20 && green! < 50, blue! < 20]).toEqual([true, true, true]);
  } finally {
    workshop.close();
    rmSync(folder, { recursive: true });
  }
});
