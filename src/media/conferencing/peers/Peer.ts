import { MediaProtection } from '../encryption/MediaProtection';
import { log } from '../log';
import type { Sources } from '../signalling/protocol';
import { visibleLevel } from '../speech/loudness';
import { readFigures } from '../statistics/readFigures';
import type { LocalMediaTrack } from '../tracks/LocalMediaTrack';
import type { RemoteMediaTrack } from '../tracks/RemoteMediaTrack';
import type { ConferenceStatistics, MediaKind } from '../types';
import { startRateFor, type VideoRequest } from './encoding';
import { Negotiation, type NegotiationSignal } from './Negotiation';
import { PeerChannel, type PeerMessage } from './PeerChannel';
import { configure, KINDS, openChannel, openSide, prefer } from './pair';
import type { ReadyOffer } from './ReadyOffer';
import type { RemoteTracks } from './RemoteTracks';
import { NOTHING } from './requests';
import type { Routes } from './routes';
import { VideoSender } from './VideoSender';

/** What two layers tell each other about their connection, through the service. */
export type PeerSignal =
  | NegotiationSignal
  /** What the sender has to send. */
  | { sources: Sources }
  /** What the sender would like to see of the other's video. */
  | { request: VideoRequest }
  /** Whether the sender sends its video as requested. */
  | { forwarding: boolean }
  /** The sender's connection is broken: please look for a new way. */
  | { restart: true };

export interface PeerOptions {
  endpointId: string;
  /** What the other side sends. */
  remote: RemoteTracks;
  /**
   * Makes the offers. Tracks come and go without one, and a browser that has to take back its own offer may go on
   * without showing the other's video.
   */
  initiator: boolean;
  /** The offer that was made ahead, where it suits this connection. */
  ready: ReadyOffer | undefined;
  /** Whether frames are encrypted, for the whole life of the connection. */
  encrypted: boolean;
  polite: boolean;
  /** The ways that media may go, as this side sees it. */
  direction: Record<MediaKind, RTCRtpTransceiverDirection>;
  routes: Routes;
  preferredCodec: string;
  stereo: boolean;
  send(signal: PeerSignal): void;
  /** How many of all endpoints want this side's picture. */
  countReceivers(): number;
  /** Signals arrive now, rather than later. */
  reachable(): boolean;
  onForwarding(): void;
  onConnectionChange(): void;
  /** No new way was found, time and again. */
  onHopeless(): void;
  onStatistics(statistics: ConferenceStatistics): void;
}

/** How long a connection may be interrupted before a new way is looked for, and how often. */
const PATIENCE_MS = { disconnected: 3_000, failed: 500, again: 8_000 };
const MOST_RESTARTS = 3;

