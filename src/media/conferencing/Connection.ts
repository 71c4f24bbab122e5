/*
 * Holds the signalling link to the service and passes what arrives on it to the current
 * conference. Until there is a conference, only the `relays` message counts: it lets
 * `#prepareOffer` build an offer in advance, which `createConference` then hands over. `connect`
 * has to come before `createConference`. The end of the link is turned into connection events, and
 * it also stops the keep-alive requests.
 */
import { page } from '@/core/platform';
import { Conference } from './conference/Conference';
import { ConnectionErrors } from './constants';
import { libraryError } from './errors';
import { LibraryEmitter } from './LibraryEmitter';
import { ReadyOffer } from './peers/ReadyOffer';
import { routesOf } from './peers/routes';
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
  #relays: RTCIceServer[] | undefined;
  #ready: ReadyOffer | undefined;

  constructor(options: ConnectionOptions) {
    super();
    this.#options = options;
  }

  connect(): void {
    const { serviceUrl, mediaToken, keepAliveUrl } = this.#options;
    if (!serviceUrl || !mediaToken) {
      const error = libraryError(ConnectionErrors.OTHER, 'The options name no service, or carry no token.');
      // Delayed, so that listeners added right after `connect` returns still hear of the failure.
      queueMicrotask(() => this.emit('connection.failed', error));
      return;
    }
    this.times.connecting = performance.now();
    // The token is passed as a function, which reads the options anew at each call and falls back
    // to the value from the start.
    this.#link = new SignallingLink(socketAddress(serviceUrl), () => this.#options.mediaToken ?? mediaToken)
      .on('open', () => {
        this.times.connected = performance.now();
        this.emit('connection.established');
      })
      .on('message', (message) => {
        if (this.#conference) this.#conference.receive(message);
        else if (message.type === 'relays') {
          this.#relays = message.relays;
          this.#prepareOffer();
        }
      })
      // the network may be another one afterwards, and this side's addresses with it
      .on('suspended', () => this.#takeReady()?.close())
      .on('resumed', () => this.#prepareOffer())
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
    // The conference leaves before the link closes, because `leave` still sends a message over it.
    // It rejects when the conference was never joined or has been left already; neither may keep
    // the link open.
    clearInterval(this.#keepAlive);
    this.#takeReady()?.close();
    await this.#conference?.leave().catch(() => undefined);
    this.#link?.close();
  }

  createConference(room: string, options: ConferenceOptions): Conference {
    if (!this.#link) throw new Error('Connect first.');
    this.#conference = new Conference(room, this.#link, options, this.#takeReady());
    return this.#conference;
  }

  /** Gets ready for the first of the others, while the viewer still chooses how to come in. */
  #prepareOffer(): void {
    // Relays can arrive again and replace an earlier offer, which is closed first. Once a
    // conference has been created, no more offers are made here.
    if (this.#conference || !this.#relays) return;
    this.#takeReady()?.close();
    this.#ready = new ReadyOffer(routesOf(this.#options, this.#relays), this.#options);
  }

  /**
   * Empties the field as it hands the offer out, so an offer has one owner, who has to use or
   * close it. After `createConference` a suspended link no longer closes it.
   */
  #takeReady(): ReadyOffer | undefined {
    const ready = this.#ready;
    this.#ready = undefined;
    return ready;
  }
}

function socketAddress(serviceUrl: string): string {
  const url = new URL(serviceUrl, page.document.baseURI);
  // Only the first `http` is replaced, so `http:` becomes `ws:` and `https:` becomes `wss:`.
  url.protocol = url.protocol.replace('http', 'ws');
  return url.href;
}
