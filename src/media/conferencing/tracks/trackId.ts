/** A number that no other track has: it stands where streams are told apart by their SSRC. */
export function newTrackId(): number {
  return crypto.getRandomValues(new Uint32Array(1))[0]!;
}
