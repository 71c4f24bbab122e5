/**
 * One message that the service pushes. With `event` it goes to that event's listeners. `record`, `records` or
 * `data` carry what a channel with a slice keeps.
 */
export interface ChannelMessage {
  readonly event?: string;
  readonly [key: string]: unknown;
}

/** Names a subscription; parameters without a value are left out. */
export interface ChannelIdentifier {
  readonly channel: string;
  readonly [parameter: string]: unknown;
}
