import { TrackErrors } from '../constants';
import { libraryError } from '../errors';
import { LibraryEmitter } from '../LibraryEmitter';
import type { LocalTrack, LocalTrackEventMap, MediaKind, TrackEffect, TrackMarks, VideoType } from '../types';
import { Attachments } from './Attachments';
import { putInPlace } from './putInPlace';
import { sourceName } from './RemoteMediaTrack';
import { newTrackId } from './trackId';

/** What the conference needs to know beyond the public events. */
interface InternalEvents extends LocalTrackEventMap {
  /** Something else is sent now: after an effect, or a camera that was opened again. */
  sourceChanged: [];
  disposed: [];
}

interface Source {
  /** With one track of the kind. */
  stream: MediaStream;
  kind: MediaKind;
  videoType?: VideoType;
  /** Opens the camera again after it was muted. Without it, a muted track keeps its source. */
  reopen?: (constraints: MediaTrackConstraints) => Promise<MediaStream>;
}

/** A microphone, camera or screen of this page, with the effect that runs on it. */
export class LocalMediaTrack extends LibraryEmitter<InternalEvents> implements LocalTrack {
  declare 'quenzo-id'?: TrackMarks['quenzo-id'];
  declare 'media-share'?: TrackMarks['media-share'];
  declare 'source-participant-id'?: TrackMarks['source-participant-id'];
  readonly local = true;
  readonly kind: MediaKind;
  readonly ssrc = newTrackId();
  readonly stream: MediaStream;
  videoType: VideoType | undefined;
  deviceId: string | undefined;
  /** Set by the conference that sends it. */
  conference: LocalTrack['conference'] = null;
  #original: MediaStream;
  #sent: MediaStreamTrack;
  #effect: TrackEffect | undefined;
  #muted: boolean;
  #disposed = false;
  #changes: Promise<unknown> = Promise.resolve();
  readonly #reopen: Source['reopen'];
  readonly #attachments: Attachments;

  constructor({ stream, kind, videoType, reopen }: Source) {
    super();
    this.kind = kind;
    this.videoType = kind === 'video' ? (videoType ?? 'camera') : undefined;
    this.#original = stream;
    this.#reopen = reopen;
    this.#sent = this.#raw;
    this.#muted = !this.#sent.enabled;
    this.deviceId = this.#raw.getSettings().deviceId;
    this.stream = new MediaStream([this.#sent]);
    this.#attachments = new Attachments(this.stream);
    this.#watch();
  }

  get #raw(): MediaStreamTrack {
    const [track] = this.kind === 'audio' ? this.#original.getAudioTracks() : this.#original.getVideoTracks();
    if (!track) throw new Error(`The stream has no ${this.kind} track.`);
    return track;
  }

  get originalStream(): MediaStream {
    return this.#original;
  }

  get mediaTrack(): MediaStreamTrack {
    return this.#sent;
  }

  get muted(): boolean {
    return this.#muted;
  }

  get disposed(): boolean {
    return this.#disposed;
  }

  get active(): boolean {
    return !this.#disposed && this.#sent.readyState === 'live';
  }

  get receivingData(): boolean {
    return this.#raw.readyState === 'live' && !this.#raw.muted;
  }

  get hasEffect(): boolean {
    return this.#effect !== undefined;
  }

  get usageLabel(): string {
    return this.kind === 'audio' ? 'mic' : this.videoType!;
  }

  get label(): string {
    return this.#raw.label;
  }

  get endpointId(): string | undefined {
    return this.conference?.endpointId;
  }

  getSourceName(): string | undefined {
    return this.endpointId && sourceName(this.endpointId, this.kind);
  }

  attach(element: HTMLMediaElement): void {
    this.#attachments.attach(element);
  }

  detach(element?: HTMLMediaElement): void {
    this.#attachments.detach(element);
  }

  mute(): Promise<void> {
    return this.#change(() => {
      if (this.#muted) return;
      this.#muted = true;
      this.#sent.enabled = false;
      // a camera that is off is off: its light goes out with it
      if (this.#reopen) this.#raw.stop();
      this.emit('track.muteChanged', this);
    });
  }

  unmute(): Promise<void> {
    return this.#change(async () => {
      if (!this.#muted) return;
      if (this.#reopen && this.#raw.readyState === 'ended') {
        // It was prepared for the camera that is gone, and without it people would see more than they may. Only the client
        // can prepare another one.
        if (this.#effect) throw new Error('The effect needs a new track.');
        const stream = await this.#reopen({
          ...this.#raw.getConstraints(),
          deviceId: this.deviceId ? { exact: this.deviceId } : undefined,
        });
        if (this.#disposed) {
          for (const track of stream.getTracks()) track.stop();
          throw disposedError();
        }
        this.#original = stream;
        this.#watch();
        this.#send(stream);
      }
      this.#muted = false;
      this.#sent.enabled = true;
      this.emit('track.muteChanged', this);
    });
  }

  setEffect(effect: TrackEffect | null | undefined): Promise<void> {
    return this.#change(() => {
      if (this.#effect === (effect ?? undefined)) return;
      if (effect && !effect.isEnabled(this)) throw new Error('The effect does not suit this track.');
      this.#effect?.stopEffect();
      this.#effect = undefined;
      // an effect that refuses gives no stream
      let processed: MediaStream | undefined;
      try {
        processed = effect?.startEffect(this.#original);
      } finally {
        this.#send(processed ?? this.#original);
      }
      if (effect && !processed) throw new Error('The effect did not start.');
      this.#effect = effect ?? undefined;
    });
  }

  async dispose(): Promise<void> {
    if (this.#disposed) throw disposedError();
    this.#disposed = true;
    this.#effect?.stopEffect();
    this.#raw.stop();
    this.#sent.stop();
    this.detach();
    this.emit('disposed');
  }

  /** One change after the other, none after the end. */
  #change(action: () => void | Promise<void>): Promise<void> {
    const result = this.#changes.then(() => {
      if (this.#disposed) throw disposedError();
      return action();
    });
    this.#changes = result.catch(() => undefined);
    return result;
  }

  /** Takes what this stream carries as the track to send, in the same stream that the page shows. */
  #send(stream: MediaStream): void {
    const [next] = this.kind === 'audio' ? stream.getAudioTracks() : stream.getVideoTracks();
    if (!next || next === this.#sent) return;
    const previous = this.#sent;
    next.enabled = !this.#muted;
    this.#sent = next;
    putInPlace(this.stream, previous, next);
    this.emit('sourceChanged');
  }

  /** A stop of our own raises no event: what ends here ended by itself. */
  #watch(): void {
    const raw = this.#raw;
    raw.addEventListener('ended', () => {
      if (raw === this.#raw && !this.#disposed) this.emit('track.localTrackStopped', this);
    });
    if (this.kind === 'video')
      raw.addEventListener('mute', () => {
        if (raw === this.#raw && !this.#disposed && !this.#muted) this.emit('track.noDataFromSource', this);
      });
  }
}

const disposedError = () => libraryError(TrackErrors.TRACK_IS_DISPOSED);
