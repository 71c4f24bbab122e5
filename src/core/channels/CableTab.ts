import { type Consumer, createConsumer, type Subscription } from '@rails/actioncable';
import type { ChannelIdentifier } from './ChannelMessage';
import type { FromCable, ToCable } from './cableMessages';
import { serviceTime } from './serviceClock';

interface Held {
  identifier: ChannelIdentifier;
  subscription: Subscription | undefined;
  connected: boolean;
}

const FIRST_RETRY_MS = 500;
const LAST_RETRY_MS = 8000;

/**
 * One page's side of the worker: its own connection, so that it has its own service, session and subscriptions,
 * whatever other pages share the worker.
 */
export class CableTab {
  readonly #send: (message: FromCable) => void;
  readonly #held = new Map<number, Held>();
  #consumer: Consumer | undefined;
  #url = '';
  #retry: ReturnType<typeof setTimeout> | undefined;

  constructor(send: (message: FromCable) => void) {
    this.#send = send;
  }

  receive(message: Exclude<ToCable, { type: 'live' }>): void {
    switch (message.type) {
      case 'connect':
        this.#moveTo(message.url);
        break;
      case 'subscribe': {
        const held = { identifier: message.identifier, subscription: undefined, connected: false };
        this.#held.set(message.id, held);
        this.#subscribe(message.id, held);
        break;
      }
      case 'perform':
        this.#held.get(message.id)?.subscription?.perform(message.action, {
          ...message.data,
          ...this.#deadline(message.until),
        });
        break;
      case 'unsubscribe':
        this.#held.get(message.id)?.subscription?.unsubscribe();
        this.#held.delete(message.id);
    }
  }

  /** The network is back, or the connection was lost a moment ago. */
  reconnect(): void {
    if (this.#held.size > 0) this.#consumer?.connect();
  }

  /** The page is gone. */
  close(): void {
    this.#held.clear();
    this.#leave();
  }

  /**
   * A dead line isn't noticed at once: what was sent meanwhile lies in the browser's socket, and arrives when the line
   * is back. So the service is told until when it may still be done.
   */
  #deadline(until = Number.POSITIVE_INFINITY) {
    const valid_until = Number.isFinite(until) ? serviceTime(this.#url, until) : undefined;
    return valid_until !== undefined && { valid_until };
  }

  #moveTo(url: string): void {
    this.#leave();
    this.#url = url;
    this.#consumer = createConsumer(url);
    for (const [id, held] of this.#held) {
      if (held.connected) this.#send({ type: 'disconnected', id, willAttemptReconnect: true });
      held.connected = false;
      this.#subscribe(id, held);
    }
  }

  #leave(): void {
    clearTimeout(this.#retry);
    const consumer = this.#consumer;
    this.#consumer = undefined;
    if (!consumer) return;
    // A socket that is still opening can't be closed yet: it is when the service greets it.
    Object.assign(consumer.subscriptions, { subscriptions: [], reload: () => consumer.disconnect() });
    consumer.disconnect();
  }

  /** The cable client alone waits up to twelve seconds. Tries are spread, so that no service is stormed. */
  #retryAfter(wait: number): void {
    clearTimeout(this.#retry);
    this.#retry = setTimeout(
      () => {
        if (this.#held.size === 0) return;
        this.reconnect();
        this.#retryAfter(Math.min(wait * 2, LAST_RETRY_MS));
      },
      wait * (0.5 + Math.random()),
    );
  }

  #subscribe(id: number, held: Held): void {
    const consumer = this.#consumer;
    const post = (message: FromCable) => {
      if (this.#consumer === consumer && this.#held.get(id) === held) this.#send(message);
    };
    held.subscription = consumer?.subscriptions.create(held.identifier, {
      connected: () => {
        clearTimeout(this.#retry);
        held.connected = true;
        post({ type: 'connected', id });
      },
      disconnected: ({ willAttemptReconnect }) => {
        const willRetry = Boolean(willAttemptReconnect);
        if (held.connected) post({ type: 'disconnected', id, willAttemptReconnect: willRetry });
        held.connected = false;
        if (willRetry) this.#retryAfter(FIRST_RETRY_MS);
      },
      rejected: () => {
        post({ type: 'rejected', id });
        this.#held.delete(id);
      },
      received: (message) => post({ type: 'received', id, message }),
    });
  }
}
