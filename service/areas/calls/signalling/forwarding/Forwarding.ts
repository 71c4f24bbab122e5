import { screenOwner } from '../../../../../src/media/conferencing/conference/Participant';
import type {
  ClientMessage,
  ServiceMessage,
  SharedFigures,
} from '../../../../../src/media/conferencing/signalling/protocol';
import { type Endpoint, ForwardedRoom } from './ForwardedRoom';
import { directPeople, type ForwardingServers } from './ForwardingServers';

/** How long a page takes at most to reach a server that it knows of. */
const REACH_MS = 12_000;
/** How long the slow ones are waited for. */
const ARRIVAL_MS = 30_000;
const LOOK_MS = 2_000;
/** The last who arrives is heard by all before the earlier way ends. */
const OVERLAP_MS = 1_500;
const MOST_LOSSES = 3;
/** The endpoint that writes down what is said, and takes no picture from anybody. */
const LISTENER = 'Transcriber';
const FIGURES_MS = 2_000;
/** How long calls go from page to page after a failure, and twice as long after the next. */
const REST_MS = { first: 30_000, most: 16 * 60_000 };

type Request = Extract<ClientMessage, { type: 'forward' | 'sources' | 'layers' | 'figures' }>;

/**
 * Decides which way a room's media take. Up to a handful of people they go from page to page. Above that, everybody
 * would encode their picture too many times: then they move to a forwarding server, and stay there.
 */
export class Forwarding {
  private readonly id: string;
  private readonly endpoints: ReadonlyMap<string, Endpoint>;
  private readonly servers: ForwardingServers | undefined;
  /** The connection test: it takes the way of large calls, and no other when that doesn't work. */
  private readonly isTest: boolean;
  private room: ForwardedRoom | undefined;
  /** Where media go on until everybody has arrived. */
  private readonly earlier = new Set<ForwardedRoom>();
  private count = 0;
  /** Servers that died one after the other. */
  private losses = 0;
  private readonly warned = new WeakSet<Endpoint>();
  private awaited = new Set<string>();
  private hasArrived = false;
  private arrival: NodeJS.Timeout | undefined;
  private looks: NodeJS.Timeout | undefined;
  /** Endpoints that don't reach the server: with them, media go from page to page. */
  private readonly direct = new Set<string>();
  private rest: NodeJS.Timeout | undefined;
  private restMs = REST_MS.first;
  private figures: Record<string, SharedFigures> = {};
  private figuresTimer: NodeJS.Timeout | undefined;

  constructor(
    id: string,
    endpoints: ReadonlyMap<string, Endpoint>,
    servers?: ForwardingServers,
    isTest = false,
  ) {
    this.isTest = isTest;
    this.id = id;
    this.endpoints = endpoints;
    this.servers = servers;
  }

  /** The number of the way that media take; 0: from page to page. */
  get way() {
    return this.room?.number ?? 0;
  }

  /** Takes the server's way once there are many people. `newcomer` is told of it by what lets them in. */
  follow(newcomer?: Endpoint) {
    if (this.room || this.rest || !this.servers?.available) return;
    if (this.countPeople() > (this.isTest ? 0 : directPeople())) this.begin(newcomer);
  }

  /** Tells a newcomer what they have to know. */
  brief(endpoint: Endpoint) {
    if (this.room) endpoint.session.send(this.directMessage);
    this.warn();
  }

  /** Without a server people should know what a large call means. */
  private warn() {
    if (this.room || this.isTest || this.countPeople() <= directPeople()) return;
    for (const endpoint of this.endpoints.values()) {
      if (this.warned.has(endpoint)) continue;
      this.warned.add(endpoint);
      endpoint.session.send({ type: 'crowded' });
    }
  }

  /** A recording that begins changes nothing for those who are filmed: neither the way that their media take, nor who hears them. */
  private countPeople() {
    return [...this.endpoints.values()].filter(
      ({ name, away, session }) =>
        !away && !screenOwner(name) && name !== LISTENER && !session.identity?.recorder,
    ).length;
  }

  /** Media take a new way, on the same server or on another: nothing of what went before gets into it. */
  renew() {
    if (this.room) this.begin();
  }

  receive(endpoint: Endpoint, message: Request) {
    const { room } = this;
    if (message.type === 'figures') return this.collect(endpoint, message.figures);
    if (message.type === 'sources') {
      endpoint.sources = message.sources;
      this.tell({ type: 'sources', endpoint: endpoint.id, sources: message.sources }, endpoint);
      room?.refresh();
    } else if (message.type === 'layers') {
      endpoint.layers = message.layers;
      room?.serve(endpoint.id);
    } else if ('offer' in message.data) {
      if (message.data.way === this.way) void room?.connect(endpoint, message.connection, message.data.offer);
    } else if ('answer' in message.data) {
      for (const one of this.rooms) one.answer(endpoint, message.connection, message.data.answer);
    } else room?.arrive(endpoint, message.connection);
  }

