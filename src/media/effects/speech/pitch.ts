/** How many samples are taken as one: voices are low, and it saves most of the work. */
const STEP = 4;
/** The repetition of a voice, from 400 Hz down to 70 Hz, in such steps of 48,000 Hz. */
const SHORTEST = 30;
const LONGEST = 170;

/** How much the sound is like itself some steps later: 1 the same, 0 nothing in common. */
function likeness(sound: Float32Array, lag: number): number {
  let both = 0;
  let first = 0;
  let second = 0;
  for (let i = 0; i + lag < sound.length; i += 1) {
    const [a, b] = [sound[i]!, sound[i + lag]!];
    both += a * b;
    first += a * a;
    second += b * b;
  }
  return first && second ? both / Math.sqrt(first * second) : 0;
}

/** Vowels repeat themselves at the pitch of a voice; keys, fans and paper don't. Gives 0 to 1. */
export function pitchOf(frame: Float32Array): number {
  const sound = new Float32Array(Math.floor(frame.length / STEP));
  for (let i = 0; i < sound.length; i += 1)
    for (let j = 0; j < STEP; j += 1) sound[i]! += frame[i * STEP + j]! / STEP;
  let best = 0;
  let [before, now] = [likeness(sound, SHORTEST - 1), likeness(sound, SHORTEST)];
  for (let lag = SHORTEST; lag <= LONGEST; lag += 1) {
    const next = likeness(sound, lag + 1);
    // a hum deeper than any voice changes slowly: it is like itself soon after, but has no peak there
    if (now > before && now >= next) best = Math.max(best, now);
    [before, now] = [now, next];
  }
  return best;
}
