/** The mean score of the last moments from which on it is speech. */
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
