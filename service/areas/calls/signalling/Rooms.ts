import type { WebSocket } from 'ws';
import type { ClientMessage, ServiceFrame } from '../../../../src/media/conferencing/signalling/protocol';
import type { Tokens } from '../../../ground/Tokens';
import { ForwardingServers } from './forwarding/ForwardingServers';
import { readFrame } from './messages';
import { type CaptionWish, isScreen, NOT_ALLOWED, Room } from './Room';
import { RELAY_SECONDS, relaysFor } from './relays';
import { type MediaIdentity, Session } from './Session';

const TOKEN_SECONDS = 24 * 60 * 60;
/** Relays have new passwords long before the old ones run out. */
const RENEWAL_MS = (RELAY_SECONDS * 1000) / 2;
const PING_MS = 5_000;
/** How many pings without an answer mean that the other end is gone. */
const MISSED_PINGS = 2;
const HELLO_MS = 10_000;
/** How long a page may take to say over another connection that it takes part. Then it is shown without. */
const ANNOUNCEMENT_MS = 2_000;

interface Content extends MediaIdentity {
  issued: number;
}

/** Who watches the doors of the rooms: the meetings, which know who was let in. */
export interface Doorkeeper {
  /** Whether they may hear the others. Asked whenever somebody connects, and again when they join. */
  mayEnter(identity: MediaIdentity): boolean;
  /** Whether the others know that they are there. */
  isSeen(identity: MediaIdentity): boolean;
  /** Whoever is muted doesn't speak, whatever their client reports. */
  isMuted?(identity: MediaIdentity): boolean;
  /** What they are by now: much can have happened since their token was given out. */
  roleOf?(identity: MediaIdentity): MediaIdentity['role'];
  /** Whether they may show everybody their screen, with its sound. */
  mayShare?(identity: MediaIdentity): boolean;
  /** Shows them to the others: they hear them from now on. */
  show(identity: MediaIdentity): void;
  /** Whether a room's media are encrypted from end to end: kept while nobody is there, and when the service starts anew. */
  encryption?(room: string): { on: boolean } | undefined;
}

/** All rooms with somebody in them, and the sessions that lead there. */
export class Rooms {
  private readonly rooms = new Map<string, Room>();
  private readonly sessions = new Map<string, Session>();
  /** Times by room, or by room and participant: tokens issued before them are void. */
  private readonly barred = new Map<string, number>();
  /** Why sessions were ended: a client that slept through it learns it when it comes back. */
  private readonly ended = new Map<string, { reason: string; time: number }>();
  private readonly missed = new Map<WebSocket, number>();
  /** How long people have spoken, by room and participant, until it is written down. */
  private readonly speech = new Map<string, number>();
  private readonly pings = setInterval(() => this.ping(), PING_MS);
  private readonly renewals = setInterval(() => this.renewRelays(), RENEWAL_MS);
  private readonly tokens: Tokens;
  /** Who wants to join, while their page hasn't said that they take part. */
  private readonly unannounced = new Map<Session, { enter(): void; timer: NodeJS.Timeout }>();
  /** Who is asked each time that a person with a good token comes. */
  door: Doorkeeper | undefined;
  private readonly wishCaptions: CaptionWish;
  private readonly servers = new ForwardingServers();

  constructor(tokens: Tokens, wishCaptions: CaptionWish) {
    this.tokens = tokens;
    this.wishCaptions = wishCaptions;
  }

  issue(identity: MediaIdentity) {
    return this.tokens.sign('media', { ...identity, issued: Date.now() } satisfies Content, TOKEN_SECONDS);
  }

