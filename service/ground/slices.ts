const BYTES = 64 * 1024;

/** Many bytes, a few at a time: what somebody hasn't taken yet isn't sent, and counts for nothing they leave unread. */
export function* slices(bytes: Buffer): Generator<Buffer> {
  for (let at = 0; at < bytes.length; at += BYTES) yield bytes.subarray(at, at + BYTES);
}
