import { log } from '../log';
import type { ConnectionOptions } from '../types';
import { codecOf, KINDS, openChannel, openSide, prefer } from './pair';
import type { Routes } from './routes';

/**
 * A connection that has its offer, with the addresses of this side, before there is anybody to make it to: people still
 * choose how they come in. Sound and picture may go both ways. Nothing does: there are no tracks.
 */
export class ReadyOffer {
  readonly connection: RTCPeerConnection;
  readonly channel: RTCDataChannel;

  constructor(routes: Routes, options: ConnectionOptions) {
    this.connection = openSide(routes);
    this.channel = openChannel(this.connection);
    for (const kind of KINDS) {
      const transceiver = this.connection.addTransceiver(kind, { direction: 'sendrecv' });
      if (kind === 'video') prefer(transceiver, codecOf(options));
    }
    this.connection.setLocalDescription().catch((error) => log.info('no offer could be made ahead', error));
  }

  get isDescribed(): boolean {
    return this.connection.signalingState === 'have-local-offer';
  }

  close(): void {
    this.connection.close();
  }
}