/** The connection to one other endpoint, with all that goes over it. */
export class Peer {
  readonly endpointId: string;
  readonly connection: RTCPeerConnection;
  readonly transceivers = new Map<MediaKind, RTCRtpTransceiver>();
  readonly #options: PeerOptions;
  readonly #negotiation: Negotiation;
  readonly #channel = new PeerChannel(
    () => this.#protection?.opened(),
    (message) => this.#hear(message),
  );
  readonly #protection: MediaProtection | undefined;
  #mustProtect = false;
  #localTracks: ReadonlyMap<MediaKind, LocalMediaTrack> = new Map();
  #replacements: Promise<void> = Promise.resolve();
  #videoSender: VideoSender | undefined;
  #announced = '{}';
  #request = NOTHING;
  #requested = JSON.stringify(NOTHING);
  #forwardingTold = false;
  #forwarding = false;
  #wasConnected = false;
  #restarts = 0;
  #recovery: ReturnType<typeof setTimeout> | undefined;

  constructor(options: PeerOptions) {
    this.#options = options;
    this.endpointId = options.endpointId;
    if (options.encrypted)
      this.#protection = new MediaProtection(
        (message) => this.#channel.send(message),
        () => this.#sendTracks(),
      );
    const { routes, ready, polite, stereo, send } = options;
    this.connection = ready?.connection ?? openSide(routes);
    this.connection.onconnectionstatechange = () => this.#connectionChanged();
    this.connection.onsignalingstatechange = () => {
      if (this.connection.signalingState === 'stable') this.#videoSender?.agree();
    };
    this.connection.ondatachannel = ({ channel }) => this.#channel.use(channel);
    this.#negotiation = new Negotiation(this.connection, {
      polite,
      stereo,
      startRate: () => startRateFor(options.countReceivers()),
      send,
      prepareAnswer: () => this.#takeTransceivers(this.connection.getTransceivers()),
    });
  }

  get tracks(): ReadonlyMap<MediaKind, RemoteMediaTrack> {
    return this.#options.remote.tracks;
  }

  /** Opens the connection, when this side is the one to do so. */
  start(): void {
    if (!this.#options.initiator) return;
    const { direction, ready } = this.#options;
    this.#channel.use(ready?.channel ?? openChannel(this.connection));
    this.#takeTransceivers(
      ready
        ? this.connection.getTransceivers()
        : KINDS.map((kind) => this.connection.addTransceiver(kind, { direction: direction[kind] })),
    );
    if (ready) this.#negotiation.tell();
  }

  receive(signal: PeerSignal): void {
    if ('sources' in signal) this.#options.remote.announce(signal.sources);
    else if ('request' in signal) {
      this.#request = signal.request;
      this.#videoSender?.setRequest(signal.request);
      this.#tellForwarding();
    } else if ('forwarding' in signal) {
      this.#forwarding = signal.forwarding;
      this.#options.onForwarding();
      this.#updateStatus();
    } else if ('restart' in signal) this.#restart();
    else this.#negotiation.receive(signal);
  }

  /** Sends these tracks, and tells the other side about them. A screen gets nothing. */
  setLocalTracks(tracks: ReadonlyMap<MediaKind, LocalMediaTrack>, ids: ReadonlyMap<MediaKind, number>): void {
    if (this.#options.direction.video === 'recvonly') return;
    this.#localTracks = tracks;
    const sources: Sources = {};
    for (const [kind, { muted, videoType }] of tracks)
      sources[kind] = { id: ids.get(kind)!, muted, videoType };
    const announced = JSON.stringify(sources);
    if (announced !== this.#announced) this.#options.send({ sources });
    this.#announced = announced;
    this.#sendTracks();
    this.#tellForwarding();
  }

  /** Asks the other side for its video in this size. */
  requestVideo(request: VideoRequest): void {
    const requested = JSON.stringify(request);
    if (requested === this.#requested) return;
    this.#requested = requested;
    this.#options.send({ request });
  }

  /** Tells the other side how loud this one speaks: it needn't listen for that all the time. */
  sendLevel(level: number): void {
    this.#channel.send({ level });
  }

  get encrypted(): boolean {
    return this.#options.encrypted;
  }

  /** From now on, this side sends nothing in the clear. */
  protect(enabled: boolean): void {
    this.#mustProtect = enabled;
    this.#sendTracks();
  }

  sendStatistics(statistics: ConferenceStatistics): void {
    this.#channel.send({ statistics });
  }

  /** Whether the other side's video comes in. */
  get forwarded(): boolean {
    return this.#forwarding && this.tracks.has('video');
  }

  /** The other side asks for this side's picture. */
  get wantsVideo(): boolean {
    return this.#request.maxHeight > 0;
  }

  get connected(): boolean {
    return this.connection.connectionState === 'connected';
  }

  /** Whether the connection worked once, and doesn't now. */
  get interrupted(): boolean {
    return this.#wasConnected && !this.connected;
  }

  /** The picture's size may have changed: a phone was turned, a window resized. */
  refresh(): void {
    this.#videoSender?.refresh();
  }

  /** For the next way that is looked for. */
  setRoutes(routes: Routes): void {
    this.connection.setConfiguration(configure(routes));
  }

  /** Looks for a new way to the other side when the old one is broken. */
  recover(): void {
    if (!this.interrupted) return;
    // before the restart: that may end this connection, and its timer with it
    this.#recoverIn(PATIENCE_MS.again);
    // an offer that waits for the service would name ways that are gone by then
    if (this.#options.reachable()) this.#restart();
  }

  #restart(): void {
    this.#restarts += 1;
    if (!this.#options.initiator) this.#options.send({ restart: true });
    else if (this.#restarts > MOST_RESTARTS) this.#options.onHopeless();
    else this.connection.restartIce();
  }

  close(): void {
    clearTimeout(this.#recovery);
    this.connection.onconnectionstatechange = null;
    this.connection.close();
    this.#options.remote.release(this);
  }

  async #takeTransceivers(transceivers: RTCRtpTransceiver[]): Promise<void> {
    const { direction, preferredCodec } = this.#options;
    for (const transceiver of transceivers) {
      const kind = transceiver.receiver.track.kind as MediaKind;
      if (this.transceivers.has(kind)) continue;
      this.transceivers.set(kind, transceiver);
      transceiver.direction = direction[kind];
      this.#protection?.cover(transceiver);
      if (kind === 'audio') continue;
      prefer(transceiver, preferredCodec);
      this.#videoSender = new VideoSender(transceiver.sender, this.#request, this.#options.countReceivers);
    }
    const lines = [...this.transceivers].map(([kind, { receiver }]) => [kind, receiver.track] as const);
    this.#options.remote.carry(this, new Map(lines));
    await this.#sendTracks();
  }

  /** One change after the other: while a track is being replaced, its sender still names the old one. */
  async #sendTracks(): Promise<void> {
    this.#replacements = this.#replacements
      .then(() => this.#replaceTracks())
      .catch((error) => log.info('a track could not be sent', error));
    await this.#replacements;
    await this.#videoSender?.setVideoType(this.#localTracks.get('video')?.videoType);
  }

  async #replaceTracks(): Promise<void> {
    const maySend = this.#protection ? this.#protection.ready : !this.#mustProtect;
    await Promise.all(
      [...this.transceivers].map(async ([kind, { sender }]) => {
        const local = this.#localTracks.get(kind);
        const track = local && !local.muted && maySend ? local.mediaTrack : null;
        if (sender.track !== track) await sender.replaceTrack(track);
      }),
    );
  }

  #tellForwarding(): void {
    const forwarding = this.#request.maxHeight > 0 && this.#localTracks.has('video');
    if (forwarding !== this.#forwardingTold) this.#options.send({ forwarding });
    this.#forwardingTold = forwarding;
  }

  async #hear(message: PeerMessage): Promise<void> {
    if ('statistics' in message) this.#options.onStatistics(readFigures(message.statistics));
    else if ('level' in message) this.tracks.get('audio')?.setLevel(visibleLevel(message.level));
    else await this.#protection?.receive(message);
  }

  #connectionChanged(): void {
    const { connectionState } = this.connection;
    if (connectionState === 'connected') {
      this.#wasConnected = true;
      this.#restarts = 0;
      clearTimeout(this.#recovery);
      this.refresh();
    } else if (connectionState === 'disconnected' || connectionState === 'failed') {
      this.#wasConnected = true;
      this.#recoverIn(PATIENCE_MS[connectionState]);
    }
    this.#updateStatus();
    this.#options.onConnectionChange();
  }

  #recoverIn(delay: number): void {
    clearTimeout(this.#recovery);
    this.#recovery = setTimeout(() => this.recover(), delay);
  }

  #updateStatus(): void {
    const status = this.interrupted ? 'interrupted' : this.#forwarding ? 'active' : 'inactive';
    this.tracks.get('video')?.setStreamingStatus(status);
    if (this.interrupted) this.tracks.get('audio')?.setLevel(0);
  }
}
