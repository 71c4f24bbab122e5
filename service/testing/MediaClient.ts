/*
 * Connects a test to the signalling over a WebSocket, says hello with the session and the count of
 * frames received, and collects the bodies that come back. Frames to send go through the queue
 * first, so that a second connect on the same client can take up the session and send what is
 * left. Tests take messages out of the heard list by type.
 */
import { expect } from 'vitest';
import { WebSocket } from 'ws';
import { LosslessQueue } from '../../src/media/conferencing/signalling/LosslessQueue';
import type {
  ClientMessage,
  ServiceFrame,
  ServiceMessage,
} from '../../src/media/conferencing/signalling/protocol';

/** A client that speaks the protocol of the signalling and keeps what it hears. */
export class MediaClient {
  readonly heard: ServiceMessage[] = [];
  readonly queue = new LosslessQueue<ClientMessage>();
  session: string | undefined;
  /** What it learns before it joins, so that it can get ready. */
  relays: RTCIceServer[] = [];
  /** How the service turned it away. */
  end: unknown;
  socket!: WebSocket;

  readonly url: string;
  readonly room: string;
  readonly token: string;

  constructor(url: string, room: string, token: string) {
    this.url = url;
    this.room = room;
    this.token = token;
  }

  async connect() {
    const socket = new WebSocket(`${this.url.replace('http', 'ws')}/signalling?room=${this.room}`);
    this.socket = socket;
    // Read before a welcome sets the session: a client that comes back doesn't wait for relays
    // again.
    const isNew = this.session === undefined;
    await new Promise((resolve) => socket.on('open', resolve));
    socket.send(
      JSON.stringify({
        hello: { token: this.token, session: this.session, received: this.queue.received },
      }),
    );
    // The first frame of whatever kind ends the wait. The listener stays and goes on filling the
    // heard list.
    await new Promise<void>((answered) => {
      socket.on('message', (text) => {
        const frame: ServiceFrame = JSON.parse(String(text));
        if ('welcome' in frame) {
          this.session = frame.welcome.session;
          this.queue.confirm(frame.welcome.received);
          // A frame that was queued while the socket wasn't open has no other way out than this
          // loop.
          for (const message of this.queue.rest()) socket.send(JSON.stringify(message));
        } else if ('body' in frame) {
          if (this.queue.take(frame)) this.heard.push(frame.body);
        } else if ('ended' in frame || 'refused' in frame) this.end = frame;
        answered();
      });
    });
    if (isNew && !this.end) this.relays = (await this.next('relays')).relays;
    return this;
  }

  say(message: ClientMessage) {
    const frame = this.queue.add(message);
    if (this.socket.readyState === WebSocket.OPEN) this.socket.send(JSON.stringify(frame));
  }

  /** The next message of this type, heard already or not. */
  async next<T extends ServiceMessage['type']>(type: T) {
    let found: ServiceMessage | undefined;
    await expect.poll(() => (found = this.heard.find((message) => message.type === type))).toBeTruthy();
    // Taken out, so that another call for this type waits for a later message. Other types stay
    // for whoever asks for them.
    this.heard.splice(this.heard.indexOf(found!), 1);
    return found as Extract<ServiceMessage, { type: T }>;
  }

  async join(name: string, properties = {}) {
    this.say({ type: 'join', name, properties });
    return this.next('joined');
  }
}
