/*
 * Holds the tracks this endpoint sends, keyed by kind, and ties each one to the conference while
 * it is held. Tracks leave through `#release`, which undoes the ties that `put` makes. `put` and
 * `remove` report a change through one callback, which also serves as the tracks' mute and source
 * listener; `clear` reports nothing.
 */
import type { LocalMediaTrack } from '../tracks/LocalMediaTrack';
import { newTrackId } from '../tracks/trackId';
import type { ConferencingConference, MediaKind } from '../types';

/** What this endpoint sends: one sound and one picture at most. */
export class LocalTracks {
  readonly tracks = new Map<MediaKind, LocalMediaTrack>();
  /** What the others know them by. It stays when one camera takes the place of another. */
  readonly ids = new Map<MediaKind, number>();
  readonly #conference: ConferencingConference;
  readonly #changed: () => void;

  constructor(conference: ConferencingConference, changed: () => void) {
    this.#conference = conference;
    this.#changed = changed;
  }

  put(track: LocalMediaTrack): void {
    const { kind } = track;
    const previous = this.tracks.get(kind);
    if (previous === track) return;
    // A replacement keeps the kind's id; after `remove` the slot is empty, so the next `put` draws
    // a new one.
    if (previous) this.#release(previous);
    else this.ids.set(kind, newTrackId());
    this.tracks.set(kind, track);
    track.conference = this.#conference;
    track
      .on('track.muteChanged', this.#changed)
      .on('sourceChanged', this.#changed)
      .on('disposed', this.#tidy);
    this.#changed();
  }

  remove(track: LocalMediaTrack): void {
    // A track that was already replaced must not push out its successor.
    if (this.tracks.get(track.kind) !== track) return;
    this.#release(track);
    this.#changed();
  }

  clear(): void {
    for (const track of [...this.tracks.values()]) this.#release(track);
  }

  readonly #tidy = (): void => {
    for (const track of [...this.tracks.values()]) if (track.disposed) this.remove(track);
  };

  #release(track: LocalMediaTrack): void {
    this.tracks.delete(track.kind);
    track.conference = null;
    track
      .off('track.muteChanged', this.#changed)
      .off('sourceChanged', this.#changed)
      .off('disposed', this.#tidy);
  }
}
