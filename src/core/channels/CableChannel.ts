import { Emitter, type EventMap } from '@/core/dispatcher';
import { API_VERSION } from '@/core/requests';
import { CableConsumer, type CableSubscription } from './CableConsumer';
import type { ChannelIdentifier, ChannelMessage } from './ChannelMessage';

export interface ChannelEvents {
  CHANNEL_CONNECTED: [];
  CHANNEL_REJECTED: [];
  CHANNEL_DISCONNECTED: [info: { willAttemptReconnect: boolean }];
  CHANNEL_RECONNECTED: [];
  CHANNEL_CONNECTION_CHANGE: [];
  /** A message that names no event. */
  CHANNEL_DATA_RECEIVED: [message: ChannelMessage];
}

export type ChannelParameters = Readonly<Record<string, unknown>>;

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
  readonly channelName: string;
  readonly api_version: number = API_VERSION;
  /** Performs that wait for a connection are dropped with the subscription; false keeps them until `clear`. */
  protected _autoClearQueuedMessages = true;

  constructor(channelName: string) {
    super();
    this.channelName = channelName;
  }

  subscribe(_parameters: ChannelParameters = {}): void {}

  unsubscribe(): void {}

  /** Sends at once while connected, else as soon as the subscription is confirmed. */
  perform(_action: string, _data?: object, _closing = false): void {}

  /** Drops the performs that wait for a connection. */
  clear(): void {}

  isConnected(): boolean {
    return false;
  }

  /** Where the records of this channel go; nothing when its listeners deal with them. */
  getStoreInfo(): ChannelStoreInfo | undefined {
    return undefined;
  }
}
