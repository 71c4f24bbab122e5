import type { LocalTracks } from '../conference/LocalTracks';
import type { Participant } from '../conference/Participant';
import { type KeyMessage, RoomProtection } from '../encryption/RoomProtection';
import type { VideoRequest } from '../peers/encoding';
import type { Routes } from '../peers/routes';
import type { ClientMessage, Layer, ServiceMessage, SharedFigures, Sources } from '../signalling/protocol';
import { shownLevel } from '../speech/loudness';
import type { MeasuredConnection } from '../statistics/ConnectionFigures';
import { sourceName } from '../tracks/RemoteMediaTrack';
import type { ConferenceOptions, MediaKind } from '../types';
import { ForwardedLink } from './ForwardedLink';
import { layerFor } from './layers';
import { Thrift } from './Thrift';

interface Options {
  me: { id: string; name: string };
  participants: ReadonlyMap<string, Participant>;
  options: ConferenceOptions;
  local: LocalTracks;
  routes(): Routes;
  send(message: ClientMessage): void;
  reachable(): boolean;
  onConnectionChange(): void;
  /** Whose pictures come in has changed. */
  onForwarding(): void;
}

const RETRY_MS = [500, 1_000, 2_000, 4_000, 8_000];
const LEVEL_MS = 200;
const KINDS = ['audio', 'video'] as const;

/** All media of this page through a forwarding server, as `MediaExchange` needs them. */
export class ForwardedExchange {
  readonly #options: Options;
  #way = 0;
  #protection: RoomProtection | undefined;
  #mustProtect = false;
  #link: ForwardedLink | undefined;
  #measured: MeasuredConnection | undefined;
  /** Earlier links, which hold until everybody has arrived on the new way. */
  readonly #earlier = new Set<ForwardedLink>();
  readonly #numbers = new Map<number, ForwardedLink>();
  #count = 0;
  #tries = 0;
  #retry: ReturnType<typeof setTimeout> | undefined;
  #levels: ReturnType<typeof setInterval> | undefined;
  readonly #sources = new Map<string, Sources>();
  #announced = '';
  /** What the screen could use, and what of it is asked for. */
  #wishes: Record<string, Layer> = {};
  #layers: Record<string, Layer> = {};
  readonly #thrift = new Thrift();
  #asked = '';
  #wanted: readonly Layer[] = [];

  constructor(options: Options) {
    this.#options = options;
  }

  get connected(): boolean {
    return this.#links.some(({ connected }) => connected);
  }

  get interrupted(): boolean {
    return (
      this.#way > 0 && !this.connected && (this.#tries > 0 || this.#links.some((link) => link.interrupted))
    );
  }

  /** The present one, for those who measure. */
  get measured(): MeasuredConnection | undefined {
    return this.#measured;
  }

  reaches({ endpointId, remote }: Participant): boolean {
    const sources = this.#sources.get(endpointId) ?? {};
    // in a large room those who are muted have no line
    const isMissing = (kind: MediaKind) => sources[kind]?.muted === false && !remote?.tracks.has(kind);
    return this.connected && !KINDS.some(isMissing);
  }

  /** Whether somebody's picture comes in, or would on a better line. */
  forwards({ endpointId, remote }: Participant): boolean {
    return (
      this.#way > 0 && Boolean(this.#wishes[sourceName(endpointId, 'video')]) && remote!.tracks.has('video')
    );
  }

