import type { WebSocket } from 'ws';
import { ZodError, z } from 'zod';
import { type Allowance, processorTime } from './Allowance';
import { touch } from './Memory';
import { Refusal } from './Refusal';
import { readJson } from './readJson';
import type { Session, Sessions } from './Sessions';
import type { Sockets } from './Sockets';

type Params = Record<string, unknown>;

/** What a client sends along with a perform: its own words, to be read with a schema and never trusted. */
// biome-ignore lint/suspicious/noExplicitAny: read with a schema by each perform
type Sent = any;

/** One client on one channel. `who` is what `admit` found out about it. */
export interface Subscriber<Who = unknown> {
  readonly who: Who;
  readonly params: Params;
  readonly session: Session;
  /** Where it is subscribed, for pushes to the others. */
  readonly channel: Channel<Who>;
  /** Pushes to this client alone. */
  push(message: object): void;
}

export interface ChannelDefinition<Who> {
  /** Who is this? By the session or a signed token alone. Nothing, or a thrown refusal, rejects the subscription. */
  admit(params: Params, session: Session): Who | undefined;
  /** Right after the confirmation: the place for a first push. */
  joined?(subscriber: Subscriber<Who>): void;
  /** What clients may ask for, by action name. One that only passes something on says `false`: nothing is kept. */
  performs?: Record<string, (subscriber: Subscriber<Who>, data: Sent) => unknown>;
  /** The client has unsubscribed or is gone. */
  left?(subscriber: Subscriber<Who>): void;
}

/** One channel with everybody who listens to it. A named event carries its name in the key `event`. */
export class Channel<Who> {
  readonly subscribers = new Set<Subscriber<Who>>();
  readonly definition: ChannelDefinition<Who>;

  constructor(definition: ChannelDefinition<Who>) {
    this.definition = definition;
  }

  /** Pushes one message to all, or to those whom `to` approves. */
  push(message: object, to: (who: Who, subscriber: Subscriber<Who>) => boolean = () => true) {
    for (const subscriber of this.subscribers) if (to(subscriber.who, subscriber)) subscriber.push(message);
  }

  /** Pushes to each what they may see; nothing where there is nothing for them. */
  pushEach(message: (who: Who, subscriber: Subscriber<Who>) => object | undefined) {
    for (const subscriber of this.subscribers) {
      const own = message(subscriber.who, subscriber);
      if (own) subscriber.push(own);
    }
  }
}

// biome-ignore lint/suspicious/noExplicitAny: each channel knows its own kind of subscriber
type AnyChannel = Channel<any>;

/** How changes of the data are kept: soon after `save`, at once by `commit`. */
interface Keeper {
  save(): void;
  commit(): void;
}

/**
 * What is on its way to people. It leaves at the end of the moment in which it was said, when all that it tells of is
 * kept: nobody sees their vote counted that a crash would take back. Hundreds who speak at once change one meeting, which
 * is written once.
 */
class Outbox {
  private readonly keeper: Keeper;
  private messages: [WebSocket, string][] = [];
  private readonly speakers = new Set<Allowance>();

  constructor(keeper: Keeper) {
    this.keeper = keeper;
  }

  /** Whoever speaks now pays for what is written and sent because of it. */
  hear(speaker: Allowance) {
    this.speakers.add(speaker);
  }

  add(socket: WebSocket, message: object) {
    if (this.messages.length === 0) setImmediate(() => this.deliver());
    this.messages.push([socket, JSON.stringify(message)]);
  }

  deliver() {
    const began = processorTime();
    this.keeper.commit();
    const { messages } = this;
    this.messages = [];
    for (const [socket, text] of messages) if (socket.readyState === socket.OPEN) socket.send(text);
    const cost = (processorTime() - began) / this.speakers.size;
    for (const speaker of this.speakers) speaker.spend(cost);
    this.speakers.clear();
  }
}

/** The push connection: one socket per page at "/cable" that carries all channels (protocol actioncable-v1-json). */
export class Cable {
  private readonly outbox: Outbox;
  private readonly channels = new Map<string, AnyChannel>();
  private readonly connections = new Set<Connection>();
  private readonly pings: NodeJS.Timeout;

  constructor(sockets: Sockets, sessions: Sessions, keeper: Keeper) {
    const outbox = new Outbox(keeper);
    this.outbox = outbox;
    sockets.add('/cable', {
      protocols: ['actioncable-v1-json'],
      admit: ({ session }) => session,
      open: (socket, session, allowance) => {
        socket.on('message', () => outbox.hear(allowance));
        const connection = new Connection(socket, session, this.channels, outbox, keeper.save);
        this.connections.add(connection);
        socket.on('close', () => this.connections.delete(connection));
      },
    });
    sessions.onEnd((session) => {
      for (const connection of this.connections) if (connection.session === session) connection.end();
    });
    this.pings = setInterval(() => {
      for (const connection of this.connections) connection.ping();
    }, 3000);
  }

  channel<Who>(name: string, definition: ChannelDefinition<Who>) {
    const channel = new Channel(definition);
    this.channels.set(name, channel);
    return channel;
  }

  close() {
    clearInterval(this.pings);
    this.outbox.deliver();
  }
}

/** No page of ours comes near. */
const MOST_FAULTS = 100;
const MOST_SUBSCRIPTIONS = 100;
/** How many letters may name a subscription: they are held as long as it is, and go along with each push. */
const LONGEST_IDENTIFIER = 10_000;
/** How often one person may listen to one channel, on all of their pages: each push goes to every one of them. */
const MOST_LISTENING = 50;
/** How often a session's last sign of life is noted: people who are alone in a meeting send no other requests. */
const SEEN_MS = 30_000;

