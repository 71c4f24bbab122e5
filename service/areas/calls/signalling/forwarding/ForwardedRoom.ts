import { exchangeMedia, screenOwner } from '../../../../../src/media/conferencing/conference/Participant';
import type {
  Layer,
  ServiceMessage,
  Sources,
} from '../../../../../src/media/conferencing/signalling/protocol';
import { sourceName } from '../../../../../src/media/conferencing/tracks/RemoteMediaTrack';
import type { MediaKind } from '../../../../../src/media/conferencing/types';
import type { ForwardingServers, OpenServer } from './ForwardingServers';
import { MIDS, type Stream, Transport } from './Transport';

/** An endpoint whose media go through a server. */
export interface Endpoint {
  id: string;
  name: string;
  away: boolean;
  session: { send(message: ServiceMessage): void; identity?: { recorder?: boolean } };
  sources?: Sources;
  layers?: Record<string, Layer>;
}

interface Options {
  number: number;
  id: string;
  endpoints: ReadonlyMap<string, Endpoint>;
  servers: ForwardingServers;
  /** There is no server, or the one that there was is gone. */
  onEnd(error: Error, wasOpen: boolean): void;
  /** Who is connected has changed. */
  onArrival(): void;
}

interface Place {
  connection: number;
  transport?: Transport;
}

const KINDS = ['audio', 'video'] as const satisfies MediaKind[];
/** More lines make descriptions that take longer than the media. Up to here, those who are muted have theirs too. */
const MANY_LINES = 100;

/** A room of ours on one server, from its first day to its last. */
export class ForwardedRoom {
  readonly number: number;
  /** Whose connections stand. */
  readonly arrived = new Set<string>();
  private readonly options: Options;
  private readonly transports = new Map<string, Place>();
  /** Since when they know where the server is, and haven't reached it, however often they tried. */
  private readonly seeking = new Map<string, number>();
  private readonly wanted = new Map<string, string>();
  private readonly opened: Promise<OpenServer>;
  private over = false;

  constructor(options: Options) {
    this.options = options;
    this.number = options.number;
    this.opened = this.open();
    this.opened.catch((error) => this.end(error, false));
  }

  async connect(endpoint: Endpoint, connection: number, offer: string) {
    this.disconnect(endpoint.id);
    const place: Place = { connection };
    this.transports.set(endpoint.id, place);
    const open = await this.opened.catch(() => undefined);
    const isCurrent = () => !this.over && this.transports.get(endpoint.id) === place;
    if (!open || !isCurrent()) return;
    const { link, server } = open;
    server.load += 1;
    const feedOf = (id: string) => `${id}.${this.transports.get(id)?.connection}`;
    const tell = (data: Extract<ServiceMessage, { type: 'forwarded' }>['data']) =>
      isCurrent() && endpoint.session.send({ type: 'forwarded', connection, data });
    place.transport = new Transport({
      room: this.options.id,
      feed: feedOf(endpoint.id),
      link,
      receives: !screenOwner(endpoint.name),
      streams: () => {
        const [open, muted]: [Stream[], Stream[]] = [[], []];
        for (const { id, name, sources } of this.options.endpoints.values()) {
          if (id === endpoint.id || !exchangeMedia(endpoint.name, name)) continue;
          const { transport } = this.transports.get(id) ?? {};
          for (const kind of KINDS)
            if (sources?.[kind] && transport?.sends(kind))
              (sources[kind].muted ? muted : open).push({ feed: feedOf(id), mid: MIDS[kind] });
        }
        return [...open, ...muted].slice(0, Math.max(MANY_LINES, open.length));
      },
      layerOf: (stream) => endpoint.layers?.[nameOf(stream)] ?? 0,
      nameOf,
      tell,
      onUp: () => this.refresh(),
      onBroken: () => isCurrent() && this.disconnect(endpoint.id),
    });
    try {
      await place.transport.open(offer);
    } catch (error) {
      if (!isCurrent()) return;
      console.warn('Forwarding: no connection.', (error as Error).message);
      tell({ broken: true });
      this.disconnect(endpoint.id);
    } finally {
      if (!this.seeking.has(endpoint.id) && !this.arrived.has(endpoint.id))
        this.seeking.set(endpoint.id, Date.now());
    }
  }