  open(socket: WebSocket, room: string) {
    let session: Session | undefined;
    const late = setTimeout(() => socket.close(1008), HELLO_MS);
    this.missed.set(socket, 0);
    socket.on('pong', () => this.missed.set(socket, 0));
    socket.on('close', (code) => {
      clearTimeout(late);
      this.missed.delete(socket);
      session?.detach(socket, code);
    });
    socket.on('message', (text) => {
      let frame: ReturnType<typeof readFrame>;
      try {
        frame = readFrame(String(text));
      } catch {
        return socket.close(1008);
      }
      try {
        if ('hello' in frame) {
          if (session) return;
          clearTimeout(late);
          session = this.admit(socket, room, frame.hello);
        } else if ('ping' in frame) session?.pong(frame.ping);
        else session?.take(frame);
      } catch (error) {
        console.error('Signalling:', error);
      }
    });
  }

  /** Ends the media of a room, or of one participant in it. Unless `forGood` is false, their tokens are void. */
  end(name: string, participantId?: number, forGood = true) {
    if (forGood) this.barred.set(participantId === undefined ? name : `${name}/${participantId}`, Date.now());
    for (const session of this.sessionsOf(name, participantId))
      session.end(participantId === undefined ? 'ended' : 'removed');
  }

  /** Ends the sessions of a participant's visit that is over. Their next page may be connected already. */
  leave(name: string, participantId: number, visit: number) {
    for (const { session } of [...(this.rooms.get(name)?.members.values() ?? [])])
      if (session.identity.participantId === participantId && (session.identity.visit ?? 0) <= visit)
        session.end('left');
  }

  /** Lets sessions join that waited until the others see their participant. */
  announce(name: string, participantId: number) {
    for (const session of this.sessionsOf(name, participantId)) this.unannounced.get(session)?.enter();
  }

  /** The others don't see them any more, until they are connected again. */
  hide(name: string, participantId: number) {
    this.rooms.get(name)?.hide(participantId);
  }

  /** A service of ours leaves the room at once, however its page ended. */
  dismiss(name: string, service: string) {
    for (const session of this.sessionsOf(name))
      if (session.identity.participantId === null && session.identity.name === service) session.end('ended');
  }

  /** The participants who are in a room's media, and connected. */
  present(name: string): Set<number | null> {
    const members = [...(this.rooms.get(name)?.members.values() ?? [])];
    return new Set(
      members.flatMap(({ session }) => (session.connected ? [session.identity.participantId] : [])),
    );
  }

  /** How long a participant has spoken since this was asked last, in milliseconds. */
  takeSpeech(name: string, participantId: number): number {
    const key = `${name}/${participantId}`;
    const ms = this.speech.get(key) ?? 0;
    this.speech.delete(key);
    return ms;
  }

  /** Ends a room's encryption for everybody. */
  endEncryption(name: string) {
    this.rooms.get(name)?.encrypt(false);
  }

  /** Who may share a screen has changed. */
  checkScreens(name: string) {
    this.rooms.get(name)?.endScreens(this.mayShare);
  }

  setRole(name: string, participantId: number, role: MediaIdentity['role']) {
    this.rooms.get(name)?.setRole(participantId, role);
    this.checkScreens(name);
  }

  /** The service ends, not the meetings: nobody is told that the others have left. */
  close() {
    clearInterval(this.pings);
    clearInterval(this.renewals);
    for (const { timer } of this.unannounced.values()) clearTimeout(timer);
    for (const session of this.sessions.values()) session.forsake();
    for (const room of this.rooms.values()) room.close();
    this.servers.close();
  }

  private admit(
    socket: WebSocket,
    room: string,
    { token, session: id, received }: { token: string; session?: string; received: number },
  ) {
    const refuse = (answer: ServiceFrame) => {
      socket.send(JSON.stringify(answer));
      socket.close(1000);
      return undefined;
    };
    const content = this.tokens.read<Content>('media', token);
    if (!content || content.room !== room || this.isBarred(content) || !this.mayEnter(content))
      return refuse({ refused: 'token' });
    const end = id === undefined ? undefined : this.ended.get(id);
    if (end) return refuse({ ended: end.reason });
    const { issued: _, ...identity } = content;
    const session = id === undefined ? this.start(identity) : this.sessions.get(id);
    if (session?.identity.room !== room || session.identity.participantId !== content.participantId)
      return refuse({ refused: 'session' });
    session.attach(socket, received);
    // whoever may come in gets ready for it while they choose how
    if (id === undefined) session.send({ type: 'relays', relays: relaysFor(session.identity) });
    this.rooms.get(room)?.comeBack(session);
    return session;
  }

