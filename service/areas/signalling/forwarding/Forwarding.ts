import { screenOwner } from '../../../../src/media/conferencing/conference/Participant';
import type {
  ClientMessage,
  ServiceMessage,
  SharedFigures,
} from '../../../../src/media/conferencing/signalling/protocol';
import { type Endpoint, ForwardedRoom } from './ForwardedRoom';
import { directPeople, type ForwardingServers } from './ForwardingServers';

/** Whoever knows where the server is reaches it within this time, or not at all. */
const REACH_MS = 12_000;
/** So long everybody is waited for. Then the way holds as soon as most have arrived. */
const ARRIVAL_MS = 30_000;
const LOOK_MS = 2_000;
/** The last who arrives is heard by all before the earlier way ends. */
const OVERLAP_MS = 1_500;
const MOST_LOSSES = 3;
const FIGURES_MS = 2_000;
/** After a failure, calls go from page to page for so long. */
const REST_MS = 30_000;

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
  private rest: NodeJS.Timeout | undefined;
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

  /** Somebody has come. `newcomer` is told of the way by what lets them in. */
  follow(newcomer?: Endpoint) {
    if (this.room || this.rest || !this.servers?.available) return;
    if (this.countPeople() > (this.isTest ? 0 : directPeople())) this.begin(newcomer);
  }

  /** Without a server people should know what a large call means. */
  warn() {
    if (this.room || this.isTest || this.countPeople() <= directPeople()) return;
    for (const endpoint of this.endpoints.values()) {
      if (this.warned.has(endpoint)) continue;
      this.warned.add(endpoint);
      endpoint.session.send({ type: 'crowded' });
    }
  }

  private countPeople() {
    return [...this.endpoints.values()].filter(({ name, away }) => !away && !screenOwner(name)).length;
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
      room?.refresh();
    } else if ('offer' in message.data) {
      if (message.data.way === this.way) void room?.connect(endpoint, message.connection, message.data.offer);
    } else if ('answer' in message.data) {
      for (const one of this.rooms) one.answer(endpoint, message.connection, message.data.answer);
    } else room?.arrive(endpoint, message.connection);
  }

  /** They are out: neither heard nor seen from this moment on, and they hear and see nobody. */
  drop(id: string) {
    for (const room of this.rooms) room.disconnect(id);
    delete this.figures[id];
    this.awaited.delete(id);
    this.checkArrival();
  }

  close() {
    clearTimeout(this.arrival);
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
    this.awaited = new Set([...this.endpoints.values()].flatMap(({ id, away }) => (away ? [] : [id])));
    this.hasArrived = false;
    clearTimeout(this.arrival);
    this.arrival = setTimeout(() => this.judge(Date.now() + ARRIVAL_MS), LOOK_MS);
    this.tell({ type: 'forwarding', way: this.way }, except);
  }

  private checkArrival() {
    const { room } = this;
    if (!room || this.hasArrived || ![...this.awaited].every((id) => room.arrived.has(id))) return;
    this.hasArrived = true;
    clearTimeout(this.arrival);
    this.arrival = setTimeout(() => this.settle(), OVERLAP_MS);
  }

  private judge(end: number) {
    const { awaited, room } = this;
    const arrived = [...awaited].filter((id) => room!.arrived.has(id)).length;
    // where one gets through, the others are slow: page to page would only give their computers more to do
    const isShut = arrived === 0 && room!.lost(REACH_MS).length * 2 > awaited.size;
    if (Date.now() > end && arrived * 2 > awaited.size) this.settle();
    else if (isShut && !this.isTest) {
      console.warn(
        'Forwarding: no page reaches the server, so this call goes on from page to page. Does a firewall stand before its ports (MEDIA_PORTS), or a NAT (MEDIA_ADDRESS)?',
      );
      this.giveUp();
    } else this.arrival = setTimeout(() => this.judge(end), LOOK_MS);
  }

  private settle() {
    this.hasArrived = true;
    this.losses = 0;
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
    for (const room of this.rooms) room.close();
    this.earlier.clear();
    this.room = undefined;
    this.losses = 0;
    this.tell({ type: 'forwarding', way: 0 });
    this.warn();
    this.rest = setTimeout(() => {
      this.rest = undefined;
      this.follow();
    }, REST_MS);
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
