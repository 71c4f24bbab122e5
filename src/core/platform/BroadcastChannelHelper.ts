/*
 * Wraps a `BroadcastChannel` and remembers its listeners, so that closing can detach them. Without
 * a channel, be it unsupported or closed, posting and listening do nothing.
 */
import type { BroadcastName } from '@/core/constants';

type MessageListener<M> = (event: MessageEvent<M>) => void;

/** A channel between the windows of this origin. Where the browser has none, nothing happens. */
export class BroadcastChannelHelper<M = unknown> {
  readonly name: BroadcastName | (string & {});
  #channel: BroadcastChannel | undefined;
  readonly #listeners = new Set<MessageListener<M>>();

  constructor(name: BroadcastName | (string & {}), Channel = globalThis.BroadcastChannel) {
    this.name = name;
    this.#channel = Channel ? new Channel(name) : undefined;
  }

  /**
   * Sends through a short-lived channel of its own, so listeners on other channels of that name in
   * this same window hear it too.
   */
  static postMessage(name: BroadcastName | (string & {}), message: unknown): void {
    const helper = new BroadcastChannelHelper(name);
    helper.postMessage(message);
    helper.close();
  }

  postMessage(message: M): void {
    this.#channel?.postMessage(message);
  }

  onMessage(listener: MessageListener<M>): void {
    if (!this.#channel) return;
    this.#listeners.add(listener);
    this.#channel.addEventListener('message', listener);
  }

  remove(listener: MessageListener<M>): void {
    this.#listeners.delete(listener);
    this.#channel?.removeEventListener('message', listener);
  }

  /**
   * Listeners go first, since `remove` needs the channel to detach them. Deleting from a set while
   * looping over it is allowed.
   */
  close(): void {
    for (const listener of this.#listeners) this.remove(listener);
    this.#channel?.close();
    this.#channel = undefined;
  }
}
