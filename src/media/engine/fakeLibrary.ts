/*
 * Plays a conferencing library in memory: connections create conferences, conferences hold tracks,
 * and tracks wrap media tracks that need no hardware. Connections and conferences keep a reference
 * to their FakeLibrary, so a caller steers them through its public fields and reads the outcome
 * from its events. Failures are taken from queues at the moment connect or join is called, while
 * the result is emitted in a later microtask. Media tracks register themselves in a static list
 * that spans FakeLibrary instances.
 */
import { Emitter } from '@/core/dispatcher';
import {
  type ConferenceEventMap,
  type ConferencingError,
  type ConferencingLibrary,
  type ConnectionEventMap,
  type LocalTrack,
  type LocalTrackOptions,
  type SignallingEventMap,
  TrackErrors,
} from '../conferencing';

/** A device's or screen's track as the browser gives it. */
export class FakeMediaTrack extends EventTarget {
  /**
   * Tracks enter on construction and are not taken out, so a fresh FakeLibrary still reports as
   * live what an earlier one left running. Readers have to go by readyState.
   */
  static readonly all: FakeMediaTrack[] = [];
  readonly kind: string;
  readonly label: string;
  readyState: MediaStreamTrackState = 'live';
  enabled = true;
  muted = false;

  constructor(kind: string, label = kind) {
    super();
    this.kind = kind;
    this.label = label;
    FakeMediaTrack.all.push(this);
  }
  getSettings = () => ({ deviceId: this.label, width: 1280, height: 720, channelCount: 1 });
  applyConstraints = async () => undefined;
  /**
   * The clone registers as a further live track, even if this one has ended, so stopping the
   * original leaves the clone's light on.
   */
  clone = () => new FakeMediaTrack(this.kind, this.label);
  stop = () => {
    this.readyState = 'ended';
  };
}

export class FakeMediaStream {
  readonly #tracks: FakeMediaTrack[];
  constructor(tracks: FakeMediaTrack[] = []) {
    this.#tracks = tracks;
  }
  getTracks = () => this.#tracks;
  getAudioTracks = () => this.#tracks.filter(({ kind }) => kind === 'audio');
  getVideoTracks = () => this.#tracks.filter(({ kind }) => kind === 'video');
  /**
   * Worked out on each read, so it turns false once the last live track stops; an empty stream is
   * inactive.
   */
  get active() {
    return this.#tracks.some(({ readyState }) => readyState === 'live');
  }
}

class FakeTrack extends Emitter<{ 'track.muteChanged': []; 'track.localTrackStopped': [] }> {
  readonly local = true;
  readonly kind: string;
  readonly videoType: string | undefined;
  readonly mediaTrack: FakeMediaTrack;
  readonly stream: FakeMediaStream;
  conference: unknown = null;
  muted = false;
  disposed = false;
  hasEffect = false;
  receivingData = true;
  usageLabel = '';

  constructor(mediaTrack: FakeMediaTrack, videoType?: string) {
    super();
    this.kind = mediaTrack.kind;
    this.videoType = videoType;
    this.mediaTrack = mediaTrack;
    this.stream = new FakeMediaStream([mediaTrack]);
  }
  get label() {
    return this.mediaTrack.label;
  }
  get originalStream() {
    return this.stream;
  }
  /**
   * Flips this flag alone: 'track.muteChanged' is not emitted, and the media track's own enabled
   * and muted stay as they were.
   */
  mute = async () => {
    this.muted = true;
  };
  unmute = async () => {
    this.muted = false;
  };
  setEffect = async () => undefined;
  /**
   * Stopping the media track takes it out of FakeLibrary.live. The conference's set is not
   * touched; removal there is a separate step.
   */
  dispose = async () => {
    this.disposed = true;
    this.mediaTrack.stop();
  };
}

class FakeConference extends Emitter<ConferenceEventMap> {
  readonly library: FakeLibrary;
  readonly name: string;
  readonly tracks = new Set<FakeTrack>();
  readonly properties: Record<string, unknown> = {};
  readonly times = {};
  displayName = '';
  endpointId: string | undefined;
  joined = false;
  connectionState = 'connected';
  startAudioMuted = false;
  startVideoMuted = false;
  moderator = false;
  e2eeEnabled = false;
  e2eeSupported = true;

  constructor(library: FakeLibrary, name: string) {
    super();
    this.library = library;
    this.name = name;
  }
  setDisplayName = (name: string) => {
    this.displayName = name;
  };
  setDefaultReceiveHeight = () => undefined;
  setReceiverConstraints = () => undefined;
  sendEndpointMessage = ({ type }: { type: string }) => this.library.log(`${this.displayName} says ${type}`);
  destroyMedia = () => undefined;
  noteTrackRemoved = (track: FakeTrack) => void this.tracks.delete(track);
  getParticipants = () => this.library.others.map((displayName) => ({ displayName }));
  getParticipant = () => undefined;
  getLocalProperty = (key: string) => this.properties[key];
  setLocalProperty = (key: string, value: unknown) => {
    this.properties[key] = value;
  };
  addTrack = async (track: FakeTrack) => {
    this.tracks.add(track);
    track.conference = this;
  };
  /**
   * Until library.replacing settles, sent() still lists the old track; if it rejects, the set
   * stays unchanged. Without next this is a plain removal, without before a plain addition.
   */
  replaceTrack = async (before?: FakeTrack, next?: FakeTrack) => {
    await this.library.replacing;
    if (before) this.tracks.delete(before);
    if (next) await this.addTrack(next);
  };
  /**
   * The tracks stay in the set, but sent() passes over conferences that are not joined, so they no
   * longer count as sent.
   */
  leave = async () => {
    this.joined = false;
    this.library.log(`left ${this.displayName}`);
  };
  /**
   * The failure is taken at the call, so the order of calls decides who gets it: with joinFailures
   * ['', 'x'] the first join succeeds and the second fails with an error named 'x'. An empty queue
   * means success. The microtask gives the caller time to attach listeners right after join().
   */
  join = () => {
    const failure = this.library.joinFailures.shift();
    queueMicrotask(() => {
      this.library.log(`${failure ? 'failed' : 'joined'} ${this.displayName}`);
      if (failure) return this.emit('conference.failed', named(failure));
      // State is set before the events go out, so a listener for 'conference.joined' already finds
      // joined true and endpointId filled in.
      this.joined = true;
      this.endpointId = `endpoint ${this.displayName}`;
      this.emit('conference.joined');
      this.emit('conference.dataChannelOpened');
    });
  };
}

