import type { IncomingMessage } from 'node:http';
import type { WebSocket } from 'ws';
import { Allowance } from './Allowance';
import { callerOf } from './origin';
import type { Session, Sessions } from './Sessions';

/** The most connections of one browser, in which each open page has two. */
const MOST_SOCKETS = 100;
/** How many people's share all callers without a cookie get together, at one address: they are no browsers. */
const STRANGERS = 5;

/** What one browser takes of the service. */
export class Share {
  sockets = 0;
  readonly allowance: Allowance;
  private readonly most: number;
  /** The queue of this browser's requests: empty once the latest has begun, and everybody else has had a turn since. */
  private line: Promise<void> | undefined;

  constructor(people = 1) {
    this.allowance = new Allowance(people);
    this.most = MOST_SOCKETS * people;
  }

  get isTaken() {
    return this.sockets >= this.most;
  }

  count(socket: WebSocket) {
    this.sockets += 1;
    socket.on('close', () => {
      this.sockets -= 1;
    });
  }

  /** What a request has to wait for: of hundreds at once, one is answered before the others' come. */
  turn(): Promise<void> | undefined {
    const before = this.line;
    const next = (before ?? Promise.resolve()).then(() => new Promise<void>((go) => setImmediate(go)));
    this.line = next;
    void next.then(() => {
      if (this.line === next) this.line = undefined;
    });
    return before;
  }
}

/** Each person's share of the service: whoever takes all of theirs slows nobody else. */
export class Shares {
  private readonly sessions: Sessions;
  private readonly known = new WeakMap<Session, Share>();
  private readonly strangers = new Map<string, Share>();

  constructor(sessions: Sessions) {
    this.sessions = sessions;
  }

  of(session: Session, request: Pick<IncomingMessage, 'headers' | 'socket'>): Share {
    const isKnown = this.sessions.has(session);
    const address = callerOf(request);
    const held = isKnown ? this.known.get(session) : this.strangers.get(address);
    if (held) return held;
    const share = new Share(isKnown ? 1 : STRANGERS);
    if (isKnown) this.known.set(session, share);
    else this.strangers.set(address, share);
    return share;
  }

  /** Forgets the addresses from which nobody is connected. */
  clean() {
    for (const [address, { sockets }] of this.strangers) if (sockets === 0) this.strangers.delete(address);
  }
}
