import { canProtectMedia } from '../encryption/MediaProtection';
import type { KeyMessage } from '../encryption/RoomProtection';
import type { ForwardedExchange } from '../forwarding/ForwardedExchange';
import { log } from '../log';
import { Peer, type PeerOptions, type PeerSignal } from '../peers/Peer';
import { codecOf } from '../peers/pair';
import type { ReadyOffer } from '../peers/ReadyOffer';
import { RemoteTracks } from '../peers/RemoteTracks';
import { requestsFor } from '../peers/requests';
import { hasRelay, type Routes, routesOf } from '../peers/routes';
import type { ClientMessage, ServiceMessage, SharedFigures, Sources } from '../signalling/protocol';
import type { MeasuredConnection } from '../statistics/ConnectionFigures';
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
interface PairSignal {
  connection: number;
  encrypted: boolean;
  signal: PeerSignal;
}

interface Host {
  conference: ConferencingConference;
  options: ConferenceOptions;
  /** The first offer, made while the viewer still chose how to come in. */
  ready: ReadyOffer | undefined;
  participants: ReadonlyMap<string, Participant>;
  send(message: ClientMessage): void;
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

const RETRY_MS = 2_000;
const loadExchange = () => import('../forwarding/ForwardedExchange');

/**
 * All media between this endpoint and the others: from page to page, with one connection for each, or through a
 * forwarding server, as the service says for the whole room.
 */
export class MediaExchange {
  readonly local: LocalTracks;
  forwardedSources: readonly string[] = [];
  defaultHeight = 2160;
  #constraints: ReceiverConstraints | undefined;
  #me = { id: '', name: '' };
  #active: MeasuredConnection | undefined;
  #protected = false;
  #relays: RTCIceServer[] = [];
  /** The way through a server; 0: from page to page. */
  #way = 0;
  #server: ForwardedExchange | undefined;
  /** Endpoints that don't reach it. */
  #direct: ReadonlySet<string> = new Set();
  /** What was said before the code for it was here. */
  #early: (() => void)[] = [];
  #closed = false;
  #ready: ReadyOffer | undefined;
  readonly #host: Host;

