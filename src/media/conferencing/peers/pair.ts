import type { ConnectionOptions } from '../types';
import type { Routes } from './routes';

export const KINDS = ['audio', 'video'] as const;

/** One side of a connection from page to page. */
export const openSide = (routes: Routes): RTCPeerConnection => new RTCPeerConnection(configure(routes));
export const configure = (routes: Routes): RTCConfiguration => ({ ...routes, bundlePolicy: 'max-bundle' });

/** What the two layers tell each other over. */
export const openChannel = (connection: RTCPeerConnection): RTCDataChannel =>
  connection.createDataChannel('layer');

export const codecOf = ({ videoQuality }: ConnectionOptions): string => videoQuality?.preferredCodec ?? 'VP8';

/** Puts the codec of this name first. */
export function prefer(transceiver: RTCRtpTransceiver, name: string): void {
  const codecs = RTCRtpReceiver.getCapabilities('video')?.codecs ?? [];
  const isPreferred = ({ mimeType }: { mimeType: string }) =>
    mimeType.toLowerCase() === `video/${name.toLowerCase()}`;
  // older browsers take them in their own order
  transceiver.setCodecPreferences?.([
    ...codecs.filter(isPreferred),
    ...codecs.filter((codec) => !isPreferred(codec)),
  ]);
}
