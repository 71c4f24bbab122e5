import { statfsSync } from 'node:fs';

export const disk = {
  /** How many bytes there is room for. Some file systems of networks can't say. */
  free(folder: string): number {
    const { bavail, bsize, blocks } = statfsSync(folder);
    return blocks > 0 ? bavail * bsize : Number.POSITIVE_INFINITY;
  },
};
