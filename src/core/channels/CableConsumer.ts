/*
 * Links the channels of a page to the cable client behind a port. Each subscription gets a number:
 * its commands go out under that number, and events come back under it to the callbacks held in
 * one map. The port is opened by the first subscription and kept from then on, with the service's
 * address as the first message through it.
 */
import { Dispatcher } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import type { ChannelIdentifier, ChannelMessage } from './ChannelMessage';
import type { Disconnection, FromCable, ToCable } from './cableMessages';
import { openCable } from './openCable';
import type { CablePort } from './serveTab';

export interface CableCallbacks {
  /** The service confirmed the subscription, for the first time or after a drop. */
  connected?(): void;
  disconnected?(info: Disconnection): void;
  /** The service refused it, for good. */
  rejected?(): void;
  received?(message: ChannelMessage): void;
}

export interface CableSubscription {
  /** `until`: not worth doing after this moment. */
  perform(action: string, data?: object, until?: number): void;
  unsubscribe(): void;
}

function cableAddress(): string {
  const url = new URL(RequestHelper.getFullUrl('/cable'));
  // Only the letters "http" are exchanged, so "http:" becomes "ws:" and "https:" becomes "wss:",
  // and encryption is kept.
  url.protocol = url.protocol.replace('http', 'ws');
  return url.href;
}

/** After these, what is connected belongs to another service or session. */
const MOVES = ['API_BASE_CHANGED', 'SESSION_RENEWED'];

/** The page's one way to the cable client, which lives in a worker and follows the API base. */
export class CableClient {
  readonly #open: () => CablePort<FromCable, ToCable>;
  readonly #address: () => string;
  readonly #callbacks = new Map<number, CableCallbacks>();
  #port: CablePort<FromCable, ToCable> | undefined;
  #lastId = 0;

  constructor(open = openCable, address = cableAddress, dispatcher = Dispatcher) {
    this.#open = open;
    this.#address = address;
    dispatcher.register(({ type }) => {
      // Before the first subscription there is no port and nothing to move. The address is read
      // afresh here, and again when the port opens, so it is never a remembered one.
      if (MOVES.includes(type)) this.#port?.postMessage({ type: 'connect', url: this.#address() });
    });
  }

  createSubscription(identifier: ChannelIdentifier, callbacks: CableCallbacks): CableSubscription {
    const port = this.#connect();
    const id = ++this.#lastId;
    // False, 0 and an empty string count as values and stay in the identifier.
    const given = Object.entries(identifier).filter(([, value]) => value !== undefined && value !== null);
    this.#callbacks.set(id, callbacks);
    port.postMessage({ type: 'subscribe', id, identifier: Object.fromEntries(given) as ChannelIdentifier });
    return {
      perform: (action, data = {}, until) =>
        port.postMessage({ type: 'perform', id, action, data, ...(until !== undefined && { until }) }),
      unsubscribe: () => {
        // Deleting first makes a second call harmless, and events still under way for this number
        // then find no callbacks and are dropped.
        if (this.#callbacks.delete(id)) port.postMessage({ type: 'unsubscribe', id });
      },
    };
  }

  #connect(): CablePort<FromCable, ToCable> {
    if (this.#port) return this.#port;
    const port = this.#open();
    port.onmessage = ({ data }) => this.#receive(data);
    port.postMessage({ type: 'connect', url: this.#address() });
    this.#port = port;
    return port;
  }

  #receive(event: FromCable): void {
    const callbacks = this.#callbacks.get(event.id);
    if (!callbacks) return;
    if (event.type === 'received') {
      errorReporter.set_websocket_event(event.message);
      callbacks.received?.(event.message);
    } else if (event.type === 'disconnected')
      callbacks.disconnected?.({ willAttemptReconnect: event.willAttemptReconnect });
    else callbacks[event.type]?.();
  }
}

export const CableConsumer = new CableClient();
