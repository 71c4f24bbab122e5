import { ConnectionErrors } from '../constants';
import { LibraryEmitter } from '../LibraryEmitter';
import { log } from '../log';
import { LosslessQueue } from './LosslessQueue';
import {
  type ClientFrame,
  type ClientMessage,
  CONFIRM_EACH,
  type ServiceFrame,
  type ServiceMessage,
} from './protocol';

interface LinkEventMap {
  open: [];
  message: [message: ServiceMessage];
  /** The socket dropped; messages wait until it is back. */
  suspended: [];
  resumed: [];
  /** There is no way back into this session. The name is one of `ConnectionErrors`. */
  failed: [name: string, reason: string];
  /** The service put this client out. */
  ended: [reason: string];
}

/** A socket that isn't welcomed by then is given up. */
const CONNECT_MS = 8_000;
const BEAT_MS = 5_000;
/** How many beats without a word mean that the socket is dead, whatever the browser believes. */
const SILENT_BEATS = 2;
/** How soon an answer is due when the network has just changed. */
const PROBE_MS = 3_000;
/** Close code of a socket that another one replaces. */
const GIVEN_UP = 4000;
const RETRY_MS = [0, 500, 1_000, 2_000];

/**
 * The way to the signalling service. It outlives its sockets: what is said while one is gone arrives over the next,
 * in order and once. It never gives up by itself: media go from page to page and don't need the service, so that an
 * outage of any length may leave them as they are. Once the service is back, it says whether the session still holds.
 */
export class SignallingLink extends LibraryEmitter<LinkEventMap> {
  readonly #queue = new LosslessQueue<ClientMessage>();
  readonly #url: string;
  /** Gives the token for each connection: the first one may have run out when a long call's socket drops. */
  readonly #token: () => string;
  readonly #createSocket: (url: string) => WebSocket;
  #state: 'new' | 'connecting' | 'open' | 'suspended' | 'closed' = 'new';
  #session: string | undefined;
  #socket: WebSocket | undefined;
  #timer: ReturnType<typeof setTimeout> | undefined;
  #lastBeat = 0;
  #silentBeats = 0;
  #tries = 0;

  constructor(url: string, token: () => string, createSocket = (address: string) => new WebSocket(address)) {
    super();
    this.#url = url;
    this.#token = token;
    this.#createSocket = createSocket;
  }

  get open(): boolean {
    return this.#state === 'open' || this.#state === 'suspended';
  }

  get suspended(): boolean {
    return this.#state === 'suspended';
  }

  connect(): void {
    if (this.#state !== 'new') return;
    this.#state = 'connecting';
    globalThis.addEventListener?.('online', this.probe);
    this.#openSocket();
  }

  send(message: ClientMessage): void {
    if (!this.open) return;
    const frame = this.#queue.add(message);
    if (this.#state === 'open') this.#write(frame);
  }

  close(): void {
    if (this.#state === 'closed') return;
    this.#state = 'closed';
    globalThis.removeEventListener?.('online', this.probe);
    clearTimeout(this.#timer);
    const socket = this.#socket;
    this.#socket = undefined;
    socket?.close(1000);
  }

  #openSocket(): void {
    const socket = this.#createSocket(this.#url);
    this.#socket = socket;
    const isCurrent = () => this.#socket === socket;
    socket.onopen = () => {
      const hello = { token: this.#token(), session: this.#session, received: this.#queue.received };
      if (isCurrent()) this.#write({ hello });
    };
    socket.onclose = () => isCurrent() && this.#drop();
    socket.onmessage = ({ data }) => isCurrent() && this.#receive(JSON.parse(data));
    this.#schedule(() => this.#drop(), CONNECT_MS);
  }

  #receive(frame: ServiceFrame): void {
    this.#silentBeats = 0;
    // a welcome alone proves nothing: a service that closes each time is asked less and less often
    if ('body' in frame || 'pong' in frame) this.#tries = 0;
    if ('body' in frame) {
      if (this.#queue.take(frame)) this.emit('message', frame.body);
      if (this.#queue.received % CONFIRM_EACH === 0) this.#write({ ping: this.#queue.received });
    } else if ('pong' in frame) this.#queue.confirm(frame.pong);
    else if ('welcome' in frame) this.#welcome(frame.welcome);
    else if ('ended' in frame) {
      this.close();
      this.emit('ended', frame.ended);
    } else if (frame.refused === 'token')
      this.#fail(ConnectionErrors.PASSWORD_REQUIRED, 'The token is not valid.');
    else this.#fail(ConnectionErrors.DROPPED, 'The session has run out.');
  }

  #welcome({ session, received }: { session: string; received: number }): void {
    const first = this.#session === undefined;
    this.#session = session;
    this.#state = 'open';
    this.#queue.confirm(received);
    for (const message of this.#queue.rest()) this.#write(message);
    this.#lastBeat = Date.now();
    this.#schedule(this.#beat, BEAT_MS);
    log.info(first ? 'signalling open' : 'signalling resumed');
    this.emit(first ? 'open' : 'resumed');
  }

  /** The socket is gone, or as good as gone. */
  #drop() {
    const socket = this.#socket;
    this.#socket = undefined;
    // the service must not take it for a farewell, should it still arrive
    socket?.close(GIVEN_UP);
    if (this.#session === undefined)
      return this.#fail(ConnectionErrors.OTHER, 'The service can’t be reached.');
    if (this.#state === 'open') {
      this.#state = 'suspended';
      log.warn('signalling lost');
      this.emit('suspended');
    }
    if (this.#state !== 'suspended') return;
    this.#schedule(() => this.#openSocket(), RETRY_MS[Math.min(this.#tries++, RETRY_MS.length - 1)]!);
  }

  #fail(name: string, reason: string): void {
    this.close();
    this.emit('failed', name, reason);
  }

  readonly #beat = () => {
    const now = Date.now();
    // a beat that comes late has slept, with the machine or in a hidden page: the silence means nothing yet
    if (now - this.#lastBeat > 3 * BEAT_MS) this.#silentBeats = 0;
    this.#lastBeat = now;
    if (this.#silentBeats >= SILENT_BEATS) return this.#drop();
    this.#silentBeats += 1;
    this.#write({ ping: this.#queue.received });
    this.#schedule(this.#beat, BEAT_MS);
  };

  /** The network may have changed: is it still the one that the socket went through? */
  readonly probe = (): void => {
    if (this.#state === 'suspended') {
      this.#tries = 0;
      this.#drop();
    } else if (this.#state === 'open') {
      this.#silentBeats = SILENT_BEATS;
      this.#write({ ping: this.#queue.received });
      this.#schedule(this.#beat, PROBE_MS);
    }
  };

  #schedule(action: () => void, delay: number): void {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(action, delay);
  }

  #write(frame: ClientFrame): void {
    if (this.#socket?.readyState === 1) this.#socket.send(JSON.stringify(frame));
  }
}
