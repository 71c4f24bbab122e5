import { useEffect } from 'react';
import type { ChannelParameters } from './CableChannel';

interface Subscribable {
  subscribe(parameters?: ChannelParameters): void;
  unsubscribe(): void;
}

/** The parameters of everyone on the screen who needs a channel; the latest comer's are in force. */
const holders = new WeakMap<Subscribable, string[]>();

function hold(channel: Subscribable, parameters: string): () => void {
  const held = holders.get(channel) ?? [];
  holders.set(channel, held);
  const follow = (change: () => void) => {
    const before = held.at(-1);
    change();
    const now = held.at(-1);
    if (now === undefined) channel.unsubscribe();
    else if (now !== before) channel.subscribe(JSON.parse(now));
  };
  follow(() => held.push(parameters));
  return () => follow(() => held.splice(held.lastIndexOf(parameters), 1));
}

/**
 * Keeps a channel subscribed while the caller is on the screen; it ends when nobody there needs it any more.
 * Parameters are compared by what they hold; null waits until they are known.
 */
export function useChannelSubscription(
  channel: Subscribable,
  parameters: ChannelParameters | null = {},
): void {
  const held = parameters && JSON.stringify(parameters);
  useEffect(() => (held === null ? undefined : hold(channel, held)), [channel, held]);
}
