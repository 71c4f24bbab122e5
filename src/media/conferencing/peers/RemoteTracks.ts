import { RemoteMediaTrack } from '../tracks/RemoteMediaTrack';
import type { ConferencingConference, MediaKind, VideoType } from '../types';

/** What an endpoint says about the sound and the picture that it sends. */
export type Sources = Partial<Record<MediaKind, { id: number; muted: boolean; videoType?: VideoType }>>;

interface Options {
  endpointId: string;
  conference: ConferencingConference;
  onTrackAdded(track: RemoteMediaTrack): void;
  onTrackRemoved(track: RemoteMediaTrack): void;
}

/** The tracks of another endpoint, as it announces them. */
export class RemoteTracks {
  readonly tracks = new Map<MediaKind, RemoteMediaTrack>();
  readonly #options: Options;
  #sources: Sources = {};

  constructor(options: Options) {
    this.#options = options;
  }

  announce(sources: Sources, receivers: ReadonlyMap<MediaKind, RTCRtpTransceiver>): void {
    this.#sources = sources;
    this.update(receivers);
  }

  /** An announcement may come before the connection has a line for it. */
  update(transceivers: ReadonlyMap<MediaKind, RTCRtpTransceiver>): void {
    for (const [kind, track] of this.tracks) {
      const source = this.#sources[kind];
      if (source?.id === track.ssrc) {
        track.setVideoType(source.videoType);
        track.setMuted(source.muted);
      } else {
        this.tracks.delete(kind);
        track.conference = null;
        this.#options.onTrackRemoved(track);
      }
    }
    for (const [kind, { receiver }] of transceivers) {
      const source = this.#sources[kind];
      if (!source || this.tracks.has(kind)) continue;
      const { endpointId, conference } = this.#options;
      const { id: ssrc, muted, videoType } = source;
      const mediaTrack = receiver.track;
      const track = new RemoteMediaTrack({
        kind,
        endpointId,
        conference,
        ssrc,
        muted,
        videoType,
        mediaTrack,
      });
      this.tracks.set(kind, track);
      this.#options.onTrackAdded(track);
    }
  }
}
