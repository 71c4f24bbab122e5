import { ToneHelper } from './ToneHelper';

const TONE_SECONDS = 2;
const SILENCE_SECONDS = 4;
const PEAK = 0.3;

interface Sounds {
  /** Two seconds of tone. */
  readonly tone: string;
  /** The tone and the silence after it, to be repeated. */
  readonly ring: string;
}

function makeSounds(): Sounds {
  const pair = ToneHelper.sum(ToneHelper.tone(440, TONE_SECONDS), ToneHelper.tone(480, TONE_SECONDS));
  const tone = new ToneHelper(pair).normalize(PEAK);
  const ring = new ToneHelper(tone.tone_array).concat(ToneHelper.silence(SILENCE_SECONDS));
  return {
    tone: tone.convert255().makeWaveFile().dataURI,
    ring: ring.convert255().makeWaveFile().dataURI,
  };
}

let sounds: Sounds | undefined;
const made = (): Sounds => {
  sounds ??= makeSounds();
  return sounds;
};

/** The sound of a phone that rings at the other end. It is made once, when it is first needed. */
export const RingbackTone = {
  /** Makes the sounds ahead of time. */
  init: (): void => void made(),
  /** One tone, for trying a speaker. */
  getURI: (): string => made().tone,
  /** Rings until `pause`. */
  play: (): Promise<boolean> => ToneHelper.play(made().ring, 1, true),
  pause: (): Promise<void> => ToneHelper.pause(),
};
