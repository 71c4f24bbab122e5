/** A voice gains and loses two thirds of its weight in this time. */
const MEMORY_MS = 500;
/** A report speaks for no more than this. */
const REPORT_MS = 250;
/** Below this weight nobody takes the floor. */
const LEAST_WEIGHT = 0.3;
/** Whoever takes the floor from a speaker must outweigh them by this factor. */
const LEAD = 1.3;
/** The floor stays with a speaker at least this long. */
const HOLD_MS = 1_000;
const REMEMBERED = 5;

export interface SpeakerChange {
  endpoint: string;
  previous: string[];
  timestamp: number;
}

/**
 * Finds who has the floor, from the levels that endpoints report while they speak. A voice gains weight over time,
 * so that neither a cough nor an "mhm" moves the picture. Costs nothing while nobody reports.
 */
export class DominantSpeaker {
  private readonly voices = new Map<string, { weight: number; at: number }>();
  private readonly now: () => number;
  private since = Number.NEGATIVE_INFINITY;
  /** The speaker first, then those before. */
  private speakers: string[] = [];

  constructor(now = Date.now) {
    this.now = now;
  }

  /** Takes a level from 0 to 1, and gives the change when it moves the floor. */
  report(endpoint: string, level: number): SpeakerChange | undefined {
    const now = this.now();
    const counted = Math.min(now - (this.voices.get(endpoint)?.at ?? now - REPORT_MS), REPORT_MS);
    const weight = this.weightOf(endpoint, now) + level * (1 - Math.exp(-counted / MEMORY_MS));
    this.voices.set(endpoint, { weight, at: now });

    const [speaker] = this.speakers;
    if (endpoint === speaker || weight < LEAST_WEIGHT) return undefined;
    if (speaker && (now - this.since < HOLD_MS || weight < LEAD * this.weightOf(speaker, now)))
      return undefined;
    const previous = this.speakers.filter((id) => id !== endpoint).slice(0, REMEMBERED);
    this.speakers = [endpoint, ...previous];
    this.since = now;
    return { endpoint, previous, timestamp: now };
  }

  forget(endpoint: string) {
    this.voices.delete(endpoint);
    if (this.speakers[0] === endpoint) this.since = Number.NEGATIVE_INFINITY;
    this.speakers = this.speakers.filter((id) => id !== endpoint);
  }

  private weightOf(endpoint: string, now: number) {
    const voice = this.voices.get(endpoint);
    return voice ? voice.weight * Math.exp((voice.at - now) / MEMORY_MS) : 0;
  }
}