  /** Takes an endpoint out: from this moment on it is neither heard nor seen, and hears and sees nobody. */
  drop(id: string) {
    for (const room of this.rooms) room.disconnect(id);
    delete this.figures[id];
    this.awaited.delete(id);
    if (this.direct.delete(id)) this.tell(this.directMessage);
    this.checkArrival();
  }

  close() {
    clearTimeout(this.arrival);
    clearInterval(this.looks);
    clearTimeout(this.rest);
    clearTimeout(this.figuresTimer);
    for (const room of this.rooms) room.close();
    this.room = undefined;
    this.earlier.clear();
  }

  private get rooms() {
    return [...this.earlier, ...(this.room ? [this.room] : [])];
  }

  private begin(except?: Endpoint) {
    if (this.room) this.earlier.add(this.room);
    this.count += 1;
    const room: ForwardedRoom = new ForwardedRoom({
      number: this.count,
      id: `${this.id}-${this.count}`,
      endpoints: this.endpoints,
      servers: this.servers!,
      onEnd: (error, wasOpen) => this.lose(room, error, wasOpen),
      onArrival: () => this.checkArrival(),
    });
    this.room = room;
    const isAwaited = ({ id, away }: Endpoint) => !away && !this.direct.has(id);
    this.awaited = new Set([...this.endpoints.values()].filter(isAwaited).map(({ id }) => id));
    this.hasArrived = false;
    clearTimeout(this.arrival);
    clearInterval(this.looks);
    const end = Date.now() + ARRIVAL_MS;
    this.looks = setInterval(() => this.look(room, end), LOOK_MS);
    this.tell({ type: 'forwarding', way: this.way }, except);
  }

  private checkArrival() {
    const { room } = this;
    if (!room) return;
    const late = [...this.direct].filter((id) => room.arrived.has(id));
    for (const id of late) this.direct.delete(id);
    if (late.length > 0) this.tell(this.directMessage);
    if (this.hasArrived || ![...this.awaited].every((id) => room.arrived.has(id))) return;
    this.hasArrived = true;
    clearTimeout(this.arrival);
    this.arrival = setTimeout(() => this.settle(), OVERLAP_MS);
  }

  /** Pages that can't get through, or are too slow, aren't left without the others. */
  private look(room: ForwardedRoom, end: number) {
    if (this.isTest) return;
    const lost = room.lost(REACH_MS);
    if (room.arrived.size > 0 || this.hasArrived) {
      if (!this.hasArrived && Date.now() > end)
        lost.push(...[...this.awaited].filter((id) => !room.arrived.has(id)));
      const news = lost.filter((id) => !this.direct.has(id));
      if (news.length === 0) return;
      for (const id of news) {
        this.direct.add(id);
        this.awaited.delete(id);
      }
      this.tell(this.directMessage);
      this.checkArrival();
    } else if (lost.length * 2 > this.awaited.size) {
      console.warn(
        'Forwarding: no page reaches the server, so this call goes on from page to page. Does a firewall stand before its ports (MEDIA_PORTS), or a NAT (MEDIA_ADDRESS)?',
      );
      this.giveUp();
    }
  }

  private get directMessage(): ServiceMessage {
    return { type: 'direct', endpoints: [...this.direct] };
  }

  private settle() {
    this.losses = 0;
    this.restMs = REST_MS.first;
    this.tell({ type: 'forwarding', way: this.way, arrived: true });
    for (const room of this.earlier) room.close();
    this.earlier.clear();
  }

  private lose(room: ForwardedRoom, error: Error, wasOpen: boolean) {
    this.earlier.delete(room);
    if (this.room !== room) return;
    console.warn('Forwarding:', error.message);
    this.room = undefined;
    this.losses += 1;
    // where none could be opened, all were tried
    if (wasOpen && this.losses <= MOST_LOSSES) this.begin();
    else this.giveUp();
  }

  private giveUp() {
    clearTimeout(this.arrival);
    clearInterval(this.looks);
    for (const room of this.rooms) room.close();
    this.earlier.clear();
    this.room = undefined;
    this.direct.clear();
    this.losses = 0;
    this.tell({ type: 'forwarding', way: 0 });
    this.warn();
    this.rest = setTimeout(() => {
      this.rest = undefined;
      this.follow();
    }, this.restMs);
    this.restMs = Math.min(2 * this.restMs, REST_MS.most);
  }

  /** One message with the figures of all, in place of one for each pair. */
  private collect({ id }: Endpoint, figures: SharedFigures) {
    this.figures[id] = figures;
    this.figuresTimer ??= setTimeout(() => {
      this.figuresTimer = undefined;
      this.tell({ type: 'figures', figures: this.figures });
      this.figures = {};
    }, FIGURES_MS);
  }

  private tell(message: ServiceMessage, except?: Endpoint) {
    for (const endpoint of this.endpoints.values())
      if (endpoint !== except && !endpoint.away) endpoint.session.send(message);
  }
}
