/**
 * The text of a file from anywhere: spreadsheets begin their "Unicode text" with a mark, older programs write in the
 * letters of their country. A `part` of a file may end within a letter.
 */
export function decodeText(bytes: Uint8Array, { isPart = false } = {}): string {
  const [first, second] = bytes;
  const options = { stream: isPart };
  if (first === 0xff && second === 0xfe) return new TextDecoder('utf-16le').decode(bytes, options);
  if (first === 0xfe && second === 0xff) return new TextDecoder('utf-16be').decode(bytes, options);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes, options);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes, options);
  }
}
