import type { ConferenceStatistics } from '../types';

/** What two layers tell each other directly, without the service. */
export type PeerMessage =
  | { statistics: ConferenceStatistics }
  /** What the sender's media will be encrypted with, as soon as the other side has taken it. */
  | { key: JsonWebKey }
  | { keyTaken: true };

/** The data channel between two endpoints, encrypted from one to the other. */
export class PeerChannel {
  #channel: RTCDataChannel | undefined;
  readonly #onOpen: () => void;
  readonly #onMessage: (message: PeerMessage) => void;

  constructor(onOpen: () => void, onMessage: (message: PeerMessage) => void) {
    this.#onOpen = onOpen;
    this.#onMessage = onMessage;
  }

  get open(): boolean {
    return this.#channel?.readyState === 'open';
  }

  use(channel: RTCDataChannel): void {
    this.#channel = channel;
    channel.onmessage = ({ data }) => this.#onMessage(JSON.parse(data));
    channel.onopen = this.#onOpen;
    if (this.open) this.#onOpen();
  }

  send(message: PeerMessage): void {
    if (this.open) this.#channel!.send(JSON.stringify(message));
  }
}
