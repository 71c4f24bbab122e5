import { readFile } from 'node:fs/promises';
import { disableTypes, imageSize, types } from 'image-size';
import type { PageSize } from './readPages';

// Runs in the workshop, as all that opens strangers' files.

/** It goes by the bytes, and a file's name promises one of these. */
const KNOWN = ['png', 'jpg', 'gif', 'webp'];
disableTypes(types.filter((type) => !KNOWN.includes(type)));

/** A picture's size as it is seen. */
export async function measure(path: string): Promise<PageSize> {
  const { width, height, orientation = 1 } = imageSize(await readFile(path));
  // From 5 on the camera was held upright.
  return orientation < 5 ? { width, height } : { width: height, height: width };
}
