import { randomBytes } from 'node:crypto';
import type { WebSocket } from 'ws';
import { LosslessQueue } from '../../../../src/media/conferencing/signalling/LosslessQueue';
import {
  type ClientMessage,
  type Numbered,
  RESUME_MS,
  type ServiceFrame,
  type ServiceMessage,
} from '../../../../src/media/conferencing/signalling/protocol';

/** Who a media token speaks for. */
export interface MediaIdentity {
  room: string;
  /** Nothing for a service's own participants and for the connection test. */
  participantId: number | null;
  /** What a participant without an id is called, such as "Transcriber". */
  name: string;
  role: 'moderator' | 'participant';
  /** Whether it bridges the meeting's phone call. */
  gateway: boolean;
  /** Whether it films the meeting, and nobody sees it. */
  recorder?: boolean;
  /** The visit to the meeting that the token was given to; nothing where there is no meeting. */
  visit?: number;
}

/** How long a session waits for its client to come back. Its last try may still be on its way. */
export const GRACE_MS = RESUME_MS + 2_000;
/** Close codes of a client that left or moved on to another page. */
const DELIBERATE = new Set([1000, 1001]);
/** How many messages a client may leave unconfirmed, and for how long, before it counts as stuck. */
const LONG_QUEUE = { messages: 2_000, ms: RESUME_MS };
/** The most messages that wait for one client. */
const LONGEST_QUEUE = 50_000;

/** One client's signalling. It outlives the sockets that carry it. */
export class Session {
  readonly id = randomBytes(18).toString('base64url');
  readonly identity: MediaIdentity;
  private readonly queue = new LosslessQueue<ServiceMessage>();
  private readonly receive: (message: ClientMessage) => void;
  private readonly ended: (reason?: string) => void;
  private socket: WebSocket | undefined;
  private grace: NodeJS.Timeout | undefined;
  private over = false;
  /** When the client last confirmed something, or had nothing to confirm. */
  private confirmedAt = Date.now();

  get connected() {
    return this.socket !== undefined;
  }

  constructor(
    identity: MediaIdentity,
    receive: (message: ClientMessage) => void,
    ended: (reason?: string) => void,
  ) {
    this.identity = identity;
    this.receive = receive;
    this.ended = ended;
  }

  /** Goes on over this socket. `received` is the last message that the client has got. */
  attach(socket: WebSocket, received: number) {
    clearTimeout(this.grace);
    this.socket?.terminate();
    this.socket = socket;
    this.confirm(received);
    this.write({ welcome: { session: this.id, received: this.queue.received } });
    for (const message of this.queue.rest()) this.write(message);
  }

  /** The socket is gone: for good when the page said so (it closed or moved on), else perhaps not. */
  detach(socket: WebSocket, code: number) {
    if (this.socket !== socket) return;
    this.socket = undefined;
    if (DELIBERATE.has(code)) this.end();
    else if (!this.over) this.grace = setTimeout(() => this.end(), GRACE_MS);
  }

  take({ n, ack, body }: Omit<Numbered<ClientMessage>, 'body'> & { body?: ClientMessage }) {
    if (this.over) return;
    this.confirm(ack);
    if (this.queue.take({ n, ack, body }) && body) this.receive(body);
  }

  pong(ack: number) {
    this.confirm(ack);
    this.write({ pong: this.queue.received });
  }

  send(body: ServiceMessage) {
    if (this.over) return;
    if (this.queue.length === 0) this.confirmedAt = Date.now();
    this.write(this.queue.add(body));
    const { length } = this.queue;
    const isStuck = length > LONG_QUEUE.messages && Date.now() - this.confirmedAt > LONG_QUEUE.ms;
    if (isStuck || length > LONGEST_QUEUE) this.end();
  }

  private confirm(n: number) {
    const { length } = this.queue;
    this.queue.confirm(n);
    if (this.queue.length < length) this.confirmedAt = Date.now();
  }

  /** With a reason, the client is told why it is out. */
  end(reason?: string) {
    if (this.over) return;
    this.over = true;
    clearTimeout(this.grace);
    if (reason !== undefined) this.write({ ended: reason });
    this.socket?.close(1000);
    this.ended(reason);
  }

  /** Lets the client go without a word: it comes back to whoever serves the room next. */
  forsake() {
    this.over = true;
    clearTimeout(this.grace);
    this.socket?.terminate();
  }

  private write(frame: ServiceFrame) {
    if (this.socket?.readyState === 1) this.socket.send(JSON.stringify(frame));
  }
}
