import { SPEECH } from './loudness';

/** Turns a row of loudness values into reports: while somebody speaks, and once when they stop. */
export class SpeechReports {
  #speaking = false;

  next(loud: number): number | undefined {
    const speaks = loud >= SPEECH;
    const ended = this.#speaking && !speaks;
    this.#speaking = speaks;
    if (speaks) return Math.round(loud * 100) / 100;
    return ended ? 0 : undefined;
  }
}
