import { createReadStream } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import { parseBuffer, parseStream } from 'music-metadata';

// Runs in the workshop, as all that opens strangers' files.

/** What fits into the memory at once is read far quicker. */
const AT_ONCE = 400 * 1024 * 1024;

/** How many seconds a sound of this type plays; nothing where it doesn't say. */
export async function soundLength(path: string, mimeType: string): Promise<number | undefined> {
  const { size } = await stat(path);
  const file = { mimeType, size, path };
  const options = { duration: true, skipCovers: true };
  const { format } =
    size > AT_ONCE
      ? await parseStream(createReadStream(path, { highWaterMark: 1024 * 1024 }), file, options)
      : await parseBuffer(await readFile(path), file, options);
  return format.duration;
}