  /** Opens the way with this number. What there is goes on until everybody has arrived there. */
  begin(way: number, isProtected: boolean): void {
    if (this.#link && way !== this.#way) this.#earlier.add(this.#link);
    else this.#drop(this.#link);
    this.#way = way;
    this.protect(isProtected);
    this.#tries = 0;
    this.#levels ??= setInterval(() => this.#readLevels(), LEVEL_MS);
    this.#announced = '';
    this.#asked = '';
    this.#announce();
    this.#ask();
    this.#open();
  }

  /** Everybody is there. */
  arrive(): void {
    for (const link of this.#earlier) this.#drop(link);
    this.#earlier.clear();
  }

  /** Media go from page to page again. */
  end(): void {
    this.#way = 0;
    clearTimeout(this.#retry);
    clearInterval(this.#levels);
    this.#levels = undefined;
    this.arrive();
    this.#drop(this.#link);
    this.#link = undefined;
    this.#measured = undefined;
    this.#protection?.close();
    this.#protection = undefined;
  }

  /** The service opens a new way when this changes. Until it stands nothing goes out in the clear. */
  protect(enabled: boolean): void {
    this.#mustProtect = enabled;
    if (enabled && this.#way > 0 && !this.#protection) {
      const { me, participants, send } = this.#options;
      this.#protection = new RoomProtection(me.id, (to, keys) =>
        send({ type: 'signal', to, data: { keys } }),
      );
      for (const { side, endpointId } of participants.values())
        if (side) this.#protection.welcome(endpointId);
    }
    this.#sendTracks();
  }

  receiveKeys({ side, endpointId }: Participant, message: KeyMessage): void {
    if (side) this.#protection?.receive(endpointId, message);
  }

  /** The service can be reached again. */
  recover(): void {
    if (this.#way > 0 && !this.#link) this.#open();
  }

  follow(message: Extract<ServiceMessage, { type: 'forwarded' | 'wanted' }>): void {
    if (message.type === 'forwarded') this.#numbers.get(message.connection)?.receive(message.data);
    else {
      this.#wanted = message.layers;
      this.#link?.setWanted(message.layers);
    }
  }

  announce(participant: Participant, sources: Sources): void {
    this.#sources.set(participant.endpointId, sources);
    participant.remote?.announce(sources);
    this.#options.onConnectionChange();
  }

  /** Places the media of a participant who has just come: they may be here already. */
  welcome(participant: Participant): void {
    this.#protection?.welcome(participant.endpointId);
    for (const link of this.#links) this.#place(link, participant);
  }

  forget({ endpointId, remote }: Participant): void {
    this.#sources.delete(endpointId);
    this.#protection?.forget(endpointId);
    for (const link of this.#links) remote?.release(link);
  }

  sendLocalTracks(): void {
    if (this.#way === 0) return;
    this.#announce();
    this.#sendTracks();
  }

  #sendTracks(): void {
    for (const link of this.#links)
      link.setTracks(link.isProtected || !this.#mustProtect ? this.#options.local.tracks : new Map());
  }

  requestVideos(requests: ReadonlyMap<string, VideoRequest>): void {
    const layers = [...requests].map(([source, request]) => [source, layerFor(request)] as const);
    this.#wishes = Object.fromEntries(layers.filter(([, layer]) => layer > 0));
    this.#choose();
  }

  /** How the line has been in the last two seconds. */
  followLine({ packetLoss, rtt = 0 }: SharedFigures): void {
    if (this.#way > 0 && this.#thrift.follow({ loss: packetLoss?.download ?? 0, rtt })) this.#choose();
  }

  #choose(): void {
    this.#layers = this.#thrift.limit(this.#wishes);
    this.#ask();
    // first whose pictures come in: one that isn't wanted any more stands still on purpose, and isn't held up
    this.#options.onForwarding();
    this.showStatus();
  }

  get #links(): ForwardedLink[] {
    return [...this.#earlier, ...(this.#link ? [this.#link] : [])];
  }

  #open(): void {
    clearTimeout(this.#retry);
    const { routes, options, send } = this.#options;
    const protection = this.#mustProtect ? this.#protection : undefined;
    const connection = ++this.#count;
    const link: ForwardedLink = new ForwardedLink({
      way: this.#way,
      routes: routes(),
      stereo: Boolean(options.stereo),
      isProtected: protection !== undefined,
      cover: (transceiver, source) => protection?.cover(transceiver, source && partsOf(source)[0]),
      send: (data) => send({ type: 'forward', connection, data }),
      onLines: () => {
        for (const participant of this.#options.participants.values()) this.#place(link, participant);
        this.showStatus();
        // somebody may be reached by this alone: the connection itself was there
        this.#options.onConnectionChange();
      },
      onChange: () => {
        if (link.connected) this.#tries = 0;
        this.showStatus();
        this.#options.onConnectionChange();
      },
      onBroken: () => this.#lose(link),
    });
    this.#link = link;
    this.#measured = this.#measure(link);
    this.#numbers.set(connection, link);
    link.setWanted(this.#wanted);
    this.#sendTracks();
  }

  #measure(link: ForwardedLink): MeasuredConnection {
    return {
      endpointId: 'server',
      connection: link.whole,
      get connected() {
        return link.connected;
      },
      forwarded: true,
      refresh: () => link.refresh(),
      ownerOf: (mid) => {
        const source = link.lines[mid];
        if (!source) return undefined;
        const [owner, kind] = partsOf(source);
        // the browser goes on reporting the last size of a video that doesn't come any more
        return kind === 'video' && !this.#layers[source] ? undefined : owner;
      },
    };
  }

  #lose(link: ForwardedLink): void {
    this.#drop(link);
    this.#earlier.delete(link);
    if (link === this.#link) {
      this.#link = undefined;
      const pause = RETRY_MS[Math.min(this.#tries++, RETRY_MS.length - 1)];
      // without the service there is nobody to arrange it with: see `recover`
      this.#retry = setTimeout(() => this.#options.reachable() && this.#open(), pause);
    }
    this.#options.onConnectionChange();
  }

  #drop(link: ForwardedLink | undefined): void {
    if (!link) return;
    link.close();
    for (const [number, one] of this.#numbers) if (one === link) this.#numbers.delete(number);
    for (const { remote } of this.#options.participants.values()) remote?.release(link);
  }

  /** Gives somebody's tracks the lines that this connection has for them. */
  #place(link: ForwardedLink, { endpointId, remote }: Participant): void {
    if (!remote) return;
    const lines = new Map<MediaKind, MediaStreamTrack>();
    for (const { source, receiver } of link.receivers) {
      const [owner, kind] = partsOf(source);
      if (owner === endpointId) lines.set(kind, receiver.track);
    }
    if (lines.size === 0) remote.release(link);
    else remote.carry(link, lines);
    const sources = this.#sources.get(endpointId);
    if (sources) remote.announce(sources);
  }

  /** Tells the others what this page sends. */
  #announce(): void {
    const { tracks, ids } = this.#options.local;
    const sources: Sources = {};
    for (const [kind, { muted, videoType }] of tracks)
      sources[kind] = { id: ids.get(kind)!, muted, videoType };
    const announced = JSON.stringify(sources);
    if (announced !== this.#announced) this.#options.send({ type: 'sources', sources });
    this.#announced = announced;
  }

  #ask(): void {
    const asked = JSON.stringify(this.#layers);
    if (this.#way === 0 || asked === this.#asked) return;
    this.#asked = asked;
    this.#options.send({ type: 'layers', layers: this.#layers });
  }

  /** How the pictures come in. Also asked for when another connection has ended, which may have called them interrupted. */
  showStatus(): void {
    if (this.#way === 0) return;
    for (const { endpointId, remote, peer } of this.#options.participants.values()) {
      // what comes from page to page doesn't depend on the server, which this page may never reach
      if (peer?.connected) continue;
      const isWanted = this.#layers[sourceName(endpointId, 'video')];
      const status = this.interrupted ? 'interrupted' : isWanted ? 'active' : 'inactive';
      remote?.tracks.get('video')?.setStreamingStatus(status);
    }
  }

  /** How loud the others speak stands beside their sound. */
  #readLevels(): void {
    for (const { source, receiver } of this.#link?.receivers ?? []) {
      const [owner, kind] = partsOf(source);
      if (kind !== 'audio') continue;
      const [latest] = receiver.getSynchronizationSources();
      const isSpeaking =
        latest && performance.timeOrigin + performance.now() - latest.timestamp < 2 * LEVEL_MS;
      const level = isSpeaking ? (latest.audioLevel ?? 0) : 0;
      const track = this.#options.participants.get(owner)?.remote?.tracks.get('audio');
      if (track && !track.muted) track.setLevel(shownLevel(level));
    }
  }
}

/** Whose it is, and whether it is heard or seen. */
function partsOf(source: string): [owner: string, kind: MediaKind] {
  const at = source.lastIndexOf('-');
  return [source.slice(0, at), source[at + 1] === 'v' ? 'video' : 'audio'];
}
