import type { ChannelIdentifier, ChannelMessage } from './ChannelMessage';

export interface CableCallbacks {
  /** The service confirmed the subscription, for the first time or after a drop. */
  connected?(): void;
  disconnected?(info: { willAttemptReconnect: boolean }): void;
  rejected?(): void;
  received?(message: ChannelMessage): void;
}

export interface CableSubscription {
  perform(action: string, data?: object): void;
  unsubscribe(): void;
}

/** The one way to the cable client, which lives in a worker and serves every tab. */
export class CableClient {
  async createSubscription(
    _identifier: ChannelIdentifier,
    _callbacks: CableCallbacks,
  ): Promise<CableSubscription> {
    throw new Error('not yet connected');
  }
}

export const CableConsumer = new CableClient();
