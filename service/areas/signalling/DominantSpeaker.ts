/** How fast a voice gains and loses weight, in ms. */
const MEMORY_MS = 500;
/** What counts as speech at all. */
const LEAST_WEIGHT = 0.02;
/** Who takes over must be this much heavier than who has the floor. */
const LEAD = 1.5;
/** The floor stays with a speaker at least this long. */
const HOLD_MS = 1_000;
const REMEMBERED_SPEAKERS = 5;

export interface SpeakerChange {
  endpoint: string;
  previous: string[];
  timestamp: number;
}

/**
 * Finds who has the floor from the levels that endpoints report while they speak. Each level counts for the time
 * since the last one, so that a cough or a slammed door doesn't move the picture.
 */
export class DominantSpeaker {
  private readonly voices = new Map<string, { weight: number; at: number }>();
  private readonly now: () => number;
  private speaker: string | undefined;
  private since = 0;
  private previous: string[] = [];

  constructor(now = Date.now) {
    this.now = now;
  }

  /** Takes one report of a level from 0 to 1. Gives the change when it moves the floor. */
  report(endpoint: string, level: number): SpeakerChange | undefined {
    const now = this.now();
    const voice = this.voices.get(endpoint) ?? { weight: 0, at: now };
    // after a pause, a report tells of the last moment only
    const kept = Math.exp(-Math.min(now - voice.at, MEMORY_MS / 2) / MEMORY_MS);
    const weight = this.weightOf(endpoint) * (now - voice.at > MEMORY_MS ? 1 : 1) * kept + level * (1 - kept);
    this.voices.set(endpoint, { weight, at: now });
    return this.decide(endpoint, weight, now);
  }

  forget(endpoint: string) {
    this.voices.delete(endpoint);
    this.previous = this.previous.filter((id) => id !== endpoint);
    if (this.speaker === endpoint) this.speaker = undefined;
  }
}
