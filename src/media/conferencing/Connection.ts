import { page } from '@/core/platform';
import { Conference } from './conference/Conference';
import { ConnectionErrors } from './constants';
import { libraryError } from './errors';
import { LibraryEmitter } from './LibraryEmitter';
import { SignallingLink } from './signalling/SignallingLink';
import type {
  ConferenceOptions,
  ConferencingConnection,
  ConnectionEventMap,
  ConnectionOptions,
  SignallingEventMap,
} from './types';

const KEEP_ALIVE_MS = 60_000;

/** The way to the conferencing service, for one conference at a time. */
export class Connection extends LibraryEmitter<ConnectionEventMap> implements ConferencingConnection {
  readonly times: ConferencingConnection['times'] = {};
  readonly signalling = new LibraryEmitter<SignallingEventMap>();
  readonly #options: ConnectionOptions;
  #link: SignallingLink | undefined;
  #conference: Conference | undefined;
  #keepAlive: ReturnType<typeof setInterval> | undefined;

  constructor(options: ConnectionOptions) {
    super();
    this.#options = options;
  }

  connect(): void {
    const { serviceUrl, mediaToken, keepAliveUrl } = this.#options;
    if (!serviceUrl || !mediaToken) {
      const error = libraryError(ConnectionErrors.OTHER, 'The options name no service, or carry no token.');
      queueMicrotask(() => this.emit('connection.failed', error));
      return;
    }
    this.times.connecting = performance.now();
    this.#link = new SignallingLink(socketAddress(serviceUrl), () => this.#options.mediaToken ?? mediaToken)
      .on('open', () => {
        this.times.connected = performance.now();
        this.emit('connection.established');
      })
      .on('message', (message) => this.#conference?.receive(message))
      .on('failed', (name, reason) => {
        clearInterval(this.#keepAlive);
        this.#conference?.lose(reason);
        this.emit('connection.failed', libraryError(name, reason));
      })
      .on('ended', (reason) => {
        clearInterval(this.#keepAlive);
        this.signalling.emit('xmpp.callended.jingle', this.#conference?.endpointId ?? '', 'ended', reason);
        this.emit('connection.disconnected');
      });
    this.#link.connect();
    if (keepAliveUrl)
      this.#keepAlive = setInterval(
        () => fetch(keepAliveUrl, { mode: 'no-cors' }).catch(() => undefined),
        KEEP_ALIVE_MS,
      );
  }

  /** What the client ends itself raises no event. */
  async disconnect(): Promise<void> {
    clearInterval(this.#keepAlive);
    await this.#conference?.leave().catch(() => undefined);
    this.#link?.close();
  }

  createConference(room: string, options: ConferenceOptions): Conference {
    if (!this.#link) throw new Error('Connect first.');
    this.#conference = new Conference(room, this.#link, options);
    return this.#conference;
  }
}

function socketAddress(serviceUrl: string): string {
  const url = new URL(serviceUrl, page.document.baseURI);
  url.protocol = url.protocol.replace('http', 'ws');
  return url.href;
}
