/*
 * Answers the WebSocket handshakes of an HTTP server. The constructor's `upgrade` listener picks
 * an endpoint by path and checks the origin; the function that `add` stored then finds the
 * session, asks `admit`, checks the browser's share and only then opens the socket. So a refusal
 * is still a plain HTTP answer. One timer serves the sockets of all endpoints and runs until
 * `close`.
 */
import type { IncomingMessage, Server } from 'node:http';
import type { Duplex } from 'node:stream';
import fastifyCookie from '@fastify/cookie';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Allowance } from './Allowance';
import { isOwnName, isOwnOrigin } from './origin';
import type { Session, Sessions } from './Sessions';
import type { Shares } from './Shares';
import { Unread } from './Unread';

interface SocketRequest {
  query: URLSearchParams;
  session: Session;
}

export interface Endpoint<Who> {
  /** Who is this, by session or signed token? Nothing refuses the socket before it opens. */
  admit(request: SocketRequest): Who | undefined;
  /** What the socket's work costs later counts for its browser's `allowance`. */
  open(socket: WebSocket, who: Who, allowance: Allowance): void;
  protocols?: string[];
  maxPayload?: number;
}

/** WebSocket endpoints by path. Sockets whose other end has silently gone are closed within a minute. */
export class Sockets {
  private readonly endpoints = new Map<
    string,
    (request: IncomingMessage, socket: Duplex, head: Buffer) => void
  >();
  private readonly alive = new WeakSet<WebSocket>();
  private readonly servers: WebSocketServer[] = [];
  private readonly heartbeat: NodeJS.Timeout;
  private readonly unread = new Unread();
  private readonly sessions: Sessions;
  private readonly shares: Shares;

  constructor(server: Server, sessions: Sessions, shares: Shares, isPrivate: boolean) {
    this.sessions = sessions;
    this.shares = shares;
    this.unread.follow(server);
    server.on('upgrade', (request, socket, head) => {
      // without a listener, a caller who hangs up while being refused would end the service
      socket.on('error', () => socket.destroy());
      try {
        // Only the path counts here: `/live?room=7` finds the endpoint added as `/live`.
        const endpoint = this.endpoints.get(urlOf(request).pathname);
        if (!endpoint) return refuse(socket, '404 Not Found');
        if (!isOwnOrigin(request) || (isPrivate && !isOwnName(request)))
          return refuse(socket, '403 Forbidden');
        endpoint(request, socket, head);
      } catch {
        // A URL that can't be parsed, or an `admit` that throws, ends here instead of as an
        // uncaught exception.
        refuse(socket, '400 Bad Request');
      }
    });
    // A socket whose last pong came just after one round is pinged in the next, 20 seconds later,
    // and ended in the one after: 40 seconds at most.
    this.heartbeat = setInterval(() => this.checkHearts(), 20_000);
  }

  add<Who>(path: string, { admit, open, protocols = [], maxPayload = 1024 * 1024 }: Endpoint<Who>) {
    const server = new WebSocketServer({
      noServer: true,
      maxPayload,
      // The endpoint's order decides, not the caller's: with `['b', 'a']` here, an offer of a and
      // b gets b. `false` opens the socket without a protocol.
      handleProtocols: (offered) => protocols.find((protocol) => offered.has(protocol)) ?? false,
    });
    this.servers.push(server);
    this.endpoints.set(path, (request, socket, head) => {
      const query = urlOf(request).searchParams;
      const session = this.sessions.find(fastifyCookie.parse(request.headers.cookie ?? ''));
      const who = admit({ query, session });
      // Only `undefined` refuses: a `who` of 0, null or an empty text gets in.
      if (who === undefined) return refuse(socket, '403 Forbidden');
      const share = this.shares.of(session, request);
      if (share.isTaken) return refuse(socket, '429 Too Many Requests');
      server.handleUpgrade(request, socket, head, (opened) => {
        // Counts as alive from the start, or the first round would end it before it was ever
        // pinged.
        this.alive.add(opened);
        opened.on('pong', () => this.alive.add(opened));
        opened.on('error', () => opened.terminate());
        share.count(opened);
        this.unread.add(socket, share);
        share.allowance.follow(opened, () => open(opened, who, share.allowance));
      });
    });
  }

  close() {
    clearInterval(this.heartbeat);
    for (const server of this.servers) for (const socket of server.clients) socket.terminate();
  }

  private checkHearts() {
    this.shares.clean();
    for (const server of this.servers)
      for (const socket of server.clients) {
        // `delete` tells whether a pong came since the last round and takes the mark away for the
        // next.
        if (!this.alive.delete(socket)) socket.terminate();
        else socket.ping();
      }
  }
}

/**
 * A request's `url` has no host, which `URL` insists on: the one put in front is never read.
 */
const urlOf = (request: IncomingMessage) => new URL(`http://service${request.url}`);

function refuse(socket: Duplex, status: string) {
  // Destroyed only after the answer has been written out, or the caller might not get the status.
  socket.once('finish', () => socket.destroy());
  socket.end(`HTTP/1.1 ${status}\r\nConnection: close\r\n\r\n`);
}
