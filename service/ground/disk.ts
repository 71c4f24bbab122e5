import { statfsSync } from 'node:fs';
import { Refusal } from './Refusal';

/** Stays free for what calls and sign-ins write, so that nothing which people were told gets lost on a full disk. */
export const LEAST_ROOM = 16 * 1024 * 1024;

export const disk = {
  /** How many bytes there is room for. Some file systems of networks can't say. */
  free(folder: string): number {
    const { bavail, bsize, blocks } = statfsSync(folder);
    return blocks > 0 ? bavail * bsize : Number.POSITIVE_INFINITY;
  },
};

/** Whether something failed for want of room, in a file or in the database. */
export const isDiskFull = (error: unknown) => {
  const { code, errcode } = error as { code?: string; errcode?: number };
  return code === 'ENOSPC' || errcode === 13;
};

/** Refuses what the disk has no room for. */
export function checkDisk(folder: string, bytes: number): void {
  if (disk.free(folder) < LEAST_ROOM + bytes)
    throw new Refusal(409, 'This server has no room left to save anything. Please try again later.');
}
