import { useEffect } from 'react';
import type { ChannelParameters } from './CableChannel';

interface Subscribable {
  subscribe(parameters?: ChannelParameters): void;
  unsubscribe(): void;
}

/** Keeps a channel subscribed while the caller is on the screen. Parameters are compared by what they hold. */
export function useChannelSubscription(channel: Subscribable, parameters?: ChannelParameters): void {
  const held = JSON.stringify(parameters ?? {});
  useEffect(() => {
    channel.subscribe(JSON.parse(held));
    return () => channel.unsubscribe();
  }, [channel, held]);
}
