import { log } from '../log';
import type { ConferenceStatistics } from '../types';

/** What two layers tell each other directly, without the service. */
export type PeerMessage =
  | { statistics: ConferenceStatistics }
  /** How loud the sender speaks, while it does, and 0 when it stops. */
  | { level: number }
  /** What the sender's media will be encrypted with, as soon as the other side has taken it. */
  | { key: JsonWebKey }
  | { keyTaken: true };

/** The data channel between two endpoints, encrypted from one to the other. */
export class PeerChannel {
  #channel: RTCDataChannel | undefined;
  readonly #onOpen: () => void;
  readonly #onMessage: (message: PeerMessage) => void | Promise<void>;

  constructor(onOpen: () => void, onMessage: (message: PeerMessage) => void | Promise<void>) {
    this.#onOpen = onOpen;
    this.#onMessage = onMessage;
  }

  get open(): boolean {
    return this.#channel?.readyState === 'open';
  }

  use(channel: RTCDataChannel): void {
    this.#channel = channel;
    channel.onmessage = async ({ data }) => {
      try {
        await this.#onMessage(JSON.parse(data));
      } catch (error) {
        log.warn('a message of the other side makes no sense', error);
      }
    };
    channel.onopen = this.#onOpen;
    if (this.open) this.#onOpen();
  }

  send(message: PeerMessage): void {
    if (this.open) this.#channel!.send(JSON.stringify(message));
  }
}
