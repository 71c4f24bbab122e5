/*
 * Answers questions about one PDF inside a worker thread. The library and the document at
 * `workerData.path` are loaded before the listener is added, so a file that can't be opened ends
 * the thread with an error instead of an answer. After that each message is either a page to draw
 * or a request for all sizes, and gets one reply with `answer` or `error`.
 */
import { readFile } from 'node:fs/promises';
import { parentPort, workerData } from 'node:worker_threads';
import { PDFiumLibrary } from '@hyzyla/pdfium';
import jpeg from 'jpeg-js';
import { PNG } from 'pngjs';

/** A page that is larger as a PNG is a photograph or a scan. */
const LARGEST_PNG = 700_000;

const library = await PDFiumLibrary.init();
const document = await library.loadDocument(await readFile(workerData.path));

function measure() {
  const count = document.getPageCount();
  if (count > workerData.mostPages) throw new Error(`${count} pages are too many.`);
  return Array.from({ length: count }, (_, index) => {
    const { originalWidth, originalHeight } = document.getPage(index).getOriginalSize();
    return { width: Math.max(1, Math.round(originalWidth)), height: Math.max(1, Math.round(originalHeight)) };
  });
}

async function draw({ page, longest }) {
  const sheet = document.getPage(page);
  const { originalWidth, originalHeight } = sheet.getOriginalSize();
  // A page of 600 by 800 points with `longest` 1600 gets scale 2 and becomes 1200 by 1600. The 1
  // keeps an empty page from dividing by zero.
  const scale = longest / Math.max(originalWidth, originalHeight, 1);
  const side = (length) => Math.max(1, Math.round(length * scale));
  const { width, height, data } = await sheet.render({
    width: side(originalWidth),
    height: side(originalHeight),
    render: async (picture) => picture.data,
  });
  const pixels = Buffer.from(data.buffer, data.byteOffset, data.byteLength);
  const png = PNG.sync.write({ width, height, data: pixels }, { colorType: 2, deflateLevel: 4 });
  return png.length > LARGEST_PNG ? jpeg.encode({ width, height, data: pixels }, 85).data : png;
}

parentPort.on('message', async (question) => {
  try {
    parentPort.postMessage({ answer: await (question.longest ? draw(question) : measure()) });
  } catch (error) {
    parentPort.postMessage({ error: String(error) });
  }
});
