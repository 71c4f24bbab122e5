import { Emitter, type EventMap } from '@/core/dispatcher';
import { API_VERSION } from '@/core/requests';
import { type CableClient, CableConsumer, type CableSubscription } from './CableConsumer';
import type { ChannelMessage } from './ChannelMessage';

export interface ChannelEvents {
  CHANNEL_CONNECTED: [];
  CHANNEL_REJECTED: [];
  CHANNEL_DISCONNECTED: [info: { willAttemptReconnect: boolean }];
  CHANNEL_RECONNECTED: [];
  CHANNEL_CONNECTION_CHANGE: [];
  /** The connection is back, but too late for a command that was worth sending only at once. */
  CHANNEL_PERFORMS_LOST: [];
  /** A message that names no event. */
  CHANNEL_DATA_RECEIVED: [message: ChannelMessage];
}

export type ChannelParameters = Readonly<Record<string, unknown>>;

export interface PerformOptions {
  /**
   * The last words of a page that may be gone by then: they don't wait for the confirmation, nor does what stands
   * before them.
   */
  readonly closing?: boolean;
  /** How many milliseconds a command is worth sending: it is dropped when no connection takes it within them. */
  readonly within?: number;
}

interface Waiting {
  readonly action: string;
  readonly data: object;
  readonly until: number;
}

/** A slice and its store, which receive the records that a channel carries. */
export interface ChannelStoreInfo {
  readonly slice: {
    addRecords(records: readonly never[]): { type: string };
    updateRecord(record: never): { type: string };
    deleteRecord(record: never): { type: string };
  };
  readonly store: { dispatch(action: { type: string }): unknown };
}

/**
 * One named channel of the service. A subclass names its messages, and one instance lives as long as the page:
 *
 *   class RoomChannel extends CableChannel<{ update_participants: [ParticipantsMessage] }> {
 *     join() { this.perform('join_call'); }
 *   }
 *   export const roomChannel = new RoomChannel('RoomChannel');
 */
export class CableChannel<M extends EventMap = Record<never, never>> extends Emitter<
  Omit<ChannelEvents, keyof M> & M
> {
  static readonly #all = new Set<{ forgetLateWords(): void }>();
  /**
   * Whatever was said to channels after they had been left waits for their next subscription. To be called before
   * something begins that those words weren't meant for, another meeting above all.
   */
  static forgetLateWords(): void {
    for (const channel of CableChannel.#all) channel.forgetLateWords();
  }

  readonly channelName: string;
  readonly api_version: number = API_VERSION;
  /** Performs that wait for a connection are dropped when the channel is left; false keeps them until `clear`. */
  protected _autoClearQueuedMessages = true;

  readonly #cable: CableClient;
  #subscription: CableSubscription | undefined;
  #state: 'unsubscribed' | 'subscribing' | 'connected' | 'disconnected' = 'unsubscribed';
  #queue: Waiting[] = [];

  constructor(channelName: string, cable = CableConsumer) {
    super();
    this.channelName = channelName;
    this.#cable = cable;
    CableChannel.#all.add(this);
  }

  /** Takes the place of an earlier subscription. */
  subscribe(parameters: ChannelParameters = {}): void {
    if (this.#subscription) this.unsubscribe();
    this.#state = 'subscribing';
    this.#subscription = this.#cable.createSubscription(
      { channel: this.channelName, ...parameters },
      {
        connected: () => this.#connected(),
        disconnected: (info) => {
          if (!this.isConnected()) return;
          this.#state = 'disconnected';
          this.#emit('CHANNEL_DISCONNECTED', info);
          this.#emit('CHANNEL_CONNECTION_CHANGE');
        },
        rejected: () => {
          this.unsubscribe();
          this.#emit('CHANNEL_REJECTED');
        },
        received: (message) => this.#received(message),
      },
    );
  }

  unsubscribe(): void {
    this.#end();
    if (this._autoClearQueuedMessages) this.clear();
  }

  /** Sends at once while connected, else as soon as the subscription is confirmed. */
  perform(
    action: string,
    data: object = {},
    { closing = false, within = Number.POSITIVE_INFINITY }: PerformOptions = {},
  ): void {
    this.#queue.push({ action, data, until: Date.now() + within });
    if (this.isConnected() || (closing && this.#state === 'subscribing')) this.#flush();
  }

  /** Drops the performs that wait for a connection, or those of them whose data are meant. */
  clear(isMeant: (data: object) => boolean = () => true): void {
    this.#queue = this.#queue.filter(({ data }) => !isMeant(data));
  }

  forgetLateWords(): void {
    if (this.#state === 'unsubscribed') this.clear();
  }

  isConnected(): boolean {
    return this.#state === 'connected';
  }

  /** Where the records of this channel go; nothing when its listeners deal with them. */
  getStoreInfo(): ChannelStoreInfo | undefined {
    return undefined;
  }

  #connected(): void {
    const before = this.#state;
    if (before === 'connected') return;
    this.#state = 'connected';
    this.#flush();
    this.#emit(before === 'disconnected' ? 'CHANNEL_RECONNECTED' : 'CHANNEL_CONNECTED');
    this.#emit('CHANNEL_CONNECTION_CHANGE');
  }

  #flush(): void {
    const waiting = this.#queue;
    this.#queue = [];
    const now = Date.now();
    for (const { action, data, until } of waiting)
      if (until >= now) this.#subscription?.perform(action, data, ...(Number.isFinite(until) ? [until] : []));
    if (waiting.some(({ until }) => until < now)) this.#emit('CHANNEL_PERFORMS_LOST');
  }

  #end(): void {
    const wasConnected = this.isConnected();
    this.#subscription?.unsubscribe();
    this.#subscription = undefined;
    this.#state = 'unsubscribed';
    if (wasConnected) this.#emit('CHANNEL_CONNECTION_CHANGE');
  }

  #received(message: ChannelMessage): void {
    const info = this.getStoreInfo();
    if (info) for (const action of recordActions(message, info)) info.store.dispatch(action);
    this.#emit(message.event ?? 'CHANNEL_DATA_RECEIVED', message);
  }

  #emit(event: string, ...args: unknown[]): void {
    (this as unknown as Emitter<Record<string, unknown[]>>).emit(event, ...args);
  }
}

/** Removed records leave the slice, changed ones replace those held, and all others are added. */
function recordActions(message: ChannelMessage, { slice }: ChannelStoreInfo) {
  const { event, records = message.record ?? message.data } = message;
  const pushed = [records ?? []].flat() as never[];
  if (event === 'DELETE') return pushed.map((one) => slice.deleteRecord(one));
  if (event === 'UPDATE') return pushed.map((one) => slice.updateRecord(one));
  return records ? [slice.addRecords(pushed)] : [];
}