/** In a meeting people are known by their participant, whichever way they came; elsewhere by their account. */
const personOf = ({ who, session }: Pick<Subscriber, 'who' | 'session'>) =>
  (Object(who) as { participant?: object }).participant ?? session.accountId ?? session;

interface Command {
  command: string;
  identifier: string;
  data: string;
}

class Connection {
  readonly session: Session;
  private readonly socket: WebSocket;
  private readonly outbox: Outbox;
  private readonly held = new Map<string, { channel: AnyChannel; subscriber: Subscriber }>();
  private isOver = false;

  constructor(
    socket: WebSocket,
    session: Session,
    channels: Map<string, AnyChannel>,
    outbox: Outbox,
    changed: () => void,
  ) {
    this.socket = socket;
    this.outbox = outbox;
    this.session = session;
    socket.on('message', async (text) => {
      if (this.isOver) return;
      if (Date.now() - session.lastSeen > SEEN_MS) touch(session).lastSeen = Date.now();
      try {
        await this.obey(readJson(String(text)) as Command, channels, changed);
      } catch (error) {
        report(error);
      }
    });
    socket.on('close', () => {
      for (const identifier of [...this.held.keys()]) this.leave(identifier);
    });
    this.send({ type: 'welcome' });
    this.ping();
  }

  ping() {
    this.send({ type: 'ping', message: Date.now() / 1000 });
  }

  /** The client connects again at once, as whoever it then is. One that stays on the line is heard no more. */
  end() {
    this.send({ type: 'disconnect', reason: 'session_ended', reconnect: true });
    this.isOver = true;
    setImmediate(() => this.socket.close());
  }

  private async obey(
    { command, identifier, data }: Command,
    channels: Map<string, AnyChannel>,
    changed: () => void,
  ) {
    if (command === 'subscribe') this.join(identifier, channels);
    else if (command === 'unsubscribe') this.leave(identifier);
    else if (command === 'message') {
      const { action, valid_until, ...sent } = readJson(data) as Params & { action: string };
      // it lay in a dead line until now, and whoever sent it was told that it failed
      if (typeof valid_until === 'number' && Date.now() > valid_until) return;
      const { channel, subscriber } = this.held.get(identifier) ?? {};
      const { performs = {} } = channel?.definition ?? {};
      if (!subscriber || !Object.hasOwn(performs, action)) return;
      let result: unknown;
      try {
        result = performs[action]?.(subscriber, sent);
        if (result instanceof Promise) result = await result;
      } finally {
        // also what it had changed before it failed
        if (result !== false) {
          const { who } = subscriber;
          for (const one of [who, ...Object.values(who ?? {})]) touch(one);
          changed();
        }
      }
    }
  }

  private join(identifier: string, channels: Map<string, AnyChannel>) {
    if (this.held.has(identifier) || this.held.size >= MOST_SUBSCRIPTIONS) return;
    const { channel: name, ...params } = readJson(identifier) as Params & { channel: string };
    const channel = channels.get(name);
    let who: unknown;
    try {
      who = channel?.definition.admit(params, this.session);
    } catch (error) {
      report(error);
    }
    const isTooLong = identifier.length > LONGEST_IDENTIFIER;
    if (!channel || who === undefined || isTooLong || this.hasShare(channel, who))
      return this.send({ type: 'reject_subscription', identifier });
    const subscriber: Subscriber = {
      who,
      params,
      session: this.session,
      channel,
      push: (message) => this.send({ identifier, message }),
    };
    this.held.set(identifier, { channel, subscriber });
    channel.subscribers.add(subscriber);
    this.send({ type: 'confirm_subscription', identifier });
    channel.definition.joined?.(subscriber);
  }

  /** Whether this person listens to the channel as often as one may already. */
  private hasShare({ subscribers }: AnyChannel, who: unknown) {
    const person = personOf({ who, session: this.session });
    let count = 0;
    for (const other of subscribers) if (personOf(other) === person) count += 1;
    return count >= MOST_LISTENING;
  }

  private leave(identifier: string) {
    const { channel, subscriber } = this.held.get(identifier) ?? {};
    if (!channel || !subscriber) return;
    this.held.delete(identifier);
    channel.subscribers.delete(subscriber);
    try {
      channel.definition.left?.(subscriber);
    } catch (error) {
      report(error);
    }
  }

  private send(message: object) {
    if (!this.isOver && this.socket.readyState === this.socket.OPEN) this.outbox.add(this.socket, message);
  }
}

/** What clients wrote wrong and the log has told. */
const faults = new Set<string>();
/** How often the log has told of each other error: whoever finds one could fill the disk with it. */
const failures = new Map<string, number>();

function report(error: unknown) {
  if (error instanceof Refusal) return;
  if (!(error instanceof ZodError || error instanceof SyntaxError)) {
    const place = error instanceof Error ? String(error.stack?.split('\n    at ').slice(1, 4)) : '';
    const times = (failures.get(place) ?? 0) + 1;
    failures.set(place, times);
    if (times <= MOST_FAULTS) console.error('cable:', error);
    return;
  }
  // What a client wrote wrong is told once, and in one line: they could write it all day.
  const fault = error instanceof ZodError ? z.prettifyError(error).replace(/\s+/g, ' ') : 'no JSON';
  if (faults.size >= MOST_FAULTS || faults.has(fault)) return;
  faults.add(fault);
  console.error('cable: a client sent', fault.slice(0, 200));
}
