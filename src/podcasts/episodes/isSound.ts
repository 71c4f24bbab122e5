/** How files begin that aren't MP3s, whatever they are called: pictures, documents, and other sound and film. */
const OTHERS = [
  '\x89PNG',
  '\xff\xd8\xff',
  'GIF8',
  '%PDF',
  'PK\x03\x04',
  'RIFF',
  'OggS',
  'fLaC',
  '\x1aE\xdf\xa3',
];

/** Servers answer with a page, or a word in braces, where a sound was before. */
const TEXT = /^(\xef\xbb\xbf)?\s*[<{]/;

/** Whether what begins with these bytes may be an MP3; the service asks this too. */
export function isSoundStart(bytes: Uint8Array): boolean {
  const start = String.fromCharCode(...bytes);
  const isOther = OTHERS.some((other) => start.startsWith(other)) || start.slice(4, 8) === 'ftyp';
  return start !== '' && !isOther && !TEXT.test(start);
}
export const START_BYTES = 12;

/** Whether a file that is called an MP3 may be one: listeners would meet a player that stays silent. */
export async function isSound(file: File): Promise<boolean> {
  try {
    return isSoundStart(new Uint8Array(await file.slice(0, START_BYTES).arrayBuffer()));
  } catch {
    // moved away meanwhile: sending it says so
    return true;
  }
}
