import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';

const MOST_BYTES = 10 * 1024 * 1024;
/** How each kind of picture begins, whatever its name says. */
const KINDS: readonly [ending: string, start: string][] = [
  ['.png', '89504e470d0a1a0a'],
  ['.jpg', 'ffd8ff'],
  ['.gif', '47494638'],
];

/** A picture that everybody sees needs no more pixels on a side: a small file can have enough to fill their memory. */
const LONGEST = 1024;

/**
 * Keeps an uploaded picture and gives its key; nothing when it is none that browsers show. `share` is whose it is
 * (`shareOf`).
 */
export async function keepPicture(
  { files, workshop }: Pick<Service, 'files' | 'workshop'>,
  share: string,
  bytes: Buffer,
  { longest = LONGEST, shortest = 1 } = {},
): Promise<string | undefined> {
  if (bytes.length > MOST_BYTES) throw new Refusal(422, { picture: ['The picture is larger than 10 MB.'] });
  const kind = KINDS.find(([, start]) => bytes.subarray(0, 8).toString('hex').startsWith(start));
  if (!kind) return undefined;
  let picture: Uint8Array | undefined;
  try {
    picture = await workshop.pictures(share, 'fit', bytes, longest, shortest);
  } catch {
    return undefined;
  }
  if (!picture)
    throw new Refusal(422, { picture: [`The picture has less than ${shortest} pixels on a side.`] });
  // a large one that moved stands still now
  const isStill = picture.length !== bytes.length && kind[0] === '.gif';
  const key = files.newKey(`picture${isStill ? '.png' : kind[0]}`);
  await files.write(key, picture);
  return key;
}

const isOurs = (key: string) => key.startsWith('/');

/** Where a picture can be seen. The demo's portraits lie among the client's own files. */
export const pictureAddress = ({ files }: Pick<Service, 'files'>, key: string | null | undefined) =>
  key ? (isOurs(key) ? key : files.address(key)) : null;

export async function removePicture({ files }: Pick<Service, 'files'>, key: string | null): Promise<void> {
  if (key && !isOurs(key)) await files.delete(key);
}
