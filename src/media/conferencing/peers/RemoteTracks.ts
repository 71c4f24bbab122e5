import type { Sources } from '../signalling/protocol';
import { RemoteMediaTrack } from '../tracks/RemoteMediaTrack';
import type { ConferencingConference, MediaKind } from '../types';

interface Options {
  endpointId: string;
  conference: ConferencingConference;
  onTrackAdded(track: RemoteMediaTrack): void;
  onTrackRemoved(track: RemoteMediaTrack): void;
}

/** What comes in of an endpoint over one connection. */
export type Lines = ReadonlyMap<MediaKind, MediaStreamTrack>;

/**
 * The tracks of another endpoint, as it announces them. They outlive the connections that carry them: while media move
 * from one to the next, each track stays with the old one until the new one delivers.
 */
export class RemoteTracks {
  readonly tracks = new Map<MediaKind, RemoteMediaTrack>();
  readonly #options: Options;
  /** Lines by connection, the latest last. */
  readonly #lines = new Map<object, Lines>();
  #sources: Sources = {};

  constructor(options: Options) {
    this.#options = options;
  }

  announce(sources: Sources): void {
    this.#sources = sources;
    this.#update();
  }

  /** An announcement may come before there is a line for it. */
  carry(connection: object, lines: Lines): void {
    this.#lines.set(connection, lines);
    for (const line of lines.values()) line.onunmute = () => this.#update();
    this.#update();
  }

  /** This connection is gone. What the endpoint sends, it announces anew over the next. */
  release(connection: object): void {
    this.#lines.delete(connection);
    if (this.#lines.size === 0) this.#sources = {};
    this.#update();
  }

  #lineFor(kind: MediaKind): MediaStreamTrack | undefined {
    const lines = [...this.#lines.values()].flatMap((one) => one.get(kind) ?? []);
    return lines.findLast(({ muted }) => !muted) ?? lines[0];
  }

  #update(): void {
    for (const kind of ['audio', 'video'] as const) {
      const source = this.#sources[kind];
      const line = this.#lineFor(kind);
      const track = this.tracks.get(kind);
      if (track && source?.id === track.ssrc && line) {
        track.carry(line);
        track.setVideoType(source.videoType);
        track.setMuted(source.muted);
        continue;
      }
      if (track) {
        this.tracks.delete(kind);
        track.conference = null;
        this.#options.onTrackRemoved(track);
      }
      if (source && line) this.#add(kind, source, line);
    }
  }

  #add(kind: MediaKind, source: NonNullable<Sources['video']>, mediaTrack: MediaStreamTrack): void {
    const { endpointId, conference, onTrackAdded } = this.#options;
    const { id: ssrc, muted, videoType } = source;
    const track = new RemoteMediaTrack({ kind, endpointId, conference, ssrc, muted, videoType, mediaTrack });
    this.tracks.set(kind, track);
    onTrackAdded(track);
  }
}
