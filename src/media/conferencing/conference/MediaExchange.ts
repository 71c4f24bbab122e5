import { canProtectMedia } from '../encryption/MediaProtection';
import { Peer, type PeerOptions, type PeerSignal, type Routes } from '../peers/Peer';
import { requestsFor } from '../peers/requests';
import { type RemoteMediaTrack, sourceName } from '../tracks/RemoteMediaTrack';
import type {
  ConferenceOptions,
  ConferenceStatistics,
  ConferencingConference,
  ReceiverConstraints,
} from '../types';
import { LocalTracks } from './LocalTracks';
import { exchangeMedia, type Participant, screenOwner } from './Participant';

/** A pair of endpoints may need a new connection: signals say which one they belong to. */
export interface PairSignal {
  connection: number;
  encrypted: boolean;
  signal: PeerSignal;
}

interface Host {
  conference: ConferencingConference;
  options: ConferenceOptions;
  participants: ReadonlyMap<string, Participant>;
  send(to: string, signal: PairSignal): void;
  reachable(): boolean;
  onTrackAdded(track: RemoteMediaTrack): void;
  onTrackRemoved(track: RemoteMediaTrack): void;
  onForwardedSources(leaving: string[], entering: string[]): void;
  /** A connection to somebody came up, broke or went. */
  onConnectionChange(): void;
  onStatistics(endpointId: string, statistics: ConferenceStatistics): void;
  /** What this endpoint sends has changed. */
  onLocalTracks(): void;
}

/** All media between this endpoint and the others: one connection with each. */
export class MediaExchange {
  readonly local: LocalTracks;
  forwardedSources: readonly string[] = [];
  defaultHeight = 2160;
  #constraints: ReceiverConstraints | undefined;
  #me = { id: '', name: '' };
  #active: Peer | undefined;
  #protected = false;
  #relays: RTCIceServer[] = [];
  readonly #host: Host;

