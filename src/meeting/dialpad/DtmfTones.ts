import { ToneHelper } from '@/media/screens';
import { KEYS } from './keys';

/** Each key sounds as two tones at once: one of its row, one of its column. */
const ROWS = [697, 770, 852, 941];
const COLUMNS = [1209, 1336, 1477];
const TONE_SECONDS = 0.25;
const SILENCE_SECONDS = 0.1;
const PEAK = 0.3;
const VOLUME = 0.5;

const sounds = new Map<string, string>();
let latest: Promise<unknown> = Promise.resolve();

function makeSound(row: number, column: number): string {
  const pair = ToneHelper.sum(ToneHelper.tone(row, TONE_SECONDS), ToneHelper.tone(column, TONE_SECONDS));
  const tone = new ToneHelper(pair).concat(ToneHelper.silence(SILENCE_SECONDS)).normalize(PEAK);
  return tone.convert255().makeWaveFile().dataURI;
}

/** The sounds of a telephone's keys. They are made once, when they are first needed. */
export const DtmfTones = {
  init(): void {
    if (sounds.size > 0) return;
    for (const [row, keys] of KEYS.entries())
      for (const [column, { digit }] of keys.entries())
        sounds.set(digit, makeSound(ROWS[row]!, COLUMNS[column]!));
  },
  /** After those before it have begun: a quick second press cuts the first short. */
  play(digit: string): void {
    const sound = sounds.get(digit);
    if (sound) latest = latest.then(() => ToneHelper.play(sound, VOLUME));
  },
};
