/*
 * Represents one sound or picture that another endpoint sends and tells listeners when its state
 * changes. The conference side pushes news in through the setters, which stay silent when nothing
 * is different. Media elements get a stream that remains the same object for life, while the
 * browser track inside it can be exchanged by carry.
 */
import { TrackErrors } from '../constants';
import { libraryError } from '../errors';
import { LibraryEmitter } from '../LibraryEmitter';
import type {
  ConferencingConference,
  MediaKind,
  RemoteTrack,
  RemoteTrackEventMap,
  StreamingState,
  TrackMarks,
  VideoType,
} from '../types';
import { Attachments } from './Attachments';
import { putInPlace } from './putInPlace';

interface Origin {
  kind: MediaKind;
  endpointId: string;
  ssrc: number;
  muted: boolean;
  videoType: VideoType | undefined;
  mediaTrack: MediaStreamTrack;
  conference: ConferencingConference;
}

/** The sound or picture of another endpoint. */
export class RemoteMediaTrack extends LibraryEmitter<RemoteTrackEventMap> implements RemoteTrack {
  /**
   * With declare these fields exist for the type checker only: the constructor creates no
   * property, and one appears when somebody assigns it.
   */
  declare 'quenzo-id'?: TrackMarks['quenzo-id'];
  declare 'media-share'?: TrackMarks['media-share'];
  declare 'source-participant-id'?: TrackMarks['source-participant-id'];
  readonly local = false;
  readonly kind: MediaKind;
  readonly endpointId: string;
  readonly ssrc: number;
  readonly stream: MediaStream;
  mediaTrack: MediaStreamTrack;
  videoType: VideoType | undefined;
  /**
   * Null makes the track inactive. Disposing doesn't clear this field.
   */
  conference: ConferencingConference | null;
  #muted: boolean;
  #disposed = false;
  #status: StreamingState = 'active';
  /**
   * The last level announced. A first level that rounds to 0 therefore raises no event.
   */
  #level = 0;
  readonly #attachments: Attachments;

  constructor({ kind, endpointId, ssrc, muted, videoType, mediaTrack, conference }: Origin) {
    super();
    this.kind = kind;
    this.endpointId = endpointId;
    this.ssrc = ssrc;
    this.videoType = videoType;
    this.conference = conference;
    // Set directly, so a track that starts out muted announces nothing.
    this.#muted = muted;
    // the browser keeps one track per line of the connection: an earlier owner may have disabled it
    mediaTrack.enabled = true;
    this.mediaTrack = mediaTrack;
    this.stream = new MediaStream([mediaTrack]);
    this.#attachments = new Attachments(this.stream);
  }

  get muted(): boolean {
    return this.#muted;
  }

  get disposed(): boolean {
    return this.#disposed;
  }

  get active(): boolean {
    return !this.#disposed && this.conference !== null && this.mediaTrack.readyState === 'live';
  }

  get streamingStatus(): StreamingState {
    return this.#status;
  }

  get usageLabel(): string {
    return this.kind === 'audio' ? 'mic' : (this.videoType ?? 'camera');
  }

  get label(): string {
    return this.mediaTrack.label;
  }

  getSourceName(): string {
    return sourceName(this.endpointId, this.kind);
  }

  attach(element: HTMLMediaElement): void {
    this.#attachments.attach(element);
  }

  detach(element?: HTMLMediaElement): void {
    this.#attachments.detach(element);
  }

  async dispose(): Promise<void> {
    // The method is async, so a second call gives a rejected promise instead of throwing at the
    // caller.
    if (this.#disposed) throw libraryError(TrackErrors.TRACK_IS_DISPOSED);
    this.#disposed = true;
    // The browser's track is not stopped here: a stopped track can't be revived, and the line may
    // serve another owner later.
    this.detach();
  }

  /** Moves the track to another line. Players hear of it from its stream. */
  carry(line: MediaStreamTrack): void {
    const previous = this.mediaTrack;
    if (line === previous) return;
    // Keeps a track that was disabled silent or dark on its new line too.
    line.enabled = previous.enabled;
    this.mediaTrack = line;
    putInPlace(this.stream, previous, line);
    // browsers tell only of what they change themselves
    this.stream.dispatchEvent(new Event('addtrack'));
  }

  setMuted(muted: boolean): void {
    if (muted === this.#muted) return;
    this.#muted = muted;
    // Listeners hear of the level 0 before they hear of the muting. After unmuting the level stays
    // 0 until the next setLevel.
    if (muted) this.setLevel(0);
    this.emit('track.muteChanged', this);
  }

  setVideoType(videoType: VideoType | undefined): void {
    // An undefined type counts as no news, so a known type is never forgotten.
    if (!videoType || videoType === this.videoType) return;
    this.videoType = videoType;
    this.emit('track.videoTypeChanged', videoType);
  }

  setStreamingStatus(status: StreamingState): void {
    if (status === this.#status) return;
    this.#status = status;
    this.emit('track.streamingStatusChanged', this, status);
  }

  /** Steps of a hundredth: nobody sees or hears less. */
  setLevel(level: number): void {
    // 0.684 and 0.676 both become 0.68, so the second raises no event.
    const rounded = Math.round(level * 100) / 100;
    if (rounded === this.#level) return;
    this.#level = rounded;
    this.emit('track.audioLevelChanged', rounded);
  }
}

/** An endpoint sends one sound and one picture. */
export const sourceName = (endpointId: string, kind: MediaKind): string => `${endpointId}-${kind[0]}0`;
