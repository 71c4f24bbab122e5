import type { Listener } from '@/core/dispatcher';
import type { LogLevel } from './constants';

/*
 * The surface of the conferencing library, as the media engine and the connection test call it. Emitters attach
 * with `on` and detach with `off`, by event name.
 */

export interface ConferencingEmitter<E> {
  on<K extends keyof E>(event: K, listener: Listener<E, K>): unknown;
  off<K extends keyof E>(event: K, listener: Listener<E, K>): unknown;
}

export type MediaKind = 'audio' | 'video';
export type VideoType = 'camera' | 'desktop';
export type StreamingState = 'active' | 'inactive' | 'interrupted';

/** The object under the page global. */
export interface ConferencingLibrary {
  readonly mediaDevices: ConferencingEmitter<MediaDevicesEventMap>;
  /** Effects that the client offers to the library, by name. */
  effects?: { background?: TrackEffect; [name: string]: TrackEffect | undefined };
  setLogLevel(level: LogLevel): void;
  /** Throws where the browser can't hold a conference. */
  init(options?: LibraryOptions): void;
  /** There is neither an application id nor a token here: the media token comes with the options. */
  createConnection(appId: null, token: null, options: ConnectionOptions): ConferencingConnection;
  /** Fails with a `ConferencingError` named by `TrackErrors`. */
  createLocalTracks(options: LocalTrackOptions): Promise<LocalTrack[]>;
  createLocalTracksFromStreams(descriptions: readonly StreamDescription[]): LocalTrack[];
}

export interface LibraryOptions {
  /** Rewriting of source names, which this layer doesn't need: leave it off. */
  enableSourceNameRewriting?: boolean;
  [option: string]: unknown;
}

/** An error with the library's own name, such as "connection.droppedError" or "gum.not_found". */
export interface ConferencingError extends Error {
  name: string;
}

export interface MediaDevicesEventMap {
  'mediaDevices.deviceListChanged': [devices: MediaDeviceInfo[]];
  'mediaDevices.permissionPromptShown': [];
}

// Local tracks

export interface LocalTrackOptions {
  devices: readonly ('audio' | 'video' | 'desktop')[];
  cameraId?: string | null;
  microphoneId?: string | null;
  constraints?: { video?: MediaTrackConstraints; audio?: MediaTrackConstraints };
  /** The one device that is asked for, where the page has it open already. The library owns it from now on. */
  opened?: MediaStreamTrack;
  desktopSharingFrameRate?: { min?: number; max?: number };
  /** Emit `PERMISSION_PROMPT_SHOWN` when the browser asks the person. */
  announcePermissionPrompt?: boolean;
}

export interface StreamDescription {
  stream: MediaStream;
  sourceType: 'orvik';
  mediaType: MediaKind;
  videoType?: VideoType;
}

/** What an effect does to a local track: it takes the raw stream and gives the stream that is sent. */
export interface TrackEffect {
  isEnabled(track: LocalTrack): boolean;
  startEffect(stream: MediaStream): MediaStream;
  stopEffect(): void;
}

/** Marks that the client hangs on a track; the library neither reads nor writes them. */
export interface TrackMarks {
  'quenzo-id'?: string;
  'media-share'?: string;
  'source-participant-id'?: string;
}

interface BaseTrack extends TrackMarks {
  readonly kind: MediaKind;
  /** Nothing on an audio track. */
  videoType: VideoType | undefined;
  /** The stream to show or play. It stays the same object for the track's life. */
  readonly stream: MediaStream;
  /** The browser's own track: for a local one, what is sent. */
  readonly mediaTrack: MediaStreamTrack;
  /** Tells tracks apart: no two of a page's tracks share it. */
  readonly ssrc: number;
  readonly muted: boolean;
  /** Whether its media flow: it is neither disposed nor ended. */
  readonly active: boolean;
  readonly disposed: boolean;
  readonly conference: ConferencingConference | null;
  /** What the track is used for: "mic", "camera" or "desktop". */
  readonly usageLabel: string;
  readonly label: string;
  /** The endpoint id of the owner; nothing for a local track that is in no conference yet. */
  readonly endpointId: string | undefined;
  /** The owner's endpoint id, "-" and more; nothing for a local track that is in no conference yet. */
  getSourceName(): string | undefined;
  attach(element: HTMLMediaElement): void;
  detach(element?: HTMLMediaElement): void;
  /** Releases the track; fails with "track.track_is_disposed" when that happened before. */
  dispose(): Promise<void>;
}

