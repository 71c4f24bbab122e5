import { open } from 'node:fs/promises';
import { parseFile } from 'music-metadata';
import { isSoundStart, START_BYTES } from '../../../../src/podcasts/episodes/isSound';

/** How many seconds a sound file plays; nothing where it doesn't say. It is read piece by piece, however long it is. */
export async function soundLength(path: string): Promise<number | undefined> {
  try {
    const { format } = await parseFile(path, { duration: true, skipCovers: true });
    return format.duration;
  } catch {
    return undefined;
  }
}

/** Whether a file that somebody brought begins as an MP3 may: the page has looked already, other callers haven't. */
export async function mayBeSound(path: string): Promise<boolean> {
  const file = await open(path);
  try {
    const { buffer, bytesRead } = await file.read(Buffer.alloc(START_BYTES), 0, START_BYTES, 0);
    return isSoundStart(buffer.subarray(0, bytesRead));
  } finally {
    await file.close();
  }
}