  constructor(host: Host) {
    this.#host = host;
    this.local = new LocalTracks(host.conference, () => this.#sendLocalTracks());
  }

  get peers(): Peer[] {
    return [...this.#host.participants.values()].flatMap(({ peer }) => peer ?? []);
  }

  /** The connection that has worked for longest: its figures go on without a jump. */
  get active(): Peer | undefined {
    const { peers } = this;
    if (!this.#active || !peers.includes(this.#active))
      this.#active = peers.find(({ connected }) => connected);
    return this.#active;
  }

  start(me: { id: string; name: string }): void {
    this.#me = me;
  }

  /** Begins to exchange media with an endpoint. Whoever came later makes the offers; the other waits for them. */
  connect(participant: Participant, initiator: boolean): void {
    if (!exchangeMedia(this.#me.name, participant.displayName)) return;
    participant.side = initiator ? 'offers' : 'answers';
    this.#reconsider(participant);
  }

  receive(participant: Participant, { connection, encrypted, signal }: PairSignal): void {
    if (participant.side === 'answers' && connection > participant.connection)
      this.#open(participant, connection, encrypted);
    if (connection === participant.connection) participant.peer?.receive(signal);
  }

  /** Opens a connection where there is none, or one that can't encrypt and should, or needn't any more. */
  #reconsider(participant: Participant): void {
    if (participant.side === 'offers' && participant.peer?.encrypted !== this.#protected)
      this.#open(participant, participant.connection + 1, this.#protected);
  }

  disconnect(participant: Participant): void {
    participant.peer?.close();
    participant.peer = undefined;
    this.#updateForwarded();
    this.#host.onConnectionChange();
  }

  setConstraints(constraints: ReceiverConstraints): void {
    this.#constraints = constraints;
    this.#requestVideos();
  }

  get protected(): boolean {
    return this.#protected;
  }

  /** Encrypts what this endpoint sends, for each receiver by itself. */
  protect(enabled: boolean): void {
    this.#protected = enabled;
    for (const participant of this.#host.participants.values()) {
      participant.peer?.protect(enabled);
      this.#reconsider(participant);
    }
  }

  /** Their passwords run out: connections that are opened or mended from now on use these. */
  setRelays(relays: RTCIceServer[] = []): void {
    this.#relays = relays;
    for (const peer of this.peers) peer.setRoutes(this.#routes);
  }

  get #iceServers(): RTCIceServer[] {
    return [...(this.#host.options.iceServers ?? []), ...this.#relays];
  }

  get hasRelay(): boolean {
    return this.#iceServers.some(({ urls }) => [urls].flat().some((url) => /^turns?:/.test(url)));
  }

  get #routes(): Routes {
    const isRelayed = this.#host.options.preferRelay && this.hasRelay;
    return { iceServers: this.#iceServers, iceTransportPolicy: isRelayed ? 'relay' : 'all' };
  }

  /** The other side can be reached again: mend what broke meanwhile. */
  recover(): void {
    for (const peer of this.peers) peer.recover();
  }

  close(): void {
    for (const { peer } of this.#host.participants.values()) peer?.close();
    this.local.clear();
  }

  #open(participant: Participant, connection: number, encrypted: boolean): void {
    participant.peer?.close();
    participant.peer = undefined;
    participant.connection = connection;
    if (encrypted && !canProtectMedia()) return;
    const { conference, options, send, reachable, onConnectionChange, onStatistics } = this.#host;
    const { endpointId, displayName } = participant;
    const updating = (report: (track: RemoteMediaTrack) => void) => (track: RemoteMediaTrack) => {
      report(track);
      this.#updateForwarded();
    };
    const peer: Peer = new Peer({
      endpointId,
      conference,
      encrypted,
      initiator: participant.side === 'offers',
      polite: this.#me.id < endpointId,
      direction: directions(this.#me.name, displayName, options.startSilent),
      routes: this.#routes,
      countReceivers: () => this.peers.filter(({ wantsVideo }) => wantsVideo).length,
      preferredCodec: options.videoQuality?.preferredCodec ?? 'VP8',
      stereo: Boolean(options.stereo),
      send: (signal) => send(endpointId, { connection, encrypted, signal }),
      reachable,
      onTrackAdded: updating(this.#host.onTrackAdded),
      onTrackRemoved: updating(this.#host.onTrackRemoved),
      onForwarding: () => this.#updateForwarded(),
      onConnectionChange,
      // another connection may have taken its place since
      onHopeless: () => participant.peer === peer && this.#open(participant, connection + 1, encrypted),
      onStatistics: (statistics) => onStatistics(endpointId, statistics),
    });
    participant.peer = peer;
    peer.protect(this.#protected);
    peer.setLocalTracks(this.local.tracks, this.local.ids);
    this.#requestVideos();
    peer.start();
  }

  #sendLocalTracks(): void {
    for (const peer of this.peers) peer.setLocalTracks(this.local.tracks, this.local.ids);
    this.#host.onLocalTracks();
  }

  #requestVideos(): void {
    const peers = new Map<string, Peer>();
    for (const { endpointId, peer } of this.#host.participants.values())
      if (peer) peers.set(sourceName(endpointId, 'video'), peer);
    const requests = requestsFor([...peers.keys()], {
      constraints: this.#constraints,
      defaultHeight: this.defaultHeight,
      limit: this.#host.options.channelLastN ?? -1,
    });
    for (const [source, request] of requests) peers.get(source)?.requestVideo(request);
  }

  #updateForwarded(): void {
    const previous = this.forwardedSources;
    const now = [...this.#host.participants.values()]
      .filter(({ peer }) => peer?.forwarded)
      .map(({ endpointId }) => sourceName(endpointId, 'video'));
    const leaving = previous.filter((source) => !now.includes(source));
    const entering = now.filter((source) => !previous.includes(source));
    if (leaving.length + entering.length === 0) return;
    this.forwardedSources = now;
    this.#host.onForwardedSources(leaving, entering);
  }
}

function directions(me: string, other: string, silent = false): PeerOptions['direction'] {
  const both = screenOwner(me) ? 'sendonly' : screenOwner(other) ? 'recvonly' : 'sendrecv';
  return { video: both, audio: silent ? 'inactive' : both };
}