  answer(endpoint: Endpoint, connection: number, sdp: string) {
    const place = this.transports.get(endpoint.id);
    if (place?.connection === connection) place.transport?.answer(sdp);
  }

  arrive(endpoint: Endpoint, connection: number) {
    if (this.transports.get(endpoint.id)?.connection !== connection) return;
    this.arrived.add(endpoint.id);
    this.seeking.delete(endpoint.id);
    this.options.onArrival();
  }

  /** Endpoints that know where the server is, and haven't reached it in this time. Slow pages aren't among them. */
  lost(ms: number) {
    const isLost = ([id, since]: [string, number]) =>
      this.options.endpoints.get(id)?.away === false && !this.arrived.has(id) && Date.now() - since >= ms;
    return [...this.seeking].filter(isLost).map(([id]) => id);
  }

  /** Disconnects an endpoint: it hears and sends nothing more here, from this moment on. */
  disconnect(id: string) {
    const place = this.transports.get(id);
    if (!place) return;
    this.transports.delete(id);
    this.arrived.delete(id);
    this.wanted.delete(id);
    if (place.transport) {
      place.transport.close();
      this.opened.then(({ server }) => {
        server.load -= 1;
      });
    }
    this.refresh();
  }

  /** One wants something else. */
  serve(id: string) {
    this.transports.get(id)?.transport?.refresh();
    this.tellWanted();
  }

  /** Who sends what has changed. */
  refresh() {
    if (this.over) return;
    for (const { transport } of this.transports.values()) transport?.refresh();
    this.tellWanted();
  }

  /** Tells senders which sizes are looked at, so that they encode no others. */
  private tellWanted() {
    const wanted = new Map<string, Set<Layer>>();
    for (const { layers = {} } of this.options.endpoints.values())
      for (const [source, layer] of Object.entries(layers))
        if (layer > 0) wanted.set(source, (wanted.get(source) ?? new Set()).add(layer));
    for (const id of this.transports.keys()) {
      const layers = [...(wanted.get(sourceName(id, 'video')) ?? [])].sort();
      if (this.wanted.get(id) === String(layers)) continue;
      this.wanted.set(id, String(layers));
      this.options.endpoints.get(id)?.session.send({ type: 'wanted', layers });
    }
  }

  close() {
    if (this.over) return;
    this.over = true;
    for (const id of [...this.transports.keys()]) this.disconnect(id);
    this.opened
      .then(async ({ link, secret, onEnds }) => {
        onEnds.delete(this.die);
        const control = await link.attach(() => undefined);
        await control.ask({ request: 'destroy', room: this.options.id, secret }).finally(control.detach);
      })
      .catch(() => undefined); // the server went first
  }

  private readonly die = () => this.end(new Error('The forwarding server is gone.'), true);

  private end(error: Error, wasOpen: boolean) {
    if (this.over) return;
    this.close();
    this.options.onEnd(error, wasOpen);
  }

  private async open() {
    const server = await this.options.servers.open();
    const { link, secret, onEnds } = server;
    onEnds.add(this.die);
    const control = await link.attach(() => undefined);
    const room = {
      request: 'create',
      admin_key: secret,
      secret,
      room: this.options.id,
      publishers: 1_000,
      bitrate: 0,
      videocodec: 'vp8',
      fir_freq: 0,
      is_private: true,
    };
    await control.ask(room).finally(control.detach);
    return server;
  }
}

/** The endpoint stands before the number of its connection. */
const nameOf = ({ feed, mid }: Stream) =>
  sourceName(feed.slice(0, feed.lastIndexOf('.')), mid === MIDS.video ? 'video' : 'audio');