  private start(identity: MediaIdentity) {
    const session: Session = new Session(
      identity,
      (message) => this.receive(session, message),
      (reason) => {
        this.forgetWaiting(session);
        this.sessions.delete(session.id);
        if (reason !== undefined) this.ended.set(session.id, { reason, time: Date.now() });
        const room = this.roomOf(identity.room);
        room.drop(session);
        if (room.members.size === 0) {
          this.rooms.delete(room.name);
          room.close();
        }
      },
    );
    this.sessions.set(session.id, session);
    return session;
  }

  private receive(session: Session, message: ClientMessage) {
    const { identity } = session;
    const enter = () => {
      this.forgetWaiting(session);
      this.roomOf(identity.room).receive(session, message);
    };
    if (message.type === 'level' && this.door?.isMuted?.(identity)) return;
    if (message.type !== 'join') return enter();
    // much can have happened since they connected
    if (!this.mayEnter(identity)) return session.end('removed');
    identity.role = this.door?.roleOf?.(identity) ?? identity.role;
    if (isScreen(identity, message.name) && !this.mayShare(identity)) return session.end(NOT_ALLOWED);
    const { door } = this;
    if (!door || door.isSeen(identity)) return enter();
    const show = () => {
      if (!this.mayEnter(identity)) return session.end('removed');
      door.show(identity);
      enter();
    };
    this.forgetWaiting(session);
    this.unannounced.set(session, { enter, timer: setTimeout(show, ANNOUNCEMENT_MS) });
  }

  private forgetWaiting(session: Session) {
    clearTimeout(this.unannounced.get(session)?.timer);
    this.unannounced.delete(session);
  }

  private mayEnter(identity: MediaIdentity) {
    return this.door?.mayEnter(identity) ?? true;
  }

  private readonly mayShare = (identity: MediaIdentity) => this.door?.mayShare?.(identity) ?? true;

  private sessionsOf(name: string, participantId?: number) {
    return [...this.sessions.values()].filter(
      ({ identity }) =>
        identity.room === name && (participantId === undefined || identity.participantId === participantId),
    );
  }

  private roomOf(name: string) {
    let room = this.rooms.get(name);
    if (!room) {
      const onSpeech = (participantId: number, ms: number) => {
        const key = `${name}/${participantId}`;
        this.speech.set(key, (this.speech.get(key) ?? 0) + ms);
      };
      const region = process.env.MEDIA_REGION ?? 'ny';
      const encryption = this.door?.encryption?.(name);
      room = new Room(name, region, onSpeech, this.wishCaptions, this.servers, encryption);
      this.rooms.set(name, room);
    }
    return room;
  }

  private isBarred({ room, participantId, issued }: Content) {
    return [room, `${room}/${participantId}`].some((key) => issued <= (this.barred.get(key) ?? 0));
  }

  private renewRelays() {
    for (const room of this.rooms.values())
      for (const { session } of room.members.values())
        session.send({ type: 'relays', relays: relaysFor(session.identity) });
  }

  private ping() {
    for (const [socket, missed] of this.missed) {
      if (missed >= MISSED_PINGS) socket.terminate();
      else {
        this.missed.set(socket, missed + 1);
        socket.ping();
      }
    }
    const outdated = Date.now() - TOKEN_SECONDS * 1000;
    for (const [key, time] of this.barred) if (time < outdated) this.barred.delete(key);
    for (const [key, { time }] of this.ended) if (time < outdated) this.ended.delete(key);
  }
}
