import { statfsSync } from 'node:fs';

/** Stays free for what calls and sign-ins write, so that nothing which people were told gets lost on a full disk. */
export const LEAST_ROOM = 16 * 1024 * 1024;

export const disk = {
  /** How many bytes there is room for. Some file systems of networks can't say. */
  free(folder: string): number {
    const { bavail, bsize, blocks } = statfsSync(folder);
    return blocks > 0 ? bavail * bsize : Number.POSITIVE_INFINITY;
  },
};
