/** A phrase that was said without a break. While the speaker goes on, it comes again and again, each time with more. */
export interface Phrase {
  readonly id: string;
  readonly samples: Float32Array;
  /** Milliseconds since the epoch. */
  readonly from: number;
  readonly to: number;
  readonly isFinal: boolean;
}

/** What speech recognition takes. */
export const SAMPLE_RATE = 16_000;

const samplesIn = (ms: number) => (ms * SAMPLE_RATE) / 1_000;
/** How much before the first loud sound belongs to the words: they begin softly. */
const LEAD = samplesIn(300);
/** A longer silence ends the phrase. */
const PAUSE = samplesIn(700);
/** The longest phrase: what is said after it goes on in the next one. */
const LONGEST = samplesIn(15_000);
/** Less than this was a cough. */
const SHORTEST_VOICE = samplesIn(100);
const INTERIM = samplesIn(1_500);
const LOUD = 0.01;

const loudness = (samples: Float32Array) =>
  Math.sqrt(samples.reduce((sum, sample) => sum + sample * sample, 0) / samples.length);

/** Cuts the sound of one person into phrases, and leaves out the silence between them. */
export class PhraseCutter {
  readonly #speaker: string;
  readonly #tell: (phrase: Phrase) => void;
  #parts: Float32Array[] = [];
  #length = 0;
  /** How much of the phrase was loud. */
  #voice = 0;
  #silence = 0;
  #toldAt = 0;
  #isSpeaking = false;
  #count = 0;

  constructor(speaker: string, tell: (phrase: Phrase) => void) {
    this.#speaker = speaker;
    this.#tell = tell;
  }

  /** The next samples, of about 10 ms; `now` is when the last of them was heard. */
  take(samples: Float32Array, now = Date.now()): void {
    const isLoud = loudness(samples) > LOUD;
    this.#parts.push(samples);
    this.#length += samples.length;
    if (!this.#isSpeaking && !isLoud) {
      while (this.#length - this.#parts[0]!.length > LEAD) this.#length -= this.#parts.shift()!.length;
      return;
    }
    this.#isSpeaking = true;
    this.#voice += isLoud ? samples.length : 0;
    this.#silence = isLoud ? 0 : this.#silence + samples.length;
    if (this.#silence >= PAUSE || this.#length >= LONGEST) this.end(now);
    else if (this.#length - this.#toldAt >= INTERIM) this.#report(now, false);
  }

  /** Whatever was said so far is all. */
  end(now = Date.now()): void {
    if (this.#isSpeaking) this.#report(now, true);
    this.#parts = [];
    this.#length = this.#voice = this.#silence = this.#toldAt = 0;
    this.#isSpeaking = false;
    this.#count += 1;
  }

  #report(now: number, isFinal: boolean): void {
    this.#toldAt = this.#length;
    if (this.#voice < SHORTEST_VOICE) return;
    const samples = new Float32Array(this.#length);
    let at = 0;
    for (const part of this.#parts) {
      samples.set(part, at);
      at += part.length;
    }
    const from = now - (this.#length * 1_000) / SAMPLE_RATE;
    this.#tell({ id: `${this.#speaker}-${this.#count}`, samples, from, to: now, isFinal });
  }
}
