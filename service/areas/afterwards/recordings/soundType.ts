import { open } from 'node:fs/promises';
import { isSoundStart, START_BYTES } from '../../../../src/podcasts/episodes/isSound';
import { perService } from '../../../ground/perService';
import type { Service } from '../../../ground/service';

/** The length of a large file is known when all of it was read. */
const LONGEST_LOOK_MS = 90_000;

/** What tells how long a sound plays. */
export const soundTools = perService(({ workshop }: Pick<Service, 'cable' | 'workshop'>) =>
  workshop.tools<typeof import('./soundLength')>(
    new URL('./soundLength.ts', import.meta.url),
    LONGEST_LOOK_MS,
  ),
);

/** What a file may be by its first bytes; nothing where players would stay silent. */
export async function soundType(path: string): Promise<'audio/mpeg' | 'audio/mp4' | undefined> {
  const file = await open(path);
  try {
    const { buffer, bytesRead } = await file.read(Buffer.alloc(START_BYTES), 0, START_BYTES, 0);
    const start = buffer.subarray(0, bytesRead);
    if (start.toString('latin1', 4, 8) === 'ftyp') return 'audio/mp4';
    return isSoundStart(start) ? 'audio/mpeg' : undefined;
  } finally {
    await file.close();
  }
}