export interface LocalTrack extends BaseTrack, ConferencingEmitter<LocalTrackEventMap> {
  readonly local: true;
  deviceId: string | undefined;
  /** The stream as it was captured, before any effect. */
  readonly originalStream: MediaStream;
  readonly hasEffect: boolean;
  /** The device or source delivers: the system hasn't muted it. */
  readonly receivingData: boolean;
  /** A muted camera is switched off, light included; a muted microphone stays open. */
  mute(): Promise<void>;
  unmute(): Promise<void>;
  setEffect(effect: TrackEffect | null | undefined): Promise<void>;
}

export interface RemoteTrack extends BaseTrack, ConferencingEmitter<RemoteTrackEventMap> {
  readonly local: false;
  readonly endpointId: string;
  readonly streamingStatus: StreamingState;
  getSourceName(): string;
}

export type ConferencingTrack = LocalTrack | RemoteTrack;

export interface LocalTrackEventMap {
  /** The source ended by itself: unplugged, permission withdrawn, sharing stopped in the browser. */
  'track.localTrackStopped': [track: LocalTrack];
  'track.noDataFromSource': [track: LocalTrack];
  'track.muteChanged': [track: LocalTrack];
}

export interface RemoteTrackEventMap {
  /** 0 to 1. */
  'track.audioLevelChanged': [level: number];
  'track.streamingStatusChanged': [track: RemoteTrack, status: StreamingState];
  'track.ownerChanged': [endpointId: string];
  'track.videoTypeChanged': [videoType: VideoType];
  'track.muteChanged': [track: RemoteTrack];
}

// Connection

/** The media configuration's "video" object merged over the client's own defaults. Unknown keys are allowed. */
export interface ConnectionOptions {
  /** Where the signalling is: `bosh`, "?room=" and the room. */
  serviceUrl?: string;
  /** An address that is requested now and then while connected, where a deployment needs its proxies kept awake. */
  keepAliveUrl?: string;
  /** Names the participant and its rights towards the signalling; signed by the service. */
  mediaToken?: string;
  logLevel?: LogLevel;
  deploymentInfo?: { userRegion?: string; [key: string]: unknown };
  /** STUN and TURN servers. None by default. */
  iceServers?: RTCIceServer[];
  /** Where there is a relay, media go through it even to the same computer: so the network is tried too. */
  preferRelay?: boolean;
  disableSimulcast?: boolean;
  /** Gather statistics for the upload. On unless false. */
  gatherStats?: boolean;
  /** Called once a conference listens for speech on a muted microphone. */
  createVoiceActivityProcessor?: () => Promise<VoiceActivityProcessor>;
  videoQuality?: { preferredCodec?: string; [key: string]: unknown };
  [option: string]: unknown;
}

/** Scores microphone frames of `getSampleLength` samples with the probability of speech, 0 to 1. */
export interface VoiceActivityProcessor {
  getSampleLength(): number;
  getRequiredPCMFrequency(): number;
  calculateAudioFrameVAD(frame: Float32Array): number;
  destroy(): void;
}

export interface ConferencingConnection extends ConferencingEmitter<ConnectionEventMap> {
  /** Times in ms, of one clock. */
  readonly times: { connecting?: number; connected?: number };
  readonly signalling: ConferencingEmitter<SignallingEventMap>;
  connect(): void;
  disconnect(): Promise<void>;
  createConference(room: string, options: ConferenceOptions): ConferencingConference;
}

export interface ConnectionEventMap {
  'connection.established': [];
  'connection.failed': [error: ConferencingError];
  'connection.disconnected': [];
}

export interface SignallingEventMap {
  'xmpp.callended.jingle': [session: string, condition: string, reason: string];
}

// Conference

export interface ConferenceOptions extends ConnectionOptions {
  /** How many remote videos may come in: -1 all, 0 none. */
  channelLastN?: number;
  /** Neither send nor receive sound. */
  startSilent?: boolean;
  /** Send the sound of both channels. */
  stereo?: boolean;
  enableTalkWhileMuted?: boolean;
  /** The name of this endpoint in gathered statistics. */
  statisticsId?: string;
}