  constructor(host: Host) {
    this.#host = host;
    this.#ready = host.ready;
    this.local = new LocalTracks(host.conference, () => this.#sendLocalTracks());
  }

  get #peers(): Peer[] {
    return [...this.#host.participants.values()].flatMap(({ peer }) => peer ?? []);
  }

  get connections(): MeasuredConnection[] {
    const measured = this.#server?.measured;
    return [...this.#peers, ...(measured ? [measured] : [])];
  }

  /** The connection that has worked for longest: its figures go on without a jump. */
  get active(): MeasuredConnection | undefined {
    const { connections } = this;
    if (!this.#active || !connections.includes(this.#active))
      this.#active = connections.find(({ connected }) => connected);
    return this.#active;
  }

  /** How many connections to others worked once and don't now, and whether those are all. */
  get interruptions(): { broken: number; all: boolean } {
    const peers = this.#peers;
    const broken = peers.filter((peer) => peer.interrupted).length;
    // the server stands for everybody behind it
    if (this.#server?.interrupted && broken === peers.length) return { broken: broken + 2, all: true };
    return { broken, all: broken > 0 && broken === peers.length && !this.#server?.connected };
  }

  /** Media go between this endpoint and that one. */
  reaches(participant: Participant): boolean {
    if (participant.peer?.connected) return true;
    return !this.#isDirect(participant) && this.#server?.reaches(participant) === true;
  }

  start(me: { id: string; name: string }): void {
    this.#me = me;
  }

  /** Begins to exchange media with an endpoint. Whoever came later makes the offers; the other waits for them. */
  connect(participant: Participant, initiator: boolean): void {
    if (!exchangeMedia(this.#me.name, participant.displayName)) return;
    participant.side = initiator ? 'offers' : 'answers';
    const { conference, onTrackAdded, onTrackRemoved } = this.#host;
    const updating = (report: (track: RemoteMediaTrack) => void) => (track: RemoteMediaTrack) => {
      report(track);
      this.#updateForwarded();
    };
    participant.remote = new RemoteTracks({
      endpointId: participant.endpointId,
      conference,
      onTrackAdded: updating(onTrackAdded),
      onTrackRemoved: updating(onTrackRemoved),
    });
    this.#reconsider(participant);
    this.#requestVideos();
    this.#server?.welcome(participant);
    // where there are three, the next ones may take everybody to a server: that mustn't wait for a slow line then
    if (this.#host.participants.size > 1) loadExchange().catch(() => undefined);
  }

  /** What the layer of another endpoint says. */
  receive(participant: Participant, data: unknown): void {
    const { keys, ...pair } = data as PairSignal & { keys?: KeyMessage };
    if (keys) this.#whenLoaded(() => this.#server!.receiveKeys(participant, keys));
    else this.#hear(participant, pair);
  }

  #hear(participant: Participant, { connection, encrypted, signal }: PairSignal): void {
    if (participant.side === 'answers' && connection > participant.connection)
      this.#open(participant, connection, encrypted);
    if (connection === participant.connection) participant.peer?.receive(signal);
  }

  /** Opens a connection where there is none, or one that can't encrypt and should, or needn't any more. */
  #reconsider(participant: Participant): void {
    const { side, peer, connection } = participant;
    if (this.#isDirect(participant) && side === 'offers' && peer?.encrypted !== this.#protected)
      this.#open(participant, connection + 1, this.#protected);
  }

  /** Nothing goes from this page to that one any more. */
  #close(participant: Participant): void {
    participant.peer?.close();
    participant.peer = undefined;
  }

  /** Media go from this page to that one. */
  #isDirect({ endpointId }: Participant): boolean {
    return this.#way === 0 || this.#direct.has(endpointId) || this.#direct.has(this.#me.id);
  }

  disconnect(participant: Participant): void {
    this.#close(participant);
    this.#server?.forget(participant);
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

  /** Encrypts what this endpoint sends, so that only the others can read it. */
  protect(enabled: boolean): void {
    this.#protected = enabled;
    this.#server?.protect(enabled);
    for (const participant of this.#host.participants.values()) {
      participant.peer?.protect(enabled);
      this.#reconsider(participant);
    }
  }

  // Through a server

  /** The room's media take this way. What there was before holds until everybody has `arrived`. */
  take(way: number, arrived = false): void {
    if (arrived) {
      this.#whenLoaded(() => this.#arrive(way));
      return;
    }
    this.#way = way;
    if (way === 0) {
      this.#direct = new Set();
      for (const participant of this.#host.participants.values()) this.#reconsider(participant);
      this.#whenLoaded(() => this.#server!.end());
    } else this.#whenLoaded(() => this.#way === way && this.#server!.begin(way, this.#protected));
  }

  /** Takes the endpoints that don't reach the server. To the others, media go through it. */
  setDirect(endpoints: readonly string[]): void {
    const participants = [...this.#host.participants.values()];
    const before = participants.filter((participant) => this.#isDirect(participant));
    this.#direct = new Set(endpoints);
    for (const participant of participants) this.#reconsider(participant);
    for (const participant of before) if (!this.#isDirect(participant)) this.#close(participant);
    this.#updateForwarded();
    this.#server?.showStatus();
    this.#host.onConnectionChange();
  }

  get isForwarded(): boolean {
    return this.#way > 0;
  }

  follow(message: Extract<ServiceMessage, { type: 'forwarded' | 'wanted' }>): void {
    this.#whenLoaded(() => this.#server!.follow(message));
  }

  /** What an endpoint sends through the server. */
  announce(participant: Participant, sources: Sources): void {
    this.#whenLoaded(() => this.#server!.announce(participant, sources));
  }

  /** For the others: how this endpoint is connected. */
  shareFigures(figures: SharedFigures): void {
    for (const peer of this.#peers) if (peer.connected) peer.sendStatistics(figures);
    if (this.#way > 0) this.#host.send({ type: 'figures', figures });
    this.#server?.followLine(figures);
  }

  /** For the others: how loud this one speaks. A server passes that on with the sound. */
  sendLevel(level: number): void {
    for (const peer of this.#peers) peer.sendLevel(level);
  }

  #arrive(way: number): void {
    if (way !== this.#way) return;
    this.#server!.arrive();
    for (const participant of this.#host.participants.values())
      if (!this.#isDirect(participant)) this.#close(participant);
    this.#updateForwarded();
    this.#server!.showStatus();
    this.#host.onConnectionChange();
  }

  /** Calls of a few never need the code for it. */
  #whenLoaded(action: () => void): void {
    if (this.#server) action();
    else if (this.#way > 0 || this.#early.length > 0) {
      this.#early.push(action);
      if (this.#early.length === 1) void this.#load();
    }
  }

  async #load(): Promise<void> {
    try {
      const { ForwardedExchange: Exchange } = await loadExchange();
      if (this.#closed) return;
      const { participants, options, send, reachable, onConnectionChange } = this.#host;
      this.#server = new Exchange({
        me: this.#me,
        participants,
        options,
        local: this.local,
        routes: () => this.#routes,
        send,
        reachable,
        onConnectionChange,
        onForwarding: () => this.#updateForwarded(),
      });
      this.#requestVideos();
      for (const action of this.#early.splice(0)) action();
    } catch (error) {
      log.warn('the way through a server can’t be loaded', error);
      if (!this.#closed) setTimeout(() => this.#load(), RETRY_MS);
    }
  }

  // The ways there

  /** Their passwords run out: connections that are opened or mended from now on use these. */
  setRelays(relays: RTCIceServer[] = []): void {
    this.#relays = relays;
    for (const peer of this.#peers) peer.setRoutes(this.#routes);
  }

  get hasRelay(): boolean {
    return hasRelay(this.#routes.iceServers ?? []);
  }

  get #routes(): Routes {
    return routesOf(this.#host.options, this.#relays);
  }

  /** The other side can be reached again: mend what broke meanwhile. */
  recover(): void {
    for (const peer of this.#peers) peer.recover();
    this.#server?.recover();
  }

  close(): void {
    this.#closed = true;
    this.dropReady();
    for (const { peer } of this.#host.participants.values()) peer?.close();
    this.#server?.end();
    this.local.clear();
  }

  /** The offer that was made ahead suits the first whom this side calls, unless something special is asked of the lines. */
  #takeReady(isPlain: boolean): ReadyOffer | undefined {
    if (!isPlain || !this.#ready?.isDescribed) return undefined;
    const ready = this.#ready;
    this.#ready = undefined;
    return ready;
  }

  /** Closes the offer that was made ahead: everybody who was here before this endpoint has been called. */
  dropReady(): void {
    this.#ready?.close();
    this.#ready = undefined;
  }

  #open(participant: Participant, connection: number, encrypted: boolean): void {
    this.#close(participant);
    participant.connection = connection;
    if (encrypted && !canProtectMedia()) return;
    const { options, send, reachable, onConnectionChange, onStatistics } = this.#host;
    const { endpointId, displayName } = participant;
    const initiator = participant.side === 'offers';
    const direction = directions(this.#me.name, displayName, options.startSilent);
    const goesBothWays = direction.audio === 'sendrecv' && direction.video === 'sendrecv';
    const peer: Peer = new Peer({
      endpointId,
      remote: participant.remote!,
      encrypted,
      initiator,
      ready: this.#takeReady(initiator && goesBothWays && !encrypted && !options.stereo),
      polite: this.#me.id < endpointId,
      direction,
      routes: this.#routes,
      countReceivers: () => this.#peers.filter(({ wantsVideo }) => wantsVideo).length,
      preferredCodec: codecOf(options),
      stereo: Boolean(options.stereo),
      send: (signal) =>
        send({
          type: 'signal',
          to: endpointId,
          data: { connection, encrypted, signal } satisfies PairSignal,
        }),
      reachable,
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
    for (const peer of this.#peers) peer.setLocalTracks(this.local.tracks, this.local.ids);
    this.#server?.sendLocalTracks();
    this.#host.onLocalTracks();
  }

  #requestVideos(): void {
    const senders = new Map<string, Participant>();
    for (const participant of this.#host.participants.values())
      if (participant.side) senders.set(sourceName(participant.endpointId, 'video'), participant);
    const requests = requestsFor([...senders.keys()], {
      constraints: this.#constraints,
      defaultHeight: this.defaultHeight,
      limit: this.#host.options.channelLastN ?? -1,
    });
    for (const [source, request] of requests) senders.get(source)?.peer?.requestVideo(request);
    this.#server?.requestVideos(requests);
  }

  #updateForwarded(): void {
    const previous = this.forwardedSources;
    const now = [...this.#host.participants.values()]
      .filter((participant) => participant.peer?.forwarded || this.#server?.forwards(participant))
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
