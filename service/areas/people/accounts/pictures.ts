import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';

const MOST_BYTES = 10 * 1024 * 1024;
/** How each kind of picture begins, whatever its name says. */
const KINDS: readonly [ending: string, start: string][] = [
  ['.png', '89504e470d0a1a0a'],
  ['.jpg', 'ffd8ff'],
  ['.gif', '47494638'],
];

/** Keeps an uploaded picture and gives its key; nothing when it is none that browsers show. */
export async function keepPicture(
  { files }: Pick<Service, 'files'>,
  bytes: Buffer,
): Promise<string | undefined> {
  if (bytes.length > MOST_BYTES) throw new Refusal(422, { picture: ['The picture is larger than 10 MB.'] });
  const kind = KINDS.find(([, start]) => bytes.subarray(0, 8).toString('hex').startsWith(start));
  if (!kind) return undefined;
  const key = files.newKey(`picture${kind[0]}`);
  await files.write(key, bytes);
  return key;
}

const isOurs = (key: string) => key.startsWith('/');

/** Where a picture can be seen. The demo's portraits lie among the client's own files. */
export const pictureAddress = ({ files }: Pick<Service, 'files'>, key: string | null | undefined) =>
  key ? (isOurs(key) ? key : files.address(key)) : null;

export async function removePicture({ files }: Pick<Service, 'files'>, key: string | null): Promise<void> {
  if (key && !isOurs(key)) await files.delete(key);
}