class FakeConnection extends Emitter<ConnectionEventMap> {
  readonly library: FakeLibrary;
  readonly signalling = new Emitter<SignallingEventMap>();
  readonly times = {};
  constructor(library: FakeLibrary) {
    super();
    this.library = library;
  }
  connect = () => {
    const failure = this.library.connectFailures.shift();
    queueMicrotask(() => {
      if (failure) this.emit('connection.failed', named(failure));
      else this.emit('connection.established');
    });
  };
  disconnect = async () => undefined;
  createConference = (room: string) => {
    const conference = new FakeConference(this.library, room);
    this.library.conferences.push(conference);
    return conference;
  };
}

/**
 * The text becomes both the message and the name, which hides the inherited name 'Error', so
 * handlers can compare error.name with it.
 */
export const named = (name: string): ConferencingError => Object.assign(new Error(name), { name });

/** A conferencing library without network or devices: each step can be held back, or made to fail. */
export class FakeLibrary {
  /** What happened, in order. */
  readonly events: string[] = [];
  readonly conferences: FakeConference[] = [];
  readonly connections: FakeConnection[] = [];
  /** Errors by name, one for each of the next attempts; an empty text lets it succeed. */
  readonly connectFailures: string[] = [];
  readonly joinFailures: string[] = [];
  /** Devices that don't open. */
  readonly broken = new Set<string>();
  /** While set, devices open when it is called. */
  open: (() => void) | undefined;
  /** The names of who else is there. */
  others: readonly string[] = [];
  /** While set, a track goes in once it is over. */
  replacing: Promise<void> | undefined;
  readonly mediaDevices = new Emitter<object>();
  effects: object = {};

  log = (event: string) => void this.events.push(event);
  /** What the latest conference of this name sends. */
  sent(displayName: string): string[] {
    // Searches from the end because several conferences can share a display name, as after a
    // rejoin. If none is joined the result is empty; a muted camera reads 'camera muted'.
    const conference = this.conferences.findLast((one) => one.displayName === displayName && one.joined);
    return [...(conference?.tracks ?? [])].map((track) => `${track.label}${track.muted ? ' muted' : ''}`);
  }
  /** Devices whose lights are on. */
  get live(): string[] {
    return FakeMediaTrack.all.filter(({ readyState }) => readyState === 'live').map(({ label }) => label);
  }
  holdDevices(): void {
    // Any function will do as a start: createLocalTracks checks that open is set, then puts its
    // own resolver there.
    this.open = () => undefined;
  }

  setLogLevel = () => undefined;
  init = () => undefined;
  createConnection = () => {
    const connection = new FakeConnection(this);
    this.connections.push(connection);
    return connection;
  };
  createLocalTracks = async ({ devices }: LocalTrackOptions) => {
    // Calling open() releases the waiting request but leaves the field set, so the next request
    // waits too until it is cleared. There is one slot: a second request held meanwhile overwrites
    // the first one's resolver.
    if (this.open)
      await new Promise<void>((resolve) => {
        this.open = resolve;
      });
    // Looked up by requested name ('video', not 'camera'), after the hold and before a track is
    // made. With 'video' broken, a request for audio and video rejects as a whole and no
    // microphone light goes on.
    for (const device of devices) if (this.broken.has(device)) throw named(TrackErrors.GENERAL);
    return devices.map((device) => {
      const isSound = device === 'audio';
      const label = { audio: 'microphone', video: 'camera', desktop: 'screen' }[device];
      // A screen shares the kind 'video' with a camera, so videoType keeps them apart: 'desktop'
      // gives kind 'video', label 'screen', videoType 'desktop'.
      const videoType = isSound ? undefined : device === 'video' ? 'camera' : 'desktop';
      return new FakeTrack(new FakeMediaTrack(isSound ? 'audio' : 'video', label), videoType);
    }) as unknown as LocalTrack[];
  };
  /**
   * Wraps the stream's first track itself, not a clone, so disposing the result stops the caller's
   * track. The stream must hold a track, since the constructor reads its kind at once.
   */
  createLocalTracksFromStreams = (descriptions: readonly { stream: FakeMediaStream; videoType?: string }[]) =>
    descriptions.map(({ stream, videoType }) => new FakeTrack(stream.getTracks()[0]!, videoType));

  asLibrary = () => this as unknown as ConferencingLibrary;
}