export interface ConferencingConference extends ConferencingEmitter<ConferenceEventMap> {
  readonly name: string;
  /** The meeting's id in the service: two meetings in one room differ in it. */
  readonly uniqueId: string | undefined;
  readonly endpointId: string | undefined;
  readonly joined: boolean;
  join(): void;
  /** Fails with one of the messages of `LeaveErrors` when there was nothing to leave any more. */
  leave(reason?: string): Promise<void>;
  /** Closes what is left of the peer connections. */
  destroyMedia(): void;

  /**
   * "123" for the main endpoint of participant 123, "c123" for the one that carries its screen. Set it before
   * joining; the service checks it against the media token.
   */
  setDisplayName(name: string): void;
  setLocalProperty(key: string, value: ParticipantProperty): void;
  getLocalProperty(key: string): ParticipantProperty;

  getParticipants(): ConferencingParticipant[];
  getParticipant(endpointId: string): ConferencingParticipant | undefined;
  readonly moderator: boolean;
  kick(endpointId: string, reason?: string): void;

  addTrack(track: LocalTrack): Promise<void>;
  /** Neither track is disposed. */
  replaceTrack(previous: LocalTrack | null | undefined, next: LocalTrack | null | undefined): Promise<void>;
  /** Forgets a track that the client takes away by itself. */
  noteTrackRemoved(track: LocalTrack): void;
  getLocalTracks(): LocalTrack[];
  readonly localAudioTrack: LocalTrack | undefined;
  /** While set, the microphone that is put in isn't sent; cleared by the client when it unmutes. */
  startAudioMuted: boolean;
  startVideoMuted: boolean;

  /** Relayed by the service, which names the sender; an empty `to` reaches everyone else. */
  sendEndpointMessage(payload: EndpointMessage, to?: string): void;

  setDefaultReceiveHeight(maxHeight: number): void;
  /** Throws "No opened channel" while the conference's data channel is closed. */
  setReceiverConstraints(constraints: ReceiverConstraints): void;
  /** The names of the video sources that come in now. */
  readonly forwardedSources: readonly string[];

  readonly e2eeSupported: boolean;
  readonly e2eeEnabled: boolean;
  /** Asks the service to change it for everybody: it does so for moderators. */
  toggleE2EE(enabled: boolean): void;

  /** "on" while a transcriber is in the conference, else "off". */
  readonly transcriptionStatus: string;
  setSubject(subject: string): void;
  readonly sipCallingSupported: boolean;
  dial(number: string): Promise<void>;

  /** The connection that statistics of the call are read from; nothing while nobody else is there. */
  readonly activePeerConnection: ActivePeerConnection | undefined;
  readonly connectionState: string;
  /** There is a relay for those who can't reach each other by themselves. Known once joined. */
  readonly hasRelay?: boolean;
  /** Media go through a server, not from page to page. */
  readonly isForwarded?: boolean;
  readonly connectionQuality: { region: string | undefined; transport: TransportStats[] };
  /** Times in ms, of one clock: "muc.joined" and "data.channel.opened". */
  readonly times: { 'muc.joined'?: number; 'data.channel.opened'?: number };
  /** Listens on the local microphone for speech while muted; nothing when that is turned off. */
  readonly audioAnalyser: { trackMuteChanged(track: LocalTrack): void } | undefined;
}

export type ParticipantProperty = string | boolean | undefined;
export type EndpointMessage = { type: string } & Record<string, unknown>;

export interface ConferencingParticipant {
  readonly endpointId: string;
  readonly displayName: string;
  readonly role: ParticipantRole;
  getProperty(key: string): ParticipantProperty;
  getTracks(kind?: MediaKind): RemoteTrack[];
}
export type ParticipantRole = 'moderator' | 'participant';

export interface ReceiverConstraints {
  defaultConstraints?: { maxHeight: number };
  constraints?: Record<string, { maxHeight: number; maxFrameRate?: number }>;
  selectedSources?: string[];
  onStageSources?: string[];
}

