import type { ParticipantRecord } from '../participants';

type Ids = readonly number[];

const SILENT_MS = 60_000;
const SETTLED_MS = 10_000;
const MOST = 3;

/** The few who are shown beside a presentation: who speaks, and who spoke in the last minute. */
export class SpeakersBeside {
  #shown: Ids = [];
  readonly #checks = new Map<number, ReturnType<typeof setTimeout>>();
  readonly #now: () => number;
  readonly #recheck: () => void;

  /** `recheck` is called when somebody's time may be up. */
  constructor(recheck: () => void, now = Date.now) {
    this.#recheck = recheck;
    this.#now = now;
  }

  /** The same list for as long as the same people are in it. */
  get(
    presenterId: number | undefined,
    recentSpeakers: Ids,
    places: number,
    record: (id: number) => ParticipantRecord | undefined,
  ): Ids {
    if (presenterId === undefined) {
      if (this.#shown.length > 0) this.#shown = [];
      return this.#shown;
    }
    const speaking = this.#choose(recentSpeakers, Math.max(1, Math.min(MOST, places)), record);
    const next = this.#inPlace(speaking.length > 0 ? speaking : [presenterId]);
    // also who stays: they may have spoken again since they were looked at last
    for (const id of next) {
      const one = record(id);
      if (one && !one.activeSpeaker && !one.isMuted && !this.#checks.has(id)) this.#checkIn(id, SILENT_MS);
    }
    if (next.length !== this.#shown.length || next.some((id, place) => id !== this.#shown[place]))
      this.#shown = next;
    return this.#shown;
  }

  /** Keeps speakers who were muted a little longer, in case they go on. */
  muted(ids: Ids): void {
    for (const id of ids) if (this.#shown.includes(id)) this.#checkIn(id, SETTLED_MS);
  }

  clear(): void {
    for (const check of this.#checks.values()) clearTimeout(check);
    this.#checks.clear();
    this.#shown = [];
  }

  #choose(recentSpeakers: Ids, most: number, record: (id: number) => ParticipantRecord | undefined): Ids {
    const now = this.#now();
    const chosen: number[] = [];
    for (const id of recentSpeakers) {
      const one = record(id);
      if (!one) continue;
      const { activeSpeaker, activeSpeakerTimestamp: spoke = 0, floorLostTimestamp: lost = 0 } = one;
      // whoever comes after has been silent even longer
      if (!activeSpeaker && now - spoke >= SILENT_MS && now - lost >= SILENT_MS) break;
      const hasMuted = now - (one.mutedTimestamp ?? Number.POSITIVE_INFINITY) >= SETTLED_MS;
      const hasJustUnmuted =
        !activeSpeaker && now - (one.unmutedTimestamp ?? 0) < SETTLED_MS && now - spoke > SETTLED_MS;
      if (!one.isOnCall || hasMuted || hasJustUnmuted) continue;
      chosen.push(id);
      if (chosen.length === most) break;
    }
    return chosen.reverse();
  }

  /** Speakers who stay keep their places. */
  #inPlace(next: Ids): Ids {
    const staying = this.#shown.filter((id) => next.includes(id));
    if (this.#shown.length < 2 || next.length < 2 || staying.length === 0) return next;
    return [...staying, ...next.filter((id) => !staying.includes(id))];
  }

  #checkIn(id: number, ms: number): void {
    clearTimeout(this.#checks.get(id));
    this.#checks.set(
      id,
      setTimeout(() => {
        this.#checks.delete(id);
        this.#recheck();
      }, ms),
    );
  }
}
