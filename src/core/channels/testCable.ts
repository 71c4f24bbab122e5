/*
 * Runs a small Action Cable service on a local WebSocket server and joins a CableClient to it
 * without a real worker. A test awaits start, then gives the url to openTab, which puts a
 * MessageChannel where the worker's port would be and lets serveTab answer at its other end.
 * Commands then travel from client through port and tab to the socket, where they are written down
 * and answered. What each socket has subscribed is shared state that push and subscribed read.
 */
import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { adapters } from '@rails/actioncable';
import { WebSocket, WebSocketServer } from 'ws';
import { ActionDispatcher } from '@/core/dispatcher';
import { CableClient } from './CableConsumer';
import type { FromCable, ToCable } from './cableMessages';
import { type CablePort, serveTab } from './serveTab';
import { followClock } from './serviceClock';

/** A cable service for tests: it writes down what it hears, and can hold its confirmations back. */
export class TestCable {
  /** "subscribe RoomChannel", "ping {}" and so on, as they arrived. */
  readonly heard: string[] = [];
  readonly #server: WebSocketServer;
  /**
   * Identifiers are kept as the exact JSON text the client sent. A socket's entry exists from its
   * connection until its close event.
   */
  readonly #held = new Map<WebSocket, Set<string>>();
  /**
   * Undefined means that confirmations go out at once; an array, even an empty one, collects them
   * until confirm.
   */
  #waiting: (() => void)[] | undefined;

  private constructor(server: WebSocketServer) {
    this.#server = server;
    server.on('connection', (socket) => this.#serve(socket));
  }

  static async start(): Promise<TestCable> {
    const server = new WebSocketServer({ port: 0, handleProtocols: () => 'actioncable-v1-json' });
    await once(server, 'listening');
    return new TestCable(server);
  }

  /**
   * Port 0 lets the system pick a free port, so the address can be read only once the server
   * listens, which start waits for.
   */
  get url(): string {
    return `ws://localhost:${(this.#server.address() as AddressInfo).port}/cable`;
  }
  /** What is subscribed now, on each connection. */
  get subscribed(): unknown[][] {
    return [...this.#held.values()].map((held) => [...held].map((identifier) => JSON.parse(identifier)));
  }

  /**
   * Only the answer is delayed: the identifier already counts as held, so subscribed lists it and
   * push reaches it before confirm.
   */
  holdBack(): void {
    this.#waiting = [];
  }
  confirm(): void {
    for (const answer of this.#waiting ?? []) answer();
    this.#waiting = undefined;
  }
  /**
   * Matches by text, so the keys must come in the client's order: {"channel":"A","id":1} doesn't
   * find {"id":1,"channel":"A"}.
   */
  push(identifier: object, message: unknown): void {
    const text = JSON.stringify(identifier);
    for (const [socket, held] of this.#held)
      if (held.has(text)) socket.send(JSON.stringify({ identifier: text, message }));
  }
  /** Tells the time, as the service's clock shows it. */
  ping(seconds: number): void {
    for (const socket of this.#server.clients)
      socket.send(JSON.stringify({ type: 'ping', message: seconds }));
  }
  /**
   * Cuts the sockets without a closing handshake, while the server keeps listening, so a client
   * can connect again.
   */
  drop(): void {
    for (const socket of this.#server.clients) socket.terminate();
  }
  close(): void {
    this.drop();
    this.#server.close();
  }

  #serve(socket: WebSocket): void {
    const held = new Set<string>();
    this.#held.set(socket, held);
    socket.on('close', () => this.#held.delete(socket));
    socket.send('{"type":"welcome"}');
    const answer = (type: string, identifier: string) => socket.send(JSON.stringify({ type, identifier }));
    socket.on('message', (text) => {
      const { command, identifier, data } = JSON.parse(String(text));
      const { channel } = JSON.parse(identifier);
      const { action, ...rest } = JSON.parse(data ?? '{}');
      // A command with an action in its data is noted by that action and the remaining fields, as
      // "ping {}"; others by command and channel.
      this.heard.push(action ? `${action} ${JSON.stringify(rest)}` : `${command} ${channel}`);
      if (command === 'unsubscribe') held.delete(identifier);
      // A repeated subscribe for an identifier already held is noted in heard but gets no second
      // answer.
      if (command !== 'subscribe' || held.has(identifier)) return;
      if (channel === 'ClosedChannel') return answer('reject_subscription', identifier);
      held.add(identifier);
      const confirm = () => answer('confirm_subscription', identifier);
      if (this.#waiting) this.#waiting.push(confirm);
      else confirm();
    });
  }
}

/** One page with its side of the worker. `leave` is what the worker notices when the page is gone. */
export function openTab(url: () => string) {
  Object.assign(adapters, {
    WebSocket: class extends WebSocket {
      constructor(...given: ConstructorParameters<typeof WebSocket>) {
        super(...given);
        followClock(this as unknown as globalThis.WebSocket);
      }
    },
  });
  const { port1, port2 } = new MessageChannel();
  let leave: () => void = () => undefined;
  // Stands in for the lock manager: the callback is kept instead of run, so calling leave acts as
  // the page's lock becoming free. serveTab then still waits its delay before it closes the tab
  // and port2.
  const locks = { request: (_: string, free: () => void) => (leave = free) } as unknown as LockManager;
  const worker = port2 as unknown as CablePort<ToCable, FromCable>;
  serveTab(worker, () => port2.close(), locks);
  // Delivered asynchronously; until it arrives, leave is still the empty function.
  port1.postMessage({ type: 'live', lock: 'page' });
  const dispatcher = new ActionDispatcher();
  const cable = new CableClient(() => port1 as unknown as CablePort<FromCable, ToCable>, url, dispatcher);
  return { cable, dispatcher, leave: () => leave() };
}