/** What statistics are read from: a browser's connection, or the two of a forwarded call as one. */
export type CallConnection = Pick<
  RTCPeerConnection,
  'connectionState' | 'getStats' | 'getSenders' | 'getReceivers'
>;

export interface ActivePeerConnection {
  readonly peerConnection: CallConnection;
  /** Gathered reports by report id and "-". Their upload leaves an empty record in their place. */
  stats: Record<string, { times: number[]; values: unknown[] }>;
}

export interface ConferenceEventMap {
  'conference.trackAdded': [track: ConferencingTrack];
  'conference.trackRemoved': [track: ConferencingTrack];
  'conference.dominantSpeakerChanged': [
    endpointId: string,
    previousSpeakers: string[],
    silence: boolean,
    timestamp: number,
  ];
  'conference.endpointMessageReceived': [participant: ConferencingParticipant, payload: EndpointMessage];
  'conference.userJoined': [endpointId: string, participant: ConferencingParticipant];
  'conference.userLeft': [endpointId: string, participant: ConferencingParticipant];
  'conference.participantPropertyChanged': [
    participant: ConferencingParticipant,
    key: string,
    previous: ParticipantProperty,
    value: ParticipantProperty,
  ];
  'conference.subjectChanged': [subject: string];
  'conference.forwardedSourcesChanged': [leaving: string[], entering: string[]];
  'conference.joined': [];
  /** Named by `ConferenceErrors`. */
  'conference.failed': [error: ConferencingError];
  'conference.error': [error: ConferencingError];
  'conference.uniqueIdSet': [uniqueId: string];
  'conference.left': [];
  'conference.userRoleChanged': [endpointId: string, role: ParticipantRole];
  /** Nothing of the call gets through; the layer goes on trying. */
  'conference.connectionInterrupted': [];
  'conference.connectionRestored': [];
  /** From end to end, for the whole room. With a reason, somebody came who can't encrypt. */
  'conference.encryptionChanged': [enabled: boolean, reason?: 'unsupported' | 'transcription'];
  'conference.crowded': [];
  /** For a while there was no connection with this endpoint; or there is one again, or nobody waits for it. */
  'conference.reachabilityChanged': [endpointId: string, isReachable: boolean];
  'conference.kicked': [reason: string];
  'conference.startedMuted': [];
  'conference.localStatsUpdated': [statistics: ConferenceStatistics];
  'conference.remoteStatsUpdated': [endpointId: string, statistics: ConferenceStatistics];
  'conference.serverRegionChanged': [region: string];
  'conference.dataChannelOpened': [];
  'conference.dataChannelClosed': [event: { code: number; reason: string }];
  'conference.talkWhileMuted': [];
}

// Statistics

/** Values by endpoint id and source name. */
export type BySource<T> = Record<string, Record<string, T>>;
export interface UpDown {
  upload: number;
  download: number;
}

/** A remote participant's record carries the fields of its connection only. */
export interface ConferenceStatistics {
  resolution?: BySource<{ width: number; height: number }>;
  framerate?: BySource<number>;
  /** Such as "VP8" and "opus". */
  codec?: BySource<{ audio?: string; video?: string }>;
  /** In seconds. */
  jitter?: BySource<{ jitter: number }>;
  /** Round trip in ms. */
  rtt?: number;
  serverRegion?: string;
  /** 0 to 100. */
  quality?: number;
  /** In kbps. */
  bitrate?: UpDown & { audio: UpDown; video: UpDown };
  /** In per cent. */
  packetLoss?: UpDown;
  /** What the connection could carry, in kbps. */
  bandwidth?: Partial<UpDown>;
  transport?: TransportStats[];
  /** Set by the client when it takes the record. */
  receiveTime?: Date | string;
}

export interface TransportStats {
  /** "udp", "tcp" or, over a relay, the relay's protocol. */
  type: string;
  localip: string;
  ip: string;
  networkType?: string;
  localCandidateType?: string;
  remoteCandidateType?: string;
}

/** What `SCREEN_PICKER_GLOBAL` holds inside the desktop shell. */
export interface ScreenPicker {
  openDesktopPicker(
    options: { sourceTypes: string[] },
    chosen: (sourceId: string, type?: string, withAudio?: boolean) => void,
  ): void;
}
