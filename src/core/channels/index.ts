export {
  CableChannel,
  type ChannelEvents,
  type ChannelParameters,
  type ChannelStoreInfo,
} from './CableChannel';
export {
  type CableCallbacks,
  CableClient,
  CableConsumer,
  type CableSubscription,
} from './CableConsumer';
export type { ChannelMessage } from './ChannelMessage';
export { useChannelSubscription } from './useChannelSubscription';
