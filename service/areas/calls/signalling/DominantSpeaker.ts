/** A voice gains and loses two thirds of its weight in this time. */
const MEMORY_MS = 500;
/** A report speaks for the time since the last one, but for no more than this; the first one for the shorter. */
const REPORT_MS = { first: 250, next: 1_200 };
/** How long participants have to speak before they take the floor. */
const SPEECH_MS = 400;
/** The factor by which a new speaker must outweigh the one who has the floor. */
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
  /** `since`: when the speech under way began. */
  private readonly voices = new Map<string, { weight: number; at: number; since: number | undefined }>();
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
    const last = this.voices.get(endpoint);
    const counted = last?.since === undefined ? REPORT_MS.first : Math.min(now - last.at, REPORT_MS.next);
    const weight = this.weightOf(endpoint, now) + level * (1 - Math.exp(-counted / MEMORY_MS));
    const since = level > 0 ? (last?.since ?? now) : undefined;
    this.voices.set(endpoint, { weight, at: now, since });

    const [speaker] = this.speakers;
    if (endpoint === speaker || since === undefined || now - since < SPEECH_MS) return undefined;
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
