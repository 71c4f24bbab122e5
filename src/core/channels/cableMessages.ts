import type { ChannelIdentifier, ChannelMessage } from './ChannelMessage';

/** What a page tells the worker. `id` numbers the page's subscriptions. */
export type ToCable =
  /** The page holds this lock as long as it lives. */
  | { type: 'live'; lock: string }
  /** Where the service's cable is; what is subscribed moves there, to a new connection. */
  | { type: 'connect'; url: string }
  | { type: 'subscribe'; id: number; identifier: ChannelIdentifier }
  /** `until`: it is worth nothing after this moment of the page's clock. */
  | { type: 'perform'; id: number; action: string; data: object; until?: number }
  | { type: 'unsubscribe'; id: number };

export interface Disconnection {
  readonly willAttemptReconnect: boolean;
}

/** What the worker tells a page. */
export type FromCable =
  | { type: 'connected'; id: number }
  | { type: 'rejected'; id: number }
  | ({ type: 'disconnected'; id: number } & Disconnection)
  | { type: 'received'; id: number; message: ChannelMessage };
