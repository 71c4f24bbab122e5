/** How the sounds begin that callers can be played: tagged MP3, bare MP3, WAV. */
const STARTS: readonly [ending: string, is: (bytes: Buffer) => boolean][] = [
  ['.mp3', (bytes) => bytes.toString('latin1', 0, 3) === 'ID3'],
  ['.mp3', (bytes) => bytes[0] === 0xff && (bytes[1]! & 0xe0) === 0xe0],
  [
    '.wav',
    (bytes) => bytes.toString('latin1', 0, 4) === 'RIFF' && bytes.toString('latin1', 8, 12) === 'WAVE',
  ],
];

/** What the file is, whatever its name says; nothing when it is no sound that is taken. */
export const soundEnding = (bytes: Buffer): string | undefined =>
  bytes.length > 44 ? STARTS.find(([, is]) => is(bytes))?.[0] : undefined;
