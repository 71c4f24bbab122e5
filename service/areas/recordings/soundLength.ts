import { parseFile } from 'music-metadata';

/** How many seconds a sound file plays; nothing where it doesn't say. It is read piece by piece, however long it is. */
export async function soundLength(path: string): Promise<number | undefined> {
  try {
    const { format } = await parseFile(path, { duration: true, skipCovers: true });
    return format.duration;
  } catch {
    return undefined;
  }
}
