/** How loud speech is between silence and shouting, 0 to 1, from the amplitude. */
export function loudness(amplitude: number): number {
  const decibels = 20 * Math.log10(Math.max(amplitude, 1e-6));
  return Math.min(1, Math.max(0, (decibels + 60) / 50));
}

export function amplitudeOf(samples: Float32Array): number {
  let sum = 0;
  for (const sample of samples) sum += sample * sample;
  return Math.sqrt(sum / samples.length);
}

/** Speech starts here: below are breath and fans. */
const SPEECH = 0.3;

/** Turns a row of loudness values into reports: while somebody speaks, and once when they stop. */
export class SpeechReports {
  #speaking = false;

  next(level: number): number | undefined {
    const speaks = level >= SPEECH;
    const ended = this.#speaking && !speaks;
    this.#speaking = speaks;
    if (speaks) return Math.round(level * 100) / 100;
    return ended ? 0 : undefined;
  }
}

/** So much of the last moments must be speech. */
const SURE = 0.6;
const MOMENTS = 5;

/** Notices speech into a muted microphone: once, until it is told to start over. */
export class SpeechDetector {
  #scores: number[] = [];
  #told = false;

  /** Takes the probability of speech in the last moment. True: say so now. */
  next(score: number): boolean {
    this.#scores = [...this.#scores, score].slice(-MOMENTS);
    const mean = this.#scores.reduce((sum, value) => sum + value, 0) / MOMENTS;
    if (this.#told || mean < SURE) return false;
    this.#told = true;
    return true;
  }

  reset(): void {
    this.#scores = [];
    this.#told = false;
  }
}
